using System.Numerics;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Lessons;

namespace Knockabout.Client.Tests.Screens;

/// <summary>Does what the coach says, by keys alone, as somebody who has never played before: one thing at a time, and not too fast.</summary>
sealed class Beginner
{
    const double Reaction = 0.4;

    readonly HashSet<Key> held = [];
    double nextPress;
    int phase;

    /// <summary>Every step that he was taken through.</summary>
    public List<int> Steps { get; } = [];

    static HumanController? Me => HumanData.GetHumanController(1, TutorialManager.PLAYER_UID);

    static HumanController? Pete => HumanData.GetHumanController(1, TutorialManager.NPCUID);

    /// <summary>Plays until that step, or until the lesson is over.</summary>
    public void PlayUntil(Func<bool> isOver, double seconds)
    {
        for (double end = Clock.RealTime + seconds; !isOver(); Loop.Tick())
        {
            if (Clock.RealTime > end) Assert.Fail($"Stuck after {string.Join(' ', Steps)}, at {Me?.Position}, Pete at {Pete?.Position}");
            if (!TutorialManager.Exists || TutorialManager.Instance.Step is not (> 0 and var step)) continue;
            if (Steps is not [.., var last] || last != step) Enter(step);
            if (Me is { } me && me._humanActor is { _isDead: false }) Act(step, me);
        }
        Hold();
    }

    void Enter(int step)
    {
        Steps.Add(step);
        Hold();
        (phase, nextPress) = (0, Clock.Time + 2 * Reaction);
    }

    void Act(int step, HumanController me)
    {
        switch (step)
        {
            case 10002 when SceneTree.FindAny<TutorialReachPointTrigger>() is { } ring: WalkTo(ring.Position); break;
            case 10003: Tap(Key.J); break;
            case 10004 when IsBeside(me): Tap(Key.Space); break;
            case 10005 when IsBeside(me): Tap(Key.L); break;
            case 10006 when IsBeside(me) || me.IsGrabbing(): HoldWhenReady(Key.K); break;
            case 10310 or 10311: CarryOff(me); break;
        }
    }

    /// <summary>To the edge that is nearest to the viewer, and lets go there.</summary>
    void CarryOff(HumanController me)
    {
        if (me.Position.Z > -4.6f && me.IsGrabbing()) Hold(Key.S, Key.J);
        else if (me.IsGrabbing()) Tap(Key.Space);
        else Hold();
    }

    bool IsBeside(HumanController me)
    {
        if (Pete is not { } pete || pete.Position.Y > 2) return false;
        var way = pete._interactionSystem.hips.Position - me._interactionSystem.hips.Position;
        if ((way with { Y = 0 }).Length() < 0.75f)
        {
            if (held.Count > 0 && !held.Contains(Key.K)) Hold();
            return true;
        }
        WalkTo(pete._interactionSystem.hips.Position);
        return false;
    }

    void WalkTo(Vector3 place)
    {
        var way = Vector3.Normalize((place - Me!.Position) with { Y = 0 });
        const float Sideways = 0.38f;
        Hold([.. Keys()]);

        IEnumerable<Key> Keys()
        {
            if (way.X > Sideways) yield return Key.D;
            if (way.X < -Sideways) yield return Key.A;
            if (way.Z > Sideways) yield return Key.W;
            if (way.Z < -Sideways) yield return Key.S;
        }
    }

    void HoldWhenReady(Key key)
    {
        if (Clock.Time >= nextPress) Hold(key);
    }

    void Tap(Key key)
    {
        if (Clock.Time < nextPress) return;
        phase = 1 - phase;
        Post(key, phase == 1);
        nextPress = Clock.Time + (phase == 1 ? 0.1 : Reaction);
    }

    void Hold(params Key[] keys)
    {
        foreach (var key in held.Except(keys).ToArray()) Post(key, false);
        foreach (var key in keys.Except(held).ToArray()) Post(key, true);
        held.Clear();
        held.UnionWith(keys);
    }

    static void Post(Key key, bool isDown) => Devices.Post(new KeyEvent(key, isDown));
}
