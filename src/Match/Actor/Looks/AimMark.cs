using System.Globalization;
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

/// <summary>
/// Lies on the ground below the player's own puppet: a double ring that tells which one it is and where it will land, and
/// whatever the player aims, while the button is held, or else where the puppet is steered.
/// </summary>
public sealed class AimMark : Visual
{
    const float RingRadius = 0.62f, InnerRadius = 0.52f, ShotLength = 6, ThrowLength = 4.5f, WayLength = 1.6f, LongestArc = 9;
    const uint Blue = 0x27C4FF, Red = 0xFF5454, White = 0xFFFFFF, Gold = 0xFFC21A;

    HumanController human = null!;
    HumanInputHandler input = null!;

    protected override void OnCreate() => (human, input) = (Get<HumanController>()!, Get<HumanInputHandler>()!);

    protected override void AddTo(DrawList list, float blend)
    {
        if (!human.initialized || human.ContainStatus(BaseStatus.bsDead)) return;
        var hips = human._interactionSystem.hips.Owner.DrawnMatrix(blend).Translation;
        if (GroundShape.GroundBelow(hips) is not { } feet) return;
        var ring = GroundShape.Around(feet, RingRadius);
        list.Add(GroundShape.Circle(RingRadius).In(White), ring, 0);
        list.Add(GroundShape.Circle(InnerRadius).In(Gold), ring, 0);
        if (Aimed() is var (shape, direction) && direction.Flat != default) shape.Lay(list, input is { Held: not null, CallsOff: true } ? Red : Blue, feet, direction.Flat.Unit);
    }

    /// <summary>The stick on the screen needs an arrow always, keys and gamepad only in flight.</summary>
    byte Way => input.ScreenStick != 0 || !human.IsWayShown ? input.ScreenStick : human.Inputindex;

    (GroundShape, Vector3)? Aimed() => input.Held switch
    {
        FightButton.Skill when human.EnergyIsFull() => Skill(PlayerConstSettings.GetRole(human.GetCharacterID()).skillID),
        FightButton.SmallSkill when input.IsSmallSkillReady => Skill(PlayerConstSettings.GetRole(human.GetCharacterID()).smallSkillID),
        FightButton.ItemStick => (PropShape(), input.Aim == 0 ? human._interactionSystem.lookDirection : DirectionHelper.GetGroundDirection(input.Aim)),
        null when Way != 0 => (GroundShape.Arrow(0.3f, WayLength), DirectionHelper.GetGroundDirection(Way)),
        _ => null,
    };

    (GroundShape, Vector3)? Skill(int id) =>
        SkillStaticData.S_GetSkillData(id) is { } skill && ShapeOf(skill.skillPre.Split(',')) is { } shape ? (shape, human.AimOf(skill)) : null;

    /// <summary>A bomb flies as far as its thrower runs fast, a rocket as far as the player pulls.</summary>
    GroundShape PropShape() => human.ContainStatus(BaseStatus.bsPrepareThrowProp) ? GroundShape.Arrow(0.3f, ThrowLength)
        : ShapeOf(input.PropMark.Split('_')) ?? GroundShape.Arrow(0.4f, MathF.Round(LongestArc * MathF.Max(input.Reach, 0.55f), 1));

    /// <summary>A kind with its sizes: cones have an angle and a radius, circles a radius, shots a width. All else is an arrow.</summary>
    static GroundShape? ShapeOf(string[] words)
    {
        float Number(int index) => float.Parse(words[index], CultureInfo.InvariantCulture);
        return words[0] switch
        {
            "2" or "6" or "8" => GroundShape.Cone(Number(1), Number(2)),
            "3" or "5" or "7" => GroundShape.Circle(Number(1)),
            "4" => GroundShape.Arrow(Number(1) * 0.4f, ShotLength),
            _ => null,
        };
    }
}
