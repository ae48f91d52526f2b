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

/// <summary>The lists themselves: their rows, pages, filters and searches.</summary>
public sealed partial class FriendTests
{
    /// <summary>It sounded as if nobody had been blocked.</summary>
    [Fact]
    public void Whoever_blocks_the_one_they_have_searched_for_isnt_told_that_there_is_nobody()
    {
        OpenFriends();
        var friend = UIPlayerData.FriendData.GetFriendList()[0];
        Write("searchField", friend.Account);
        AwaitRows(1);
        Lobby.Send(new PullToBlacklistRequest { Account = friend.Account });
        Play.Until(() => FriendTests.Names.Length > 1, what: "the others");
        Assert.NotEqual(UITexts.Say("Lab_NoSearchResult"), Toast);
    }

    /// <summary>On a slow line a page that was turned just as it came back was taken for all: the others were gone from the chat and the invitations.</summary>
    [Theory]
    [InlineData("a page")]
    [InlineData("a search")]
    [InlineData("a filter")]
    public void A_page_of_friends_isnt_taken_for_all_of_them(string part)
    {
        Play.Until(() => UIPlayerData.FriendData.FollowList.Count == 4, what: "the friends");
        var sought = part == "a search" ? UIPlayerData.FriendData.FollowList[0].Name : "";
        Lobby.Send(new GetSocialUserListRequest { PageSize = part == "a page" ? 2 : 10, SocialType = SocialType.Socialfollow, Sex = part == "a filter" ? (int)Sex.Female : -1, Keyword = sought });
        FriendManager.Instance.AskForLists();
        Play.For(1);
        Assert.Equal(4, UIPlayerData.FriendData.FollowList.Count);
    }

    /// <summary>The chat and whoever invites took the new star for the old one until the next login.</summary>
    [Fact]
    public void A_star_counts_at_once()
    {
        OpenFriends();
        Star("requestSpecialFollowButton", 1);
        Star("cancelSpecialFollowButton", 0);

        static void Star(string button, int stars)
        {
            Press("operateBtnObject");
            Press(button);
            Play.Until(() => UIPlayerData.FriendData.GetFriendList().Count(UISocialInfo.SpecialFolllowedThisGuy) == stars, what: $"{stars} stars");
            Play.For(0.5);
        }
    }

    /// <summary>The list can be sorted by them.</summary>
    [Theory]
    [InlineData(SocialType.Socialfollow, 12, true)]
    [InlineData(SocialType.Socialfollow, 0, false)]
    [InlineData(SocialType.Socialblacklist, 12, false)]
    public void A_row_tells_how_many_matches_were_played_together(SocialType list, int matches, bool isTold)
    {
        OpenFriends();
        AwaitRows(4);
        var row = SceneTree.FindAll<UISocializationItem>()[0];
        row.Open(list, new() { Account = "QR2", Name = "Ann", Intimacy = matches }, "");
        Assert.Equal(isTold, row.points.Owner.Active);
        if (isTold) Assert.Contains("12", row.points.Text);
    }

    /// <summary>The list was sorted anew beneath the focus, and the next press was for somebody else.</summary>
    [Fact]
    public void Whoever_gets_a_star_takes_the_focus_along()
    {
        OpenFriends();
        AwaitRows(4);
        var last = SceneTree.FindAll<UISocializationItem>().MinBy(row => row.Get<RectTransform>()!.WorldCentre.Y)!;
        string account = last.GetSocialUserInfo!.Account;
        UIFocus.Select(last.operateBtnObject.Get<UIControl>());
        Hand.Tap(Key.Enter);
        Press("requestSpecialFollowButton");
        Play.Until(() => UISocialInfo.SpecialFolllowedThisGuy(Highest().GetSocialUserInfo!), what: "the star above the others");
        Play.For(0.5);
        Assert.Equal(account, Highest().GetSocialUserInfo!.Account);
        Assert.Equal(Highest().operateBtnObject, UIFocus.Current?.Owner);

        static UISocializationItem Highest() => SceneTree.FindAll<UISocializationItem>().MaxBy(row => row.Get<RectTransform>()!.WorldCentre.Y)!;
    }

    /// <summary>The ring went to how the list is sorted.</summary>
    [Fact]
    public void Whoever_follows_the_last_of_a_list_by_keys_stays_in_their_row()
    {
        using var fan = LogIn();
        fan.Send(new AcceptFollowApplyRequest { Account = Me });
        OpenFriends();
        SceneTree.FindAny<UISocialization>()!.fansToggle.isOn = true;
        Play.Until(() => Names.Contains(fan.Role.Name), what: "the fans");
        while (Strangers().Count > 1)
        {
            int before = Strangers().Count;
            FriendManager.RequestFollowFriend(Strangers()[0].GetSocialUserInfo!);
            Play.Until(() => Strangers().Count < before, what: "one less");
        }
        var last = Strangers()[0];
        UIFocus.Select(last.followBtnObject.Get<UIControl>());
        Hand.Tap(Key.Enter);
        Play.Until(() => Strangers().Count == 0, what: "the last");
        Play.For(4); // the list comes anew
        Assert.Same(last, UIFocus.Current?.Owner.GetInParents<UISocializationItem>());

        static List<UISocializationItem> Strangers() => [.. SceneTree.FindAll<UISocializationItem>().Where(row => row.followBtnObject.IsActive)];
    }

    /// <summary>The first in the list are those with a star: the page was left, and the focus stood on a stranger's buttons.</summary>
    [Fact]
    public void The_page_turns_with_whoever_gets_a_star()
    {
        OpenFriends();
        Play.Until(() => UISocialInfo.SocialFollowApplyInfoList.Count > 0, what: "somebody who hopes");
        FriendManager.RequestFollowFriend(UISocialInfo.SocialFollowApplyInfoList[0]);
        Play.Until(() => Text("totalPageText") == "2", what: "a second page");
        Press("pageDownButton");
        AwaitRows(1);
        string name = Names[0];
        Press("operateBtnObject");
        Press("requestSpecialFollowButton");
        AwaitRows(4);
        Assert.Equal(("1", name), (Text("currentPageText"), Names[0]));
    }

    /// <summary>Whoever had seen the list in a tall window found its last rows below the edge in full screen. On many laptops the fifth lay under the way to the next page.</summary>
    [Fact]
    public void A_page_of_friends_fits_into_whatever_shape_the_window_gets()
    {
        using Guest ann = LogIn(), bob = LogIn();
        foreach (var guest in (Guest[])[ann, bob]) Lobby.Send(new AcceptFollowApplyRequest { Account = guest.Account.account });
        UIViewManager.Instance.OpenUI(UINames.UISocialization);
        foreach (var (width, height, rows, pages) in ((int, int, int, string)[])[(1280, 900, 6, "1"), (1440, 900, 5, "2"), (1920, 1080, 4, "2")])
        {
            Devices.ScreenSize = new(width, height);
            AwaitRows(rows);
            Loop.Tick();
            Assert.Equal(pages, Text("totalPageText"));
            float lowest = SceneTree.FindAll<UISocializationItem>().Where(row => row.Owner.IsActive).Min(row => row.Get<RectTransform>()!.WorldCorners()[0].Y);
            Assert.True(lowest >= SceneTree.FindObject("bottomContent")!.Get<RectTransform>()!.WorldCorners()[1].Y, $"{width}×{height}");
        }
    }

    [Fact]
    public void A_search_that_finds_nobody_is_taken_back()
    {
        OpenFriends();
        var before = Names;
        var field = Write("searchField", "Nobody at all");
        Play.Until(() => Toast == UITexts.Say("Lab_NoSearchResult"), what: "the toast");
        Assert.Equal(("", before.Length), (field.Text, Names.Length));
    }

    /// <summary>Filters stay from list to list, and the page that was read last stayed with them.</summary>
    [Fact]
    public void Each_filtered_list_begins_at_its_first_page()
    {
        using Guest ann = LogIn(), bob = LogIn(), cid = LogIn(), dot = LogIn(); // they haven't told, and so are on every page of fans
        foreach (var fan in (Guest[])[ann, bob, cid, dot]) fan.Ask<AcceptFollowApplyResponse>(new AcceptFollowApplyRequest { Account = Me });
        Lobby.Send(new AcceptFollowApplyRequest { Account = ann.Account.account });
        Play.Until(() => UIPlayerData.FriendData.GetFriendList().Count == 5, what: "a fifth friend");
        OpenFriends();
        var screen = SceneTree.FindAny<UISocialization>()!;
        screen.onlyFollowToggle.IsTicked = true;
        screen.fansToggle.isOn = true;
        screen.femaleToggle.IsTicked = false;
        Play.For(1);
        Press("pageDownButton");
        Assert.Equal("2", Text("currentPageText"));

        screen.femaleToggle.IsTicked = true;
        Play.For(1);
        Press("pageDownButton");
        screen.femaleToggle.IsTicked = false;
        Play.For(1);
        screen.femaleToggle.IsTicked = true;
        Play.For(1);
        Assert.Equal("1", Text("currentPageText"));

        screen.followToggle.isOn = true;
        Play.For(1);
        Assert.Equal(("1", "2", 4), (Text("currentPageText"), Text("totalPageText"), Names.Length));
    }

    /// <summary>"Tick both to see everybody", it said, and then there was nobody.</summary>
    [Fact]
    public void An_empty_list_blames_no_tick()
    {
        OpenFriends();
        var screen = SceneTree.FindAny<UISocialization>()!;
        screen.blackListButton.isOn = true;
        screen.femaleToggle.IsTicked = false;
        Play.For(1);
        Assert.Equal(UITexts.Say("Lab_NoPlayerInBlackList"), screen.noFriendsTip.Text);
    }

    /// <summary>The list went by half a name, found nobody and took the letters away.</summary>
    [Fact]
    public void A_friend_who_begins_a_match_doesnt_disturb_the_writing_of_a_name()
    {
        OpenFriends();
        var field = SceneTree.FindObject("searchField")!.Get<UIInput>()!;
        field.Activate();
        Hand.Type("Zeb");
        UIPlayerData.FriendData.UpdateFriendStatus(UIPlayerData.FriendData.FollowList[0].Account, GameStatus.Pvping);
        Play.For(0.5);
        Assert.Equal(("Zeb", 4), (field.Text, Names.Length));
    }

    [Fact]
    public void A_list_that_was_asked_for_without_a_connection_comes_once_there_is_one()
    {
        Server.Cut(Me);
        Play.Until(() => !NetworkManager.Instance.IsConnected, what: "the cut");
        UIViewManager.Instance.OpenUI(UINames.UISocialization);
        AwaitRows(4);
    }

    [Fact]
    public void A_search_outlives_a_cut_line()
    {
        OpenFriends();
        var sought = Names[2];
        Write("searchField", sought);
        AwaitRows(1);
        Server.Cut(Me);
        Play.Until(() => !NetworkManager.Instance.IsConnected, what: "the cut");
        Play.Until(() => NetworkManager.Instance is { IsConnected: true, IsLogin: true }, what: "the line");
        Loop.Run(1);
        Assert.Single(Names);
    }
}
