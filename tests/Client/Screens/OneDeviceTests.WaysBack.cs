using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>Who comes back to a page goes on where they were.</summary>
partial class OneDeviceTests
{
    /// <summary>They stood on the tab, and two presses later on the friends' page. On a fan's own profile it would be the way to that fan's hearts.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_comes_back_from_who_sent_hearts_stands_where_they_went_in(bool comesBack)
    {
        using var fan = LogIn();
        fan.Send(new SupportRequest { Account = UIPlayerData.BaseData.UID });
        Show(UINames.UIPlayerInfo, () => UIPlayerInfoData.Open(UIPlayerData.BaseData.UID));
        Play.Until(() => SceneTree.FindAny<UIPlayerMain>() is { myCanvasGroup.Alpha: 1 }, 5, "the profile");
        var all = SceneTree.FindAll<UIButton>().First(button => button.Get<UIGraphic>()?.Words == UITexts.Say("Info_All"));
        for (int i = 0; i < 100 && UIFocus.Current != all; i++) Hand.Tap(Key.Tab);
        Tap(PadButton.South);
        Play.Until(() => SceneTree.FindAny<UIPlayerSupport>() is { myCanvasGroup.Alpha: 1 }, 5, "the hearts");
        Play.For(1);
        Tap(comesBack ? PadButton.East : PadButton.South);
        Play.Until(() => SceneTree.FindAny<UIPlayerMain>() is { myCanvasGroup.Alpha: 1 }, 5, "a profile");
        Play.For(1);
        Assert.Equal((comesBack, comesBack), (UIPlayerInfoData.GetCurrentUID == UIPlayerData.BaseData.UID, UIFocus.Current == all));
    }

    [Fact]
    public void Up_leads_along_the_column_and_not_into_the_list_beside()
    {
        Show(UINames.UISocialization, null);
        UIFocus.Select(Find("applyTipObject"));
        Hand.Tap(Key.Up, Key.Up);
        Assert.Equal("recentToggle", UIFocus.Current!.Owner.Name);
    }

    [Fact]
    public void Who_comes_back_by_keys_is_where_they_left()
    {
        Go("roleSkinButtonObject", UINames.UIRoleMain);
        Hand.Tap(Key.Escape);
        Play.Until(() => UIFocus.Current?.Owner.Name == "roleSkinButtonObject", 5, "the door to the wardrobe");
    }

    /// <summary>A gift that pops up first used to take the way back with it, and the next press began a match.</summary>
    [Fact]
    public void Who_comes_back_to_a_question_is_where_they_left_afterwards()
    {
        Go("roleSkinButtonObject", UINames.UIRoleMain);
        Hand.Tap(Key.Escape);
        UIMessageBoxFollow.Show(new SocialUserInfo { Account = "QR1", Name = "Plop" }, null);
        Loop.Run(2);
        Assert.NotEqual("roleSkinButtonObject", UIFocus.Current?.Owner.Name);
        Hand.Tap(Key.Escape);
        Play.Until(() => UIFocus.Current?.Owner.Name == "roleSkinButtonObject", 5, "the door to the wardrobe");
    }

    /// <summary>It took the focus after each screen, so whoever tried one door after the other began at the finger every time.</summary>
    [Fact]
    public void Keys_begin_at_the_guides_finger_but_it_leads_nobody_away()
    {
        UIPlayerData.BaseData.BattleTimesDic[(int)WarType.Rank] = new() { WinTimes = 3 };
        UINewbieGuideData.TutorialStep = "[10001,10002,10006,10007,10009,10010]";
        UICommonData.IsPopUp = true; // no calendar over it
        Assert.True(NewbieGuideManager.Instance.CheckAndStartOnUIMain());
        Play.Until(() => UIFocus.Current?.Owner.Name == "quickStartObject", 5, "the finger at the start");
        Go("roleSkinButtonObject", UINames.UIRoleMain);
        Hand.Tap(Key.Escape);
        Play.Until(() => SceneTree.FindAny<UINewbieGuide>() is { fingerAndTip.Owner.Active: true }, 5, "the finger");
        Play.Until(() => UIFocus.Current is not null, 5, "the ring");
        Assert.Equal("roleSkinButtonObject", UIFocus.Current?.Owner.Name);
    }

    /// <summary>Who answered used to stand on the way out, which was still sliding in, and left the team with the next press.</summary>
    [Fact]
    public void After_a_question_that_came_at_once_the_next_press_is_for_the_team()
    {
        Seek("quickStartObject");
        Lobby.Send(new CreateTeamRequest { Type = WarType.Rank });
        Play.Until(() => UIFocus.Current?.Owner.Name == "_startMatchButton", 5, "the team");
        UIMessageBoxFollow.Show(new SocialUserInfo { Account = "QR1", Name = "Plop" }, null);
        Loop.Run(1);
        Hand.Tap(Key.Enter);
        Loop.Run(0.1);
        Assert.Equal("_startMatchButton", UIFocus.Current?.Owner.Name);
    }

    [Fact]
    public void The_way_back_from_a_team_is_remembered_to_its_beginning()
    {
        Seek("quickStartObject");
        Hand.Tap(Key.Up);
        var modes = PlaceOfFocus();
        Step(() => Hand.Tap(Key.Enter), UINames.UIFightChoose);
        Step(() => Lobby.Send(new CreateTeamRequest { Type = WarType.Rank }), UINames.UIMatchTeam);
        Step(() => Hand.Tap(Key.Escape), UINames.UIFightChoose);
        Step(() => Hand.Tap(Key.Escape), UINames.UIMain);
        Assert.Equal(modes, PlaceOfFocus());
    }

    /// <summary>The lobby has a door of its own to the parties, and from there the way back led to the modes.</summary>
    [Theory]
    [InlineData(UINames.UIMain)]
    [InlineData(UINames.UIFightChoose)]
    public void The_parties_lead_back_to_where_one_came_from(string from)
    {
        UIPlayerData.BaseData.BattleTimesDic[(int)WarType.Rank] = new() { WinTimes = 17 };
        Show(UINames.UIEntertainment, () =>
        {
            if (from == UINames.UIMain)
            {
                SceneTree.FindAny<UIMain>()!.OnClickRank();
                return;
            }
            SceneTree.FindAny<UIMain>()!.OnClickMatch();
            SceneTree.FindAny<UIFightChoose>()!._entertainmentMask.GetInParents<UIButton>()!.OnSubmit();
        });
        Loop.Run(1);
        Hand.Tap(Key.Escape);
        Loop.Run(1);
        Assert.Equal((true, false), (IsOpen(from), IsOpen(UINames.UIEntertainment)));
    }

    [Fact]
    public void Escape_leads_home_and_from_there_to_the_settings_and_back()
    {
        Show(UINames.UIChat, () => UIViewManager.Instance.OpenUI(UINames.UIChat));
        foreach (var isOpen in (bool[])[false, true, false])
        {
            Hand.Tap(Key.Escape);
            Loop.Run(1);
            Assert.Equal((false, isOpen), (IsOpen(UINames.UIChat), IsOpen(UINames.UIMessageBoxSetting)));
        }
    }
}
