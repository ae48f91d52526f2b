using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Match.Presentation;
using Knockabout.Match.Puppet;
using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Match.Actor;

/// <summary>What a character leaves behind while it moves: dust when it runs and lands, a trail when it flies, puffs along the way of a dash.</summary>
public sealed class CharacterWake : Visual
{
    const float Run = 3, Flight = 6, Dash = 6.2f, BetweenPuffs = 0.3f, ShortestFlight = 0.1f, ShortestFall = 0.3f, WailsAfter = 0.4f, FeetBelowHips = 0.6f;

    /// <summary>A hard landing is awaited in silence for so long.</summary>
    const float Hush = 0.3f, HardFall = 5;

    /// <summary>What a limp body loses at once where it crashes into something, in metres a second, and seconds until it is heard again.</summary>
    const float Crash = 0.5f, BetweenCrashes = 0.5f;

    const int MostPuffs = 12;

    static readonly int ground = Layers.Mask("Ground", "Static", "StaticGrab");

    HumanController human = null!;
    Muscle hips = null!;
    readonly Queue<(Vector3 Place, double Time)> puffs = new();
    Effect? running, trail, landing, puff;
    Vector3 lastPuff;
    Vector3 landedAt;
    double landedTime = double.NegativeInfinity, crashedTime = double.NegativeInfinity;
    float airTime, flownTime, pace;
    bool isAwaited;

    bool IsLimp => human.ContainStatus(BaseStatus.bsUnconcious) || human.ContainStatus(BaseStatus.bsDead);

    /// <summary>Nobody is betrayed by their dust.</summary>
    bool IsUnseen => human.Get<HumanFxController>() is { Coat.Opacity: 0 };

    public void Follow(HumanController character, PuppetRig body) => (human, hips) = (character, body[DetailGroup.Hips]);

    protected override void OnUpdate()
    {
        // The trail grows from where a flight began.
        float speed = hips.body.Velocity.Length();
        flownTime = speed > Flight && airTime > ShortestFlight ? flownTime + Clock.FrameTime : 0;
        HearCrash(speed);
        if (speed > Dash && flownTime == 0 && Vector3.Distance(hips.Position, lastPuff) > BetweenPuffs) LeavePuff();
        if (!human.IsGrounded())
        {
            airTime += Clock.FrameTime;
            if (airTime >= WailsAfter && airTime - Clock.FrameTime < WailsAfter && IsLimp) PuppetVoices.Say("Fear", human);
            if (!isAwaited && airTime >= WailsAfter && IsLimp) AwaitLanding();
            return;
        }
        if (airTime > ShortestFall) (landedAt, landedTime) = (Feet(hips.Position), Clock.Time);
        (airTime, isAwaited) = (0, false);
    }

    void LeavePuff()
    {
        if (puffs.Count == MostPuffs) puffs.Dequeue();
        puffs.Enqueue((lastPuff = hips.Position, Clock.Time));
    }

    void AwaitLanding()
    {
        float fall = -hips.body.Velocity.Y;
        if (fall < HardFall || !PhysicsQueries.Ray(hips.Position, -Vector3.UnitY, fall * Hush, ground, out _)) return;
        isAwaited = true;
        Audio.Post("Play_Hush", Owner);
    }

    /// <summary>On the floor, against a wall or into somebody. Who is awake lands on the feet, which only that player hears; who is carried only sways.</summary>
    void HearCrash(float speed)
    {
        const float Share = 0.3f, Loud = 3;
        bool isLoose = IsLimp && !human.ContainStatus(BaseStatus.bsBeenGrabbed);
        pace = isLoose ? float.Lerp(pace, speed, Share) : 0;
        if (pace - speed < Crash || Clock.Time < crashedTime + BetweenCrashes) return;
        crashedTime = Clock.Time;
        Audio.Post("Play_BodyLanded", Owner, Math.Clamp((pace - speed) / Loud, 0.4f, 1.3f));
    }

    protected override void AddTo(DrawList list, float blend)
    {
        running ??= AssetFiles.Load<Effect>("Effects/Running");
        trail ??= AssetFiles.Load<Effect>("Effects/ThrownTrail");
        landing ??= AssetFiles.Load<Effect>("Effects/Landing");
        puff ??= AssetFiles.Load<Effect>("Effects/DashPuff");
        if (running is null || trail is null || landing is null || puff is null || IsUnseen) return;

        float sinceLanding = (float)(Clock.Time - landedTime);
        var place = hips.Owner.DrawnMatrix(blend).Translation;
        var speed = hips.body.Velocity;
        if (flownTime > 0) list.Add(trail, Matrix4x4.CreateTranslation(place), flownTime, Owner.Id % 97, speed);
        else if (airTime == 0 && speed.Length() > Run) list.Add(running, Matrix4x4.CreateTranslation(Feet(place)), Clock.Beat, Owner.Id % 97, speed);
        foreach (var (at, born) in puffs) list.Add(puff, Matrix4x4.CreateTranslation(at), (float)(Clock.Time - born), (float)born % 97);
        if (sinceLanding < landing.Length) list.Add(landing, Matrix4x4.CreateTranslation(landedAt), sinceLanding, Owner.Id % 97);
    }

    static Vector3 Feet(Vector3 hips) => hips - Vector3.UnitY * FeetBelowHips;
}
