/*
 * Works on the Yard beside it on the same object. In each frame it reads the keys, which exchange
 * the player's puppet, show the next pose or toggle the detection volumes, and then steers every
 * rival through WalkBack. What it knows of a rival is kept by his UID from frame to frame.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Skills;

namespace Knockabout.Match.Tools;

/// <summary>
/// Tries out great skills: a key each for the twelve puppets. Whoever was thrown out of the way walks back to his place.
/// </summary>
public sealed class SkillBench : Component
{
    const int FirstPuppet = 10001;
    const float FarOff = 1.2f, CloseEnough = 0.3f, SecondsToGetOverIt = 2;

    /// <summary>
    /// The place in the row is added to FirstPuppet: D1 enters 10001, D0 as the tenth 10010, Equal
    /// 10012.
    /// </summary>
    static readonly Key[] choice = [Key.D1, Key.D2, Key.D3, Key.D4, Key.D5, Key.D6, Key.D7, Key.D8, Key.D9, Key.D0, Key.Minus, Key.Equal];

    static readonly string[] poses =
    [
        "QiGong", "aQiGong", "bSingleBlow", "SingleBlow", "aSingleBlow", "bForcePose", "ForcePose", "aForcePose", "bDengYan", "aDengYan", "bLeiShenZhiNu", "LeiShenZhiNu", "LeiShenZhiNu2",
        "bTornado", "Tornado", "bAbsorb", "Absorb", "bQuakePush", "QuakePush", "Duck", "ThrowItem", "bCrow", "Crow", "DrinkSoda", "Ride", "QiZhan", "QiZhan2", "AutoJumpUp",
    ];

    const float SecondsOfPose = 2;

    int nextPose;

    /// <summary>Since when a rival has been on his feet, and whether he is on his way.</summary>
    readonly Dictionary<string, (float Rested, bool Walks)> rivals = [];

    Yard yard = null!;

    protected override void OnCreate() => yard = Get<Yard>()!;

    protected override void OnUpdate()
    {
        for (int i = 0; i < choice.Length; i++)
            if (Devices.WasPressed(choice[i])) yard.Enter(0, FirstPuppet + i);
        if (Devices.WasPressed(Key.P)) ShowPose(poses[nextPose++ % poses.Length]);
        // Hidden volumes must be searched too, or a second press couldn't bring them back.
        if (Devices.WasPressed(Key.V))
            foreach (var volumes in SceneTree.FindAll<DetectTypeGizmo>(includeInactive: true)) volumes.Owner.Active = !volumes.Owner.Active;
        // Starts at 1, because number 0 is the player's own puppet.
        for (int i = 1; i < yard.puppets.Length; i++)
            if (yard.Find(i) is { } rival) WalkBack(rival, yard.places[i]);
    }

    void ShowPose(string pose)
    {
        if (yard.Find(0) is not { } puppet) return;
        puppet.DoPhysicalSkillPose(pose, SecondsOfPose);
        SceneTree.FindObject("poseText")?.Get<UIText>()?.Text = pose;
        CallAfter(SecondsOfPose, () => puppet.DoPhysicalSkillPose("", 0));
    }

    void WalkBack(HumanController rival, Vector3 place)
    {
        var (rested, walks) = rivals.GetValueOrDefault(rival.GetActorUID());
        var way = (place - rival.HipsPoint()).Flat;
        // Running counts as rest only when he runs on his way back; otherwise his first step would
        // reset the count and stop him. Any other state starts the two seconds anew.
        rested = rival.ContainStatus(BaseStatus.bsNormal) || walks && rival.ContainStatus(BaseStatus.bsRun) ? rested + Clock.FrameTime : 0;
        // Two limits keep him from starting and stopping at one distance: at 0.8 metres he walks
        // on if he is already walking, but doesn't set out.
        walks = rested > SecondsToGetOverIt && way.Length() > (walks ? CloseEnough : FarOff);
        rivals[rival.GetActorUID()] = (rested, walks);
        // Written in each frame, so the 0 also ends a walk once he has arrived or something has
        // hit him.
        rival.Inputindex = walks ? DirectionHelper.GetIndex(new(way.Unit.X, way.Unit.Z)) : (byte)0;
    }
}
