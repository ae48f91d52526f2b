/*
 * Turns the state of keyboard and gamepad into calls on the handler. Each UpdateInput sends one
 * direction, taken from the keys, else the pad's left stick, else the stick on the screen, and
 * then hands the waiting events to Press. Press looks up the button in the key map and tells the
 * UI first, then the handler.
 */
using System.Numerics;
using Knockabout.Engine.Input;
using Knockabout.Engine.Ui;
using Knockabout.Game.App;
using Knockabout.Game.Core;

namespace Knockabout.Game.Match;

/// <summary>Plays by keyboard and gamepad. Which key does what stands in the key map.</summary>
public sealed class KeyboardInput(HumanInputHandler handler)
{
    const float DeadZone = 0.15f;

    public void UpdateInput(byte screenStick)
    {
        bool mayPlay = UIFocus.MayPlay();
        var stick = mayPlay ? Keys() : default;
        if (stick == default && mayPlay) stick = new Vector2(Devices.Axis(PadAxis.LeftX), Devices.Axis(PadAxis.LeftY));
        // Two keys at once give a length of about 1.41, hence the Normalize below. A zero stick
        // never gets there, where it would yield NaN.
        bool isMoved = stick.Length() > DeadZone;
        handler.OnDirectionalUpdate(isMoved ? DirectionHelper.GetIndex(Vector2.Normalize(stick)) : screenStick);
        // Releases pass even when play is barred; otherwise a button held at that moment would
        // stay down for the handler.
        foreach (var press in Devices.Events)
            if (mayPlay || press is KeyEvent { IsDown: false } or PadButtonEvent { IsDown: false }) Press(press);
    }

    /// <summary>
    /// Opposite keys cancel out: A with D gives 0 for x.
    /// </summary>
    static Vector2 Keys() => new(
        Pull(Key.D, Key.Right) - Pull(Key.A, Key.Left),
        Pull(Key.W, Key.Up) - Pull(Key.S, Key.Down));

    static float Pull(Key key, Key other) => Devices.IsDown(key) || Devices.IsDown(other) ? 1 : 0;

    void Press(InputEvent input)
    {
        var (button, isDown) = input switch
        {
            KeyEvent key => (KeyMapStaticData.Find(key.Key), key.IsDown),
            PadButtonEvent pad => (KeyMapStaticData.Find(pad.Button), pad.IsDown),
            _ => (null, false),
        };
        if (button is not { } pressed) return;
        UIEvents.OnFightKey?.Invoke(pressed, isDown);
        if (pressed == FightButton.Main)
        {
            handler.PressMain(isDown);
            return;
        }
        // A release sends Click and then Up, a press only Down.
        if (!isDown) handler.OnGeneralBtnEvent(pressed, ButtonEvent.Click);
        handler.OnGeneralBtnEvent(pressed, isDown ? ButtonEvent.Down : ButtonEvent.Up);
    }
}
