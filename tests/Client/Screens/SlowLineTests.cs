using Google.Protobuf;
using Knockabout.Client.Screens;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>The lobby takes seconds to answer.</summary>
public sealed class SlowLineTests : FlowGame
{
    /// <summary>Nothing used to happen for as long, and people pressed again or went away.</summary>
    [Theory]
    [InlineData("setShowAnimGo")]
    [InlineData("followBtnObject")]
    public void Whoever_has_asked_for_something_sees_that_it_is_on_its_way(string name)
    {
        if (name == "setShowAnimGo") ChoosePuppet();
        else UIMessageBoxEachFollow.Show();
        Play.Until(() => Find(name) is not null, 5, name);
        var button = Find(name)!;
        Loop.Run(1);
        Server.Knobs.AnswerDelay = 3;
        button.Click();
        Play.For(1);
        Assert.Equal(1, SyncMessageWaitingManager.Instance.waitingDarkMask.Alpha);
        Play.Until(() => !SyncMessageWaitingManager.Instance.IsOpen, 5, "the answer");
    }

    /// <summary>"You haven't met anybody yet", said the list of fans until it came.</summary>
    [Fact]
    public void A_list_of_people_waits_without_the_words_of_the_one_before()
    {
        var screen = (UISocialization)UIViewManager.Instance.OpenUI(UINames.UISocialization)!;
        screen.recentToggle.Click();
        Play.Until(() => screen.noFriendsTip.Owner.Active, 5, "nobody met yet");
        Server.Knobs.AnswerDelay = 2;
        screen.fansToggle.Click();
        Play.For(1);
        Assert.Equal((false, 1), (screen.noFriendsTip.Owner.Active, screen.waitingGo.Get<CanvasGroup>()!.Alpha));
        Play.Until(() => !screen.waitingGo.Active, 5, "the fans");
    }

    /// <summary>Until then they take no presses. A refusal is an answer, too.</summary>
    [Fact]
    public void Whatever_the_screens_wait_for_comes_at_once()
    {
        using var guest = LogIn();
        foreach (var (request, answers) in Util.ReadContent<Dictionary<string, string>>("StaticData/SyncMessages"))
        {
            guest.Send(LobbyMessages.Read(request, [])!);
            guest.Ask<SyncTimeResponse>(new SyncTimeRequest()); // comes behind it
            Assert.True(guest.All<IMessage>().Any(answer => answers.Split(' ').Contains(answer.Descriptor.Name)), request);
        }
    }

    static void ChoosePuppet()
    {
        UIViewManager.Instance.OpenUI(UINames.UIRoleMain);
        SceneTree.FindAll<UIRoleListItem>().First(cell => !cell.IsChosen).Get<UIButton>()!.Click();
    }
}
