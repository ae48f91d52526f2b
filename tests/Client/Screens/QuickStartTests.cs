/*
 * Plays the way from the main screen to the first punch with keys, pad or touch and measures how
 * long it takes. Use waits a moment as a person would, then turns a button's name into an input
 * event, and Tap posts it as a press and a release. Every screen is awaited before its button is
 * used, because the events go to whatever is open at that time.
 */
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;

namespace Knockabout.Client.Tests.Screens;

/// <summary>The first match: somebody who needs a moment for each screen, and has one device in their hands.</summary>
public sealed class QuickStartTests : FlowGame
{
    const double Moment = 0.8, MostSeconds = 12;

    [Theory]
    [InlineData(DeviceKind.Keys)]
    [InlineData(DeviceKind.Pad)]
    [InlineData(DeviceKind.Touch)]
    public void From_play_to_the_first_punch_it_takes_twelve_seconds(DeviceKind device)
    {
        Use(device, "quickStartObject");
        // Taken after the first press, so the player's moment before it doesn't count, but those
        // on the next two screens do.
        double start = Clock.RealTime;
        if (device != DeviceKind.Touch) Press(device, isFight: false); // once more, to be sure
        Await(UINames.UIMatchConfirm, "_okButton");
        Use(device, "_okButton");
        Await(UINames.UISelectRole, "okButton");
        Use(device, "okButton");
        Play.Until(() => SceneTree.FindAny<GameManagerDemo>() is { RecentGameState: GameManager.GameState.Combat }, what: "the fight's start");
        Use(device, "_mainAction");
        Assert.True(HumanData.GetHumanController(UISinglePlayerData.Group, Me)!.IsPunchingProcess());
        Assert.InRange(Clock.RealTime - start, 4, MostSeconds);
    }

    static void Use(DeviceKind device, string button)
    {
        // Keys and pad need the name only to choose between punching and confirming; touch needs
        // it to find the place. A punch comes without the moment of thought.
        bool isFight = button == "_mainAction";
        if (!isFight) Loop.Run(Moment);
        if (device != DeviceKind.Touch) Press(device, isFight);
        else
        {
            var place = UIScreen.ToPixels(SceneTree.FindObject(button)!.Get<RectTransform>()!.WorldCentre);
            // Screen places count from the bottom, pointer events from the top: on a height of
            // 1080, 200 becomes 880.
            place.Y = Devices.ScreenSize.Y - place.Y;
            Tap(down => new PointerEvent(1, down ? PointerMove.Pressed : PointerMove.Released, place));
        }
    }

    static void Press(DeviceKind device, bool isFight) => Tap(down => device == DeviceKind.Keys
        ? new KeyEvent(isFight ? Key.Space : Key.Enter, down)
        : new PadButtonEvent(0, isFight ? PadButton.West : PadButton.South, down));

    static void Tap(Func<bool, InputEvent> press)
    {
        Devices.Post(press(true));
        Devices.Post(press(false));
        Loop.Run(0.1);
    }
}
