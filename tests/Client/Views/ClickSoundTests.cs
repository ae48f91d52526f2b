/*
 * Tests which sound names the interface posts, and how often. The constructor adds a listener to
 * the static sound event, and all that is posted during a test lands in order in one list, which
 * is compared as a whole; a sound too many fails as surely as a missing one.
 */
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Tests.Views;

public sealed class ClickSoundTests : ScreenTest
{
    readonly List<string> heard = [];

    public ClickSoundTests() => SoundEvents.onPostLocalSoundEvent += heard.Add;

    public override void Dispose()
    {
        // The event is static and would keep feeding this list. Removing works because both
        // delegates have the same target and method.
        SoundEvents.onPostLocalSoundEvent -= heard.Add;
        base.Dispose();
    }

    [Fact]
    public void Each_click_is_heard_once_and_dialogs_have_their_own_sounds()
    {
        var box = UIMessageBox.Show("?", null, null, null, MessageBoxButtons.ConfirmCancel)!;
        // A plain button added to the dialog has the common sound, while the dialog's own right
        // button has the one for OK.
        box.Owner.Add<UIButton>().Click();
        Loop.Tick();
        box.rightButton!.Click();
        Assert.Equal(["Play_UI_Click_Button", "Play_UI_Click_OK"], heard);
    }

    [Fact]
    public void The_way_back_and_the_way_into_a_match_sound_unlike_other_buttons()
    {
        var main = UITemplates.Create("UIMain", null)!;
        var play = main.FindDeep("quickStartObject")!;
        Assert.Equal(SoundEvents.UISoundType.Play_UI_Click_OK, play.Get<PlayButtonSound>()!._type);

        var buttons = SceneTree.Create("buttons");
        buttons.AddChild("back").Add<UIButton>(button => button.IsWayOut = true).Click();
        Loop.Tick();
        var start = buttons.AddChild("start").Add<UIButton>();
        // The sound given here takes the place of the common one. If both were played, the list
        // would have three entries.
        start.Owner.Add<PlayButtonSound>(sound => sound._type = SoundEvents.UISoundType.Play_UI_Click_OK);
        start.Click();
        Assert.Equal(["Play_UI_Click_Return", "Play_UI_Click_OK"], heard);
    }

    [Theory]
    [InlineData(UINames.UIFightLoading)]
    [InlineData(UINames.UIFightLoading_PAD)]
    public void The_curtain_before_a_match_is_heard_until_it_opens(string curtain)
    {
        // Opening starts the loading sound and destroying the view stops it, for both forms of the
        // curtain.
        UIViewManager.Instance.OpenUI(curtain);
        Loop.Tick();
        UIViewManager.Instance.DestroyUI(curtain);
        Loop.Tick();
        Assert.Equal(["Play_UI_Loading", "Stop_UI_Loading"], heard);
    }
}
