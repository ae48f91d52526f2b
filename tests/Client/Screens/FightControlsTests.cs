/*
 * Checks the buttons, swipe area, aim ring and sticker wheel of UIFightHandles by feeding them
 * input and reading the scene afterwards. Input comes in three ways: UIEvents raised directly,
 * OnPointerDown called on a control, and device events posted to Devices, which the loop then has
 * to run to deliver. A fall is played by HideUI and the return by OpenUI, often with a press still
 * unfinished between them. The views and the scene are reached through statics, so objects found
 * before a fall can be checked after it.
 */
using System.Numerics;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.Views;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;

namespace Knockabout.Client.Tests.Screens;

/// <summary>Buttons and the stick of a fight, held by fingers and keys while the body they steer goes and comes.</summary>
public sealed class FightControlsTests : ScreenTest
{
    public override void Dispose()
    {
        // The view manager is one static instance, so views left open here could reach into the
        // next test.
        UIViewManager.Instance.ClearUI();
        base.Dispose();
    }

    [Fact]
    public void A_button_that_cools_down_takes_no_press_until_it_is_full()
    {
        UIViewManager.Instance.OpenUI(UINames.UIFightHandles);
        UIEvents.OnActiveAction?.Invoke(true);
        UIEvents.ChangeFightButtonState?.Invoke(BaseStatus.ssChangeKeyMapButtonHead, ButtonState.Masking, 1);
        var button = SceneTree.FindObject("_headButtAction")!.Get<UIFightButton>()!;
        Assert.False(button.Interactable);
        // The mask was asked for with 1, so 1.1 runs just past its end.
        Loop.Run(1.1);
        Assert.True(button.Interactable);

        UIEvents.ChangeFightButton?.Invoke(BaseStatus.ssChangeKeyMapButtonMain, "1,jet-pack,-1,-1,0");
        Assert.False(SceneTree.FindObject("_mainAction")!.Get<UIFightButton>()!.CanClick);
        UIEvents.ChangeFightButton?.Invoke(BaseStatus.ssChangeKeyMapButtonMain, "");
        Assert.Equal("Fist", SceneTree.FindObject("_mainAction")!.Get<UIGraphic>()!.Picture);
    }

    [Fact]
    public void Buttons_turn_faint_before_the_ball()
    {
        SceneTree.Create("camera").Add<Camera>().Position = new(0, 0, -10);
        var ball = SceneTree.Create("ball");
        // Switched off so that the ball stays where the loop below puts it.
        ball.Add<Football>().Enabled = false;
        UIViewManager.Instance.OpenUI(UINames.UIFightHandles);
        Hand.Tap(Key.D); // small buttons for whoever plays by keys
        // The first place is straight ahead of the camera, the second is towards the lower right.
        // Coming back to the first proves that the faintness wears off again.
        foreach (var (place, alpha) in new[] { (Vector3.Zero, 1f), (new Vector3(5.5f, -2.5f, 0), 0.35f), (Vector3.Zero, 1f) })
        {
            ball.Position = place;
            Loop.Run(0.1);
            // The comparison is exact, so a fade must have arrived at its end within the 0.1 just
            // run.
            Assert.Equal(alpha, SceneTree.FindObject("_controls")!.Get<CanvasGroup>()!.Alpha);
        }
    }

    [Fact]
    public void Swipes_steer_and_letting_go_stops()
    {
        var area = OpenSwipeArea();
        Point(PointerMove.Pressed, 300);
        // 20 from where the finger came down is too little to steer, while 60, at 360, gives a
        // direction.
        Point(PointerMove.Moved, 320);
        Assert.Equal(0, area.Direction);
        Point(PointerMove.Moved, 360);
        Assert.Equal(9, area.Direction);
        Point(PointerMove.Released, 360);
        Assert.Equal(0, area.Direction);
    }

    [Fact]
    public void Who_fell_with_a_finger_on_the_screen_doesnt_run_off_by_themselves_when_they_are_back()
    {
        var area = OpenSwipeArea();
        Point(PointerMove.Pressed, 300);
        Point(PointerMove.Moved, 360);
        UIViewManager.Instance.HideUI(UINames.UIFightHandles);
        // The finger lifts while the screen is hidden, so the area can't count on this release to
        // stop it. The hiding or the opening has to bring the direction back to 0.
        Point(PointerMove.Released, 360);
        UIViewManager.Instance.OpenUI(UINames.UIFightHandles);
        Loop.Tick();
        Assert.Equal(0, area.Direction);
    }

    [Fact]
    public void Who_fell_while_they_aimed_has_no_ring_left_round_the_fist()
    {
        UIViewManager.Instance.OpenUI(UINames.UIFightHandles);
        UIEvents.OnActiveAction?.Invoke(true);
        UIEvents.OnShowItemAnalogStick?.Invoke(true, true, "");
        SceneTree.FindObject("_mainAction")!.Get<HoldButton>()!.OnPointerDown(new PointerData(0));
        // Taken while the aim is on, so that the check at the end is about this very ring. The
        // press is never let go, and no tick runs after the reopening: the ring must be off once
        // OpenUI returns.
        var ring = SceneTree.FindAny<AimRing>()!.Owner;
        UIViewManager.Instance.HideUI(UINames.UIFightHandles);
        UIViewManager.Instance.OpenUI(UINames.UIFightHandles);
        Assert.False(ring.Active);
    }

    [Fact]
    public void Whoever_falls_asleep_while_they_aim_a_skill_aims_no_longer()
    {
        UICommonData.CharacterID = 10004;
        UIViewManager.Instance.OpenUI(UINames.UIFightHandles);
        UIEvents.OnSkillEnergyChanged?.Invoke(100);
        SceneTree.FindObject("_skillBtn")!.GetInChildren<HoldButton>()!.OnPointerDown(new PointerData(0));
        var ring = SceneTree.FindAny<AimRing>()!.Owner;
        // The finger is still down and no tick follows, so the drop from 100 to 10 must end the
        // aim within this call.
        UIEvents.OnSkillEnergyChanged?.Invoke(10); // the bar shows the waking up
        Assert.False(ring.Active);
    }

    [Fact]
    public void Who_fell_with_a_finger_on_the_stickers_doesnt_see_them_open_when_they_are_back()
    {
        UIViewManager.Instance.OpenUI(UINames.UIFightHandles);
        var wheel = SceneTree.FindAny<UIEmoticonButton>()!;
        wheel.mainIcon.OnPointerDown(new PointerData(0));
        UIViewManager.Instance.HideUI(UINames.UIFightHandles);
        // Time goes by while hidden, and a little more after the return, so a press still taken
        // for held would have its chance to open the wheel.
        Loop.Run(1);
        UIViewManager.Instance.OpenUI(UINames.UIFightHandles);
        Loop.Run(0.1);
        Assert.False(wheel.emoticonGo.Active);
    }

    /// <summary>Up opens them and means one of them then, so they stayed until one was sent.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_wants_no_sticker_after_all_presses_down_or_falls(bool falls)
    {
        UIViewManager.Instance.OpenUI(UINames.UIFightHandles);
        var wheel = SceneTree.FindAny<UIEmoticonButton>()!;
        Loop.Run(0.1);
        // Up is never released, so the wheel has to close in both cases with that button still
        // down.
        Devices.Post(new PadButtonEvent(0, PadButton.Up, true));
        Loop.Run(0.1);
        Assert.True(wheel.emoticonGo.Active);
        if (falls) UIViewManager.Instance.HideUI(UINames.UIFightHandles);
        else Devices.Post(new PadButtonEvent(0, PadButton.Down, true));
        Loop.Run(0.1);
        Assert.False(wheel.emoticonGo.Active);
    }

    [Fact]
    public void Who_fell_with_a_key_down_finds_its_button_as_big_as_before()
    {
        UIViewManager.Instance.OpenUI(UINames.UIFightHandles);
        UIEvents.OnFightKey?.Invoke(FightButton.Jump, true);
        // Gives the button time to change its size under the key.
        Loop.Run(0.2);
        UIViewManager.Instance.HideUI(UINames.UIFightHandles);
        // The key comes up while the screen is hidden. The scale is read straight after the
        // reopening, without a tick, so it must be back at 1 by then.
        UIEvents.OnFightKey?.Invoke(FightButton.Jump, false);
        UIViewManager.Instance.OpenUI(UINames.UIFightHandles);
        Assert.Equal(1, SceneTree.FindObject("_jumpAction")!.LocalScale.X);
    }

    /// <summary>It grabs, and the first finger runs on.</summary>
    [Fact]
    public void A_second_finger_doesnt_stop_the_one_that_steers()
    {
        var area = OpenSwipeArea();
        Point(PointerMove.Pressed, 300, finger: 1);
        Point(PointerMove.Moved, 360, finger: 1);
        Point(PointerMove.Pressed, 500, finger: 2);
        Point(PointerMove.Moved, 370, finger: 1);
        // Finger 1 went from 300 to 370 and is still down. If the release of any finger ended the
        // swipe, the direction would be 0 here and not 9.
        Point(PointerMove.Released, 500, finger: 2);
        Assert.Equal(9, area.Direction);
        Point(PointerMove.Released, 370, finger: 1);
        Assert.Equal(0, area.Direction);
    }

    static SwipeArea OpenSwipeArea()
    {
        UIViewManager.Instance.OpenUI(UINames.UIFightHandles);
        UIEvents.OnActiveAction?.Invoke(true);
        // Lets the newly opened screen run once before the first finger comes down.
        Loop.Tick();
        return SceneTree.FindAny<SwipeArea>()!;
    }

    /// <summary>
    /// The height stays at 700, so swipes are purely sideways. The tick after the post delivers one
    /// event before the next is made, which lets a test read Direction between two moves.
    /// </summary>
    static void Point(PointerMove move, float x, int finger = 0)
    {
        Devices.Post(new PointerEvent(finger, move, new Vector2(x, 700)));
        Loop.Tick();
    }
}
