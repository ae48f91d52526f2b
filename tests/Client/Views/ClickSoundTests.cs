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
        SoundEvents.onPostLocalSoundEvent -= heard.Add;
        base.Dispose();
    }

    [Fact]
    public void Each_click_is_heard_once_and_dialogs_have_their_own_sounds()
    {
        var box = UIMessageBox.Show("?", null, null, null, MessageBoxButtons.ConfirmCancel)!;
        box.Owner.Add<UIButton>().Click();
        Loop.Tick();
        box.rightButton!.Click();
        Assert.Equal(["Play_UI_Click_Button", "Play_UI_Click_OK"], heard);
    }
}
