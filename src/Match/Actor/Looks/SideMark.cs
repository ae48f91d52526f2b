using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Match.Presentation;

namespace Knockabout.Match.Actor;

/// <summary>
/// Tells friend from foe by a disc on the ground and by a line around the puppet, which shows in a heap, too: blue are
/// friends, red are rivals, gold is the player's own. A white ring lies around whom that one strikes at or takes hold of.
/// Where everybody fights alone, nothing else marks the others.
/// </summary>
public sealed class SideMark : Visual
{
    const float Radius = 0.5f, TargetRadius = 0.62f, Density = 0.5f;

    /// <summary>Metres from the ground to the hips of who stands; with each metre above that the disc shrinks, down to a half: who is carried has theirs within the carrier's.</summary>
    const float Standing = 1, Shrinks = 0.25f;

    const uint Blue = 0x0A7BFF, Red = 0xFF1F1F, Gold = 0xFFB000, White = 0xFFFFFF;

    HumanController human = null!;

    /// <summary>The line around the puppet. The winner's picture needs none.</summary>
    public Vector3? Outline => SideColour is { } colour && CameraManager.Current is not { IsShowingHeroes: true } ? Linear(colour) : null;

    uint? SideColour => human.IsLocalPlayer ? Gold : !HumanData.HasSides(human.GetActorGroupID()) ? null : human._humanActor.IsOnPlayersSide ? Blue : Red;

    protected override void OnCreate() => human = Get<HumanController>()!;

    protected override void AddTo(DrawList list, float blend)
    {
        if (!human.initialized || human.IsLocalPlayer || human.ContainStatus(BaseStatus.bsDead)) return;
        var hips = human._interactionSystem.hips.ActingBody.Owner.DrawnMatrix(blend).Translation;
        if (GroundShape.GroundBelow(hips) is not { } feet) return;
        float size = Math.Clamp(1 - (hips.Y - feet.Y - Standing) * Shrinks, 0.5f, 1);
        var place = Matrix4x4.CreateScale(size, 1, size) * GroundShape.Around(feet, TargetRadius * size);
        if (SideColour is { } colour) list.Add(GroundShape.Circle(Radius).In(colour, Density), place, 0);
        if (human.IsTargeted) list.Add(GroundShape.Circle(TargetRadius).In(White, 0), place, 0);
    }

    static Vector3 Linear(uint colour) =>
        new(MathF.Pow((colour >> 16) / 255f, 2.2f), MathF.Pow((colour >> 8 & 255) / 255f, 2.2f), MathF.Pow((colour & 255) / 255f, 2.2f));
}
