using System.Numerics;
using Knockabout.Data.Texts;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Props;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Match.Lessons;

/// <summary>Lets a skill or a bomb go only when it is aimed at Pete, and then straight at him.</summary>
public sealed partial class TutorialManager
{
    /// <summary>Degrees; a keyboard has eight directions, and a puppet sways. Each try that was refused adds as many.</summary>
    const float Tolerance = 30;

    /// <summary>
    /// Metres within which it doesn't matter where somebody looks: the great skill strikes all around, and whoever leans on Pete
    /// can't step towards him.
    /// </summary>
    const float AllAround = 3, Beside = 1.2f;

    const float FullFuse = 3, BeforeItRolls = 0.7f, ShortFuse = 0.5f;

    /// <summary>In this step.</summary>
    int refusals;

    void CheckSkillAim()
    {
        refusals = 0;
        Hook(ref TutorialEvents.CheckCastSkillSuccess, IsSkillAimed, true);
        leftovers += () => Hook(ref TutorialEvents.CheckCastSkillSuccess, IsSkillAimed, false);
    }

    void CheckThrowAim()
    {
        refusals = 0;
        Hook(ref TutorialEvents.CheckPropDirectionThrowPropSuccess, ThrowsAtNpc, true);
        leftovers += () => Hook(ref TutorialEvents.CheckPropDirectionThrowPropSuccess, ThrowsAtNpc, false);
    }

    bool IsSkillAimed(Vector2 direction) => IsAimedAtNpc(direction, AllAround);

    bool IsAimedAtNpc(Vector2 direction, float anyway)
    {
        if (PointsAtNpc(direction, anyway)) return true;
        refusals++;
        Advise("Tutorial_TurnToHim");
        return false;
    }

    static void Advise(string text) => TutorialEvents.OnSetTextInfo?.Invoke(LanguageStaticData.GetInformationByCode(text));

    bool PointsAtNpc(Vector2 direction, float anyway)
    {
        if (direction == default || Player is not { } player || Npc is not { } pete) return false;
        var expected = new Vector2(pete.Position.X - player.Position.X, pete.Position.Z - player.Position.Z);
        if (expected == default) return false;
        bool isNear = expected.Length() < anyway;
        expected = Vector2.Normalize(expected);
        if (!isNear && Vector2.Dot(expected, Vector2.Normalize(direction)) <= MathF.Cos(MathF.Min(Tolerance * (1 + refusals), 180) * MathF.PI / 180)) return false;
        TutorialEvents.rightDir = expected;
        return true;
    }

    /// <summary>The fuse begins anew, so that the bomb arrives in one piece; and a beginner's arm isn't so strong that it flies past.</summary>
    bool ThrowsAtNpc(Vector2 direction)
    {
        if (!IsAimedAtNpc(direction, Beside)) return false;
        Succeed();
        if (SceneTree.FindAny<BombPropController>() is { } bomb)
        {
            var way = (Npc!.Position - bomb.Root.Position).Flat;
            (bomb.aim, bomb.reach) = (way.Unit, way.Length() * BeforeItRolls);
        }
        LightFuse(FullFuse);
        return true;
    }

    static void RunOutOfFuse() => LightFuse(ShortFuse);

    static void LightFuse(float seconds)
    {
        if (SceneTree.FindAny<BombPropController>() is not { } bomb) return;
        bomb.SetDuration(seconds);
        GameEvents.onBombTicks?.Invoke(bomb.Root, seconds);
    }
}
