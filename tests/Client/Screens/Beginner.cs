/*
 * Plays the tutorial by posting device events, so that tests can take a lesson from step to step.
 * PlayUntil ticks the loop, has Enter note each new step, and lets Act choose what to do in it.
 * Act works through WalkTo, Tap and Hold, which are called again each tick and go by the clock,
 * not by waiting. Keys are the common language: Post translates them for the pad or the mouse.
 */
using System.Numerics;
using Knockabout.Engine.Input;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Lessons;
using Knockabout.Match.Props;

namespace Knockabout.Client.Tests.Screens;

/// <summary>What somebody plays with.</summary>
public enum Has { Keys, Pad, Mouse }

/// <summary>Does what the coach says, with one device alone, as somebody who has never played before: one thing at a time, and not too fast.</summary>
sealed partial class Beginner(Has device = Has.Keys)
{
    const double Reaction = 0.4;

    static readonly Vector3 BeforeCrate = new(4.8f, 0, 2);

    /// <summary>
    /// The direction keys are missing because Post turns them into stick axes; any other key
    /// without an entry would throw there.
    /// </summary>
    static readonly Dictionary<Key, PadButton> pad = new()
    {
        [Key.Space] = PadButton.West, [Key.J] = PadButton.South, [Key.K] = PadButton.North, [Key.L] = PadButton.East,
        [Key.O] = PadButton.LeftShoulder, [Key.X] = PadButton.RightTrigger, [Key.Z] = PadButton.LeftTrigger,
    };

    readonly HashSet<Key> held = [];
    /// <summary>
    /// The game time before which no key is tapped; JumpAndCling also counts its rhythm from it.
    /// </summary>
    double nextPress, looksNext;
    Vector3 lastPlace;
    /// <summary>
    /// 0 goes straight on, 1 and -1 go round to one side or the other.
    /// </summary>
    int side;
    /// <summary>
    /// 1 while the key of a tap is down, 0 while it is up.
    /// </summary>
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
            // The limit runs on real time, while presses and steps aside go by the game's time.
            if (Clock.RealTime > end) Assert.Fail($"Stuck after {string.Join(' ', Steps)}, at {Me?.Position}, Pete at {Pete?.Position}");
            if (!TutorialManager.Exists || TutorialManager.Instance.Step is not (> 0 and var step)) continue;
            // Only a change is noted: a step that lasts many ticks is listed once, but one that
            // comes back after another is listed again.
            if (Steps is not [.., var last] || last != step) Enter(step);
            if (Me is { } me && me._humanActor is { _isDead: false }) Act(step, me);
        }
        Hold();
    }

    void Enter(int step)
    {
        Steps.Add(step);
        if (step != 30304) Hold(); // whoever hangs there doesn't let go to read on
        (phase, nextPress) = (0, Clock.Time + 2 * Reaction);
    }

    void Act(int step, HumanController me)
    {
        // Order matters where a step has two cases: 10006 holds on once he grabs, and else walks
        // to Pete. IsBeside is more than a question, as it walks there while it answers no. A step
        // without a case that fits gets no new input.
        switch (step)
        {
            case 10002 when SceneTree.FindAny<TutorialReachPointTrigger>() is { } ring: WalkTo(ring.Position); break;
            case 10003: Tap(Key.J); break;
            case 10004 when IsBeside(me): Tap(Key.Space); break;
            case 10005 when IsBeside(me): Tap(Key.L); break;
            case 10006 when me.IsGrabbing(): Hold(Key.K); break;
            case 10006 when Clock.Time >= nextPress: WalkTo(Pete!._interactionSystem.spine.Position, Key.K); break;
            case 10310 or 10311: CarryOff(me); break;

            case 20001 or 20004 or 20008 or 30306 when SceneTree.FindAny<InteractablePropController>() is { } box: WalkTo(box.Position); break;
            case 20002 or 20006 or 20009 or 30307: Tap(Key.O); break;
            case 20003 when Pete is { } pete: WalkTo(pete.Position); break;
            case 20005: AimAt(Pete!, me, 3.5f, Key.Space); break;
            case 20007 or 20010 or 20015: WalkTo(new(-5, 0, -4)); break;
            case 20011 when SceneTree.FindAny<PropPowerBox>() is { } box: BreakOpen(box.Position, me); break;

            case 30001: Hold(Key.J, Clock.Time % 2 < 1 ? Key.A : Key.D); break;
            case 30002: HoldWhenReady(Key.L); break;
            case 30302 when SceneTree.FindAny<TutorialReachPointTrigger>() is { } ring: WalkTo(ring.Position); break;
            case 30303: JumpAndCling(); break;
            case 30304: Hold(Key.K, Key.J, Key.W); break;
            case 30308: AimAt(Pete!, me, 2, Key.X); break;
            case 30309: Tap(Key.Z); break;
        }
    }

    /// <summary>To the edge that is nearest to the viewer, and lets go there.</summary>
    void CarryOff(HumanController me)
    {
        if (me.Position.Z > -4.25f && me.IsGrabbing()) Hold(Key.S);
        else if (me.IsGrabbing()) Tap(Key.Space);
        else Hold();
    }

    /// <summary>A step towards him, so that the puppet looks his way, and off it goes.</summary>
    void AimAt(HumanController pete, HumanController me, float distance, Key key)
    {
        if (Clock.Time < nextPress) return;
        var way = pete.Position - me.Position;
        // Distance and direction are looked at only while the key is up, so that a tap which has
        // begun is also ended.
        if (phase == 0 && (way.Length() > distance || Directions.DegreesBetween(me._interactionSystem.GetBodyFront().Flat, way.Flat) > 15)) WalkTo(pete.Position);
        else Tap(key);
    }

    void BreakOpen(Vector3 box, HumanController me)
    {
        if (((box - me.Position) with { Y = 0 }).Length() > 0.95f) WalkTo(box);
        else Tap(Key.Space);
    }

    /// <summary>A tap on the way, and the hands stay up.</summary>
    void JumpAndCling()
    {
        if (Clock.Time < nextPress) return;
        if (MathF.Abs(Me!.Position.X - BeforeCrate.X) > 0.7f)
        {
            WalkTo(BeforeCrate);
            // Moves the start of the rhythm along while he walks, so that it begins at 0 once he
            // stands in line with the crate.
            nextPress = Clock.Time;
            return;
        }
        double time = (Clock.Time - nextPress) % 2;
        // A round lasts two seconds: run up to 0.3, jump until 0.4, cling until 1.5, then let go.
        // 2.35 seconds after the start the rest is 0.35, so he jumps again.
        Hold(time switch { < 0.3 => [Key.W], < 0.4 => [Key.W, Key.J], < 1.5 => [Key.W, Key.K], _ => [] });
    }

    bool IsBeside(HumanController me)
    {
        if (Pete is not { } pete || pete.Position.Y > 2) return false;
        var way = pete._interactionSystem.hips.Position - me._interactionSystem.hips.Position;
        if ((way with { Y = 0 }).Length() < 0.75f)
        {
            // Stops the walk before the taps begin, unless the grab key is among those held.
            if (held.Count > 0 && !held.Contains(Key.K)) Hold();
            return true;
        }
        WalkTo(pete._interactionSystem.hips.Position);
        return false;
    }

    void WalkTo(Vector3 place, params Key[] meanwhile)
    {
        var way = Around(Vector3.Normalize((place - Me!.Position) with { Y = 0 }));
        // About the sine of 22.5 degrees, which splits the circle into eight equal directions:
        // (0.6, 0, 0.8) gives D and W, (0.3, 0, 0.95) only W.
        const float Sideways = 0.38f;
        Hold([.. Keys(), .. meanwhile]);

        IEnumerable<Key> Keys()
        {
            if (way.X > Sideways) yield return Key.D;
            if (way.X < -Sideways) yield return Key.A;
            if (way.Z > Sideways) yield return Key.W;
            if (way.Z < -Sideways) yield return Key.S;
        }
    }

    /// <summary>Whoever runs against something goes a few steps to a side.</summary>
    Vector3 Around(Vector3 way)
    {
        if (Clock.Time >= looksNext)
        {
            // Blocked means less than 0.2 of way since the last look, about a second ago. If that
            // look is two seconds old or more, he wasn't walking all the time, and the old place
            // tells nothing.
            bool isBlocked = Clock.Time < looksNext + 1 && (Me!.Position - lastPlace).Length() < 0.2f;
            // The first time he turns to side 1, and changes sides each second while still stuck;
            // as soon as he gets on, he goes straight again.
            side = isBlocked ? side == 0 ? 1 : -side : 0;
            (looksNext, lastPlace) = (Clock.Time + 1, Me!.Position);
        }
        // A quarter turn on the ground: (0, 0, 1) becomes (1, 0, 0) for side 1 and (-1, 0, 0) for
        // side -1.
        return side == 0 ? way : new Vector3(way.Z, 0, -way.X) * side;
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
        // Down for 0.1 seconds and up for 0.4, so calls on every tick make two taps a second.
        nextPress = Clock.Time + (phase == 1 ? 0.1 : Reaction);
    }

    void Hold(params Key[] keys)
    {
        if (device == Has.Mouse) Point(keys);
        else
        {
            // Releases go first because two keys share an axis of the pad: from A to D, a late
            // release of A would set the stick back to 0.
            foreach (var key in held.Except(keys).ToArray()) Post(key, false);
            foreach (var key in keys.Except(held).ToArray()) Post(key, true);
        }
        held.Clear();
        held.UnionWith(keys);
    }

    void Post(Key key, bool isDown)
    {
        // The mouse has one finger, so letting go of any key lifts it.
        if (device == Has.Mouse) Point(isDown ? [key] : []);
        else if (device == Has.Keys) Devices.Post(new KeyEvent(key, isDown));
        else if (key is Key.A or Key.D) Devices.Post(new PadAxisEvent(0, PadAxis.LeftX, !isDown ? 0 : key == Key.D ? 1 : -1));
        else if (key is Key.W or Key.S) Devices.Post(new PadAxisEvent(0, PadAxis.LeftY, !isDown ? 0 : key == Key.W ? 1 : -1));
        else Devices.Post(new PadButtonEvent(0, pad[key], isDown));
    }
}
