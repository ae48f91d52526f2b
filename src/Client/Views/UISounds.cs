/*
 * Posts interface sounds by their enum names and gives clicks a default one. After FollowClicks,
 * PlayClick answers each used control, unless heardAt shows that a UISoundType was played in the
 * same frame.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Views;

/// <summary>What screens sound like.</summary>
static class UISounds
{
    static long heardAt = -1;

    public static void Play(SoundEvents.UISoundType sound)
    {
        heardAt = Clock.Frame;
        SoundEvents.onPostLocalSoundEvent?.Invoke($"{sound}");
    }

    /// <summary>
    /// Leaves heardAt alone, so a toast's sound doesn't silence the click that raised it.
    /// </summary>
    public static void Play(SoundEvents.UISoundTypeEx sound) => SoundEvents.onPostLocalSoundEvent?.Invoke($"{sound}");

    /// <summary>Whatever is clicked is heard, unless its answer had a sound of its own.</summary>
    public static void FollowClicks()
    {
        // Removing first keeps a single subscription however often this is called.
        UIControl.Used -= PlayClick;
        UIControl.Used += PlayClick;
    }

    static void PlayClick(UIControl control)
    {
        if (heardAt != Clock.Frame) Play(Of(control));
    }

    static SoundEvents.UISoundType Of(UIControl control) => control switch
    {
        ButtonToggle or UIToggle => SoundEvents.UISoundType.Play_UI_Click_Toggle,
        { IsWayOut: true } => SoundEvents.UISoundType.Play_UI_Click_Return,
        _ when control.Get<UIGraphic>()?.Tag is "item" or "card" => SoundEvents.UISoundType.Play_UI_Click_Item,
        _ => SoundEvents.UISoundType.Play_UI_Click_Button,
    };
}
