using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;
using Knockabout.Match.Tools;
using static Knockabout.Match.Rules.GameManager;

namespace Knockabout.Match.Actor;

/// <summary>Plays by keyboard and gamepad. Which key does what stands in the key map.</summary>
public sealed class KeyboardInput(HumanInputHandler handler)
{
    const float DeadZone = 0.15f;

    /// <summary>Went down for the puppet, whichever of its bodies was there. What a dialog or a text was pressed for comes up without it.</summary>
    static readonly HashSet<FightButton> held = [];

    byte aim;
    int frameCounter;
    long? lastTick;

    /// <param name="puppet">Notes where the stick points, or points it, during a test.</param>
    public void UpdateInput(byte screenStick, Test.Puppet? puppet)
    {
        frameCounter++;
        bool mayPlay = !IsOut && UIFocus.MayPlay();
        if (lastTick is null) BeginWith(mayPlay ? KeyMapStaticData.Down() : []);
        else if (Clock.Frame > lastTick + 1) LetGoAfterPause();
        lastTick = Clock.Frame;
        var stick = mayPlay ? Keys() : default;
        if (stick == default && mayPlay) stick = new Vector2(Devices.Axis(PadAxis.LeftX), Devices.Axis(PadAxis.LeftY));
        if (puppet is not null) stick = Ask(puppet, stick);
        handler.OnDirectionalUpdate(WayOf(stick) is > 0 and var way ? way : screenStick);
        AimAt(mayPlay ? WayOf(new Vector2(Devices.Axis(PadAxis.RightX), Devices.Axis(PadAxis.RightY))) : (byte)0);
        foreach (var press in Devices.Events) Press(press, mayPlay);
    }

    /// <summary>Whoever comes into a running match was played by a robot until now, and the host has heard of no key.</summary>
    public void BeginAnew() => lastTick = null;

    /// <summary>Who is out for good has nobody to steer, nor has the winner at the end: the keys press what the screen offers.</summary>
    static bool IsOut => UIFightData.GameState is GameState.CombatSpectatorAndCannotRevive or GameState.CombatSuddenDeathSpectatorAndCannotRevive or GameState.Result;

    /// <summary>
    /// A new body does what is held by now, also what went down while there was none. What the one before was to do is over, or skills
    /// and blows would come by themselves. Only the releases are still told: the match may have given the new one a press already, and
    /// it would duck for good.
    /// </summary>
    void BeginWith(IEnumerable<FightButton> down)
    {
        foreach (var button in held)
        {
            FightEvents.OnFightKey?.Invoke(button, false);
            if (button is not (FightButton.Skill or FightButton.SmallSkill)) handler.OnGeneralBtnEvent(button, ButtonEvent.Up);
        }
        held.Clear();
        foreach (var button in down) Press(button, isDown: true);
    }

    /// <summary>Of keys that came up while the fight was held nobody has heard.</summary>
    void LetGoAfterPause()
    {
        foreach (var button in held.Except(KeyMapStaticData.Down()).ToArray()) Press(button, isDown: false);
    }

    Vector2 Ask(Test.Puppet puppet, Vector2 stick)
    {
        switch (puppet.mode)
        {
            case Test.Mode.Recording:
                puppet.AddInputFrame(new(new(stick.X, 0, stick.Y), frameCounter));
                return stick;
            case Test.Mode.Playing or Test.Mode.GoingInCircle:
                // The first frame is number one, and lies at place zero.
                var dir = puppet.GetInputFrame(frameCounter - 1, stick.X, stick.Y).dir;
                return new(dir.X, dir.Z);
            default: return stick;
        }
    }

    /// <summary>The right stick points skills and throws, unless a finger on the screen does. What comes into the hands begins without an aim, also while the stick is tilted.</summary>
    void AimAt(byte way)
    {
        if (way != aim || way != 0 && handler.Aim == 0) handler.OnSetDirection(aim = way);
    }

    static byte WayOf(Vector2 stick) => stick.Length() > DeadZone ? DirectionHelper.GetIndex(Vector2.Normalize(stick)) : (byte)0;

    static Vector2 Keys() => new(
        Pull(Key.D, Key.Right) - Pull(Key.A, Key.Left),
        Pull(Key.W, Key.Up) - Pull(Key.S, Key.Down));

    static float Pull(Key key, Key other) => Devices.IsDown(key) || Devices.IsDown(other) ? 1 : 0;

    void Press(InputEvent input, bool mayPlay)
    {
        var (button, isDown) = input switch
        {
            KeyEvent key => (KeyMapStaticData.Find(key.Key), key.IsDown),
            PadButtonEvent pad => (KeyMapStaticData.Find(pad.Button), pad.IsDown),
            _ => (null, false),
        };
        if (button is { } pressed && (mayPlay || !isDown)) Press(pressed, isDown);
    }

    void Press(FightButton pressed, bool isDown)
    {
        FightEvents.OnFightKey?.Invoke(pressed, isDown);
        if (pressed == FightButton.Sticker) return; // opens a part of the screen
        if (!(isDown ? held.Add(pressed) : held.Remove(pressed))) return;
        if (pressed == FightButton.Main)
        {
            handler.PressMain(isDown);
            return;
        }
        if (!isDown) handler.OnGeneralBtnEvent(pressed, ButtonEvent.Click);
        handler.OnGeneralBtnEvent(pressed, isDown ? ButtonEvent.Down : ButtonEvent.Up);
    }
}
