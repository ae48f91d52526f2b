using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Arenas;

/// <summary>What an arena does to those who stand in the wrong place.</summary>
public sealed partial class ArenaStage
{
    /// <summary>Metres a second that a push adds in a second at most.</summary>
    const float PushStrength = 60;

    /// <summary>The volume before a tunnel's mouth, and how long its train whistles for all who get into it.</summary>
    const string BeforeTunnel = "TrainTrigger";
    const float SecondsOfWhistle = 3;

    readonly List<HumanController> inDanger = [];

    double whistleEnds;

    void Warn()
    {
        foreach (var warning in Plan.Warnings)
            if (HasJustBegun(warning.When)) GameEvents.onArenaWarning?.Invoke(warning);
    }

    /// <summary>Whoever stands on a roof is about to be swept off.</summary>
    void OnEnterVolume(Collider touched, SceneObject volume)
    {
        if (volume.Get<EnhancedTrigger>()?.tagID != BeforeTunnel || !UIFightData.IsServerOrLocalGame || Clock.Time < whistleEnds) return;
        if (touched.Owner.GetInParents<PuppetRig>()?.humanControl is not { } puppet) return;
        whistleEnds = Clock.Time + SecondsOfWhistle;
        SoundEvents.onServerPostSoundEvent?.Invoke(puppet.GetActorGroupID(), "Warning_whistle", "");
    }

    void ApplyDangers()
    {
        inDanger.Clear(); // a death may change who takes part
        foreach (var group in HumanData.playerData.Values)
            foreach (var actor in group)
                if (!actor.GetIsDead() && actor.mHumanController is { } puppet && puppet.Exists()) inDanger.Add(puppet);
        foreach (var puppet in inDanger) Endanger(puppet);
    }

    void Endanger(HumanController puppet)
    {
        Vector3 place = puppet.Position, feet = puppet._interactionSystem.ball.Position;
        foreach (var push in Plan.Pushes)
            if ((push.Holds(place) || push.Holds(feet)) && push.When.Works(time)) Push(puppet, push.Speed);
        foreach (var pit in Plan.DeadZones)
        {
            if (!pit.Holds(place)) continue;
            puppet.OnCharacterDead();
            return;
        }
    }

    /// <summary>Brings the puppet up to the speed, quickly but not at once.</summary>
    static void Push(HumanController puppet, Vector3 speed)
    {
        var missing = speed - puppet._interactionSystem.hips.ActingBody.Velocity;
        var direction = Vector3.Normalize(speed);
        float along = Vector3.Dot(missing, direction);
        if (along > 0) puppet.AddForceOnAllRigidbody(direction * MathF.Min(along, PushStrength * Clock.Step), ForceMode.VelocityChange, onlyOnce: true);
    }

    bool HasJustBegun(Timing when) => when.Period > 0 && when.Works(time) && !when.Works(time - Clock.Step);
}
