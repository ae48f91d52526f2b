/*
 * Opens the screens that look for other players, works them by clicks, keys and direct calls, and
 * runs the game loop until a toast, a row or the lobby's answer shows what came of it. Where the
 * player is depends on the stored whereabouts: with a place stored beforehand a search has its
 * starting point, and without one the player is asked in one of two dialogs. Several tests close
 * that dialog unanswered and check that the search says why it finds nobody. Where the lobby's own
 * view matters, a friend logs in as a second player and sends requests directly.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>The ways to find somebody: nearby, by radar, by shaking; and what the player says for that about where they live.</summary>
public sealed class FindingTests : FlowGame
{
    [Fact]
    public void Whoever_agrees_to_be_found_finds_others_nearby()
    {
        // Latitude and longitude in one string, stored before the screen opens. They are the same
        // point as the 52.5f and 13.37f that the distances below are measured from.
        PlayerPrefsManager.Whereabouts = "52.50 13.37";
        UIMessageBoxFindFriend.Show();
        SceneTree.FindObject("nearbyPeapleToggle")!.Get<ButtonToggle>()!.isOn = true;
        Play.Until(() => FriendTests.Names.Length == 30, what: "the people nearby");
        // Assert.All passes on an empty list, so it is the wait for thirty names that makes this
        // check mean something.
        Assert.All(SceneTree.FindAll<UISocializationItem>(), row =>
            Assert.InRange(LocationServiceManager.GetDistance(52.5f, 13.37f, row.GetSocialUserInfo!.Lat, row.GetSocialUserInfo.Lng), 0, 130_000));

        SceneTree.FindAll<UIButton>().First(button => button.Get<UIGraphic>()?.Words == UITexts.Say("Find_Others")).Click();
        Play.Until(() => Toast == UITexts.Say("Find_Same"), what: "that they are the same as before");

        // Somebody who already follows the player would become a friend by this click, and the
        // toast awaited below is the one for a plain follow.
        var first = SceneTree.FindAll<UISocializationItem>().First(row => row.followBtnObject.Active && !UISocialInfo.FolllowMe(row.GetSocialUserInfo!)); // fans become friends
        first.followBtnObject.Get<UIButton>()!.Click();
        var told = UIUtilities.Say("Lab_Followed", UIUtilities.NameOf(first.GetSocialUserInfo!.Name));
        Play.Until(() => Toast == told, what: "that they were told");
    }

    /// <summary>The lobby learnt it with the next search only, and the ranking of their province was empty.</summary>
    [Theory]
    [InlineData(330000)]
    [InlineData(CityList.Elsewhere)] // they have no province of their own, and keep the one that they have chosen there
    public void Whoever_says_for_their_profile_where_they_live_is_on_the_map(int province)
    {
        // A province chosen beforehand shows what the answer does to it: living elsewhere keeps
        // it, and living in 330000 clears it.
        PlayerPrefsManager.RankSelectProvince = 310000;
        UIMessageBoxLocation.Show(new SocialUserInfo(), _ => { });
        // Question() uses Single, which throws unless exactly one of the two dialogs is open, so
        // the dialog needs time to appear first.
        Loop.Run(0.5);
        if (Question() == UINames.UIMessageBox) Press("rightButton");
        else SceneTree.FindAny<UIMessageBoxProvince>()!.OnSelectThis(province);
        Play.Until(() => UIPlayerData.BaseData.isGPSReady, what: "the place");

        // The friend searches from the very coordinates that the client now holds, so the player
        // can only be in the answer if the lobby has learnt their place too.
        using var friend = LogIn();
        var here = new FindFriendsRequest { SearchType = SocialSearchType.Nearbysearch, Lat = UIPlayerData.BaseData.Lat, Lng = UIPlayerData.BaseData.Lng };
        Assert.Contains(friend.Ask<FindFriendsResponse>(here).SocialUserList, other => other.Account == Me);
        // Taken from the place and not from the parameter, because the plain question is answered
        // with rightButton and ignores the parameter. On a machine that gets that dialog, both
        // cases take the same path.
        bool isElsewhere = CityList.ProvinceAt(UIPlayerData.BaseData.Lat, UIPlayerData.BaseData.Lng) == CityList.Elsewhere;
        Assert.Equal(isElsewhere, PlayerPrefsManager.HasSelectProvince);
    }

    [Fact]
    public void Whoever_gives_no_answer_isnt_put_on_the_map()
    {
        UIMessageBoxFindFriend.Show();
        SceneTree.FindObject("nearbyPeapleToggle")!.Get<ButtonToggle>()!.isOn = true;
        // Destroying the dialog presses neither of its buttons, so it counts as no answer.
        UIViewManager.Instance.DestroyUI(Question());
        Play.Until(() => Toast == UITexts.Say("Code_UnableToGetLocation"), what: "the toast");
        Assert.Equal((false, ""), (UIPlayerData.BaseData.isGPSReady, PlayerPrefsManager.Whereabouts));
        Assert.Empty(FriendTests.Names);
        Assert.Equal(UITexts.Say("Find_Nobody"), SceneTree.FindObject("nobody")!.GetInChildren<UIText>()!.Text);

        // Nothing was stored by the first refusal, so the radar asks again. It gives its reason in
        // the hint on the screen, where the nearby list used a toast.
        UIMessageBoxRadar.Show();
        UIViewManager.Instance.DestroyUI(Question());
        Play.Until(() => SceneTree.FindObject("hint")!.Get<UIText>()!.Text == UITexts.Say("Radar_Nowhere"), what: "the reason why nobody turns up");

        UIMessageBoxLocation.Show(new SocialUserInfo(), _ => { });
        UIViewManager.Instance.DestroyUI(Question());
        Play.Until(() => !IsOpen(UINames.UIMessageBoxLocation), what: "no list without places");
    }

    /// <summary>The next letter took the place of them all.</summary>
    [Fact]
    public void A_name_that_nobody_has_is_mended_where_it_stands()
    {
        UIMessageBoxFindFriend.Show();
        var field = SceneTree.FindAny<UIMessageBoxFindFriend>()!.searchInput;
        field.Activate();
        Hand.Type("Wobblr");
        Hand.Tap(Key.Enter);
        Play.Until(() => Toast == UITexts.Say("Lab_UserNotExist"), what: "that nobody is called so");
        Loop.Run(0.1);
        Hand.Tap(Key.Backspace);
        Hand.Type("e");
        // Backspace makes "Wobbl" of "Wobblr", and the letter completes it. Had the failed search
        // left the whole text selected, only "e" would be here.
        Assert.Equal("Wobble", field.Text);
    }

    [Fact]
    public void An_old_clock_names_its_city_as_it_is_called_today()
    {
        // An older name of the zone Asia/Kolkata. It has to be set before the screen opens, since
        // the question takes its city from the clock.
        using var india = new Zone("Asia/Calcutta");
        UIMessageBoxShake.Show();
        Loop.Run(0.5);
        Assert.Contains(SceneTree.FindAll<UIMessageBox>(), box => box.message?.Text == UIUtilities.Say("Where_Ask", "Kolkata"));
    }

    /// <summary>They learnt it after the second no, having shaken in vain.</summary>
    [Fact]
    public void Whoever_gives_no_answer_reads_that_shaking_is_in_vain()
    {
        UIMessageBoxShake.Show();
        UIViewManager.Instance.DestroyUI(Question());
        // No key is pressed after the dialog closes, so the reason has to come without a shake.
        Play.Until(() => Toast == UITexts.Say("Code_UnableToGetLocation"), seconds: 3, "the reason");
    }

    /// <summary>By the clock of this machine one or the other.</summary>
    static string Question() => new[] { UINames.UIMessageBox, UINames.UIMessageBoxProvince }.Single(IsOpen);

    /// <summary>The question comes with each shake, and the next one used to settle them in the first province.</summary>
    [Fact]
    public void Whoever_shakes_with_a_button_doesnt_say_where_they_live()
    {
        UIMessageBoxShake.Show();
        // Six presses with 1.5 seconds after each give a later press the chance to land on a
        // dialog that an earlier shake has opened. None of them may count as an answer.
        for (int i = 0; i < 6; i++)
        {
            Hand.Tap(Key.Enter);
            Loop.Run(1.5);
        }
        Assert.Equal("", PlayerPrefsManager.Whereabouts);
    }

    [Fact]
    public void Whoever_is_still_shaking_sees_whom_they_have_found()
    {
        PlayerPrefsManager.Whereabouts = "52.50 13.37";
        UIMessageBoxShake.Show();
        Loop.Run(1);
        Hand.Tap(Key.Enter);
        Play.Until(() => SceneTree.FindObject("userObj")?.IsActive == true, what: "somebody");
        Loop.Run(0.5);
        // Shakes again while somebody is shown. They must still be there 0.2 seconds later.
        Hand.Tap(Key.Enter);
        Loop.Run(0.2);
        Assert.True(SceneTree.FindObject("userObj")!.IsActive);

        // Whatever has the focus after shaking is what Enter shakes with. Right has to lead away
        // from it, or the next Enter would shake instead of follow.
        var frog = UIFocus.Current;
        Hand.Tap(Key.Right);
        Assert.NotSame(frog, UIFocus.Current);
        Hand.Tap(Key.Enter);
        // Either sign will do: the toast, or the new words on the button.
        Play.Until(() => Toast == UITexts.Say("Lab_AlreadyFollow") || SceneTree.FindAny<UIMessageBoxShake>()!.addFollowButtonText.Text == UITexts.Say("Lab_AlreadyFollow"), what: "the follow");
        Loop.Run(0.3);
        Assert.Same(frog, UIFocus.Current); // the next press shakes on
    }

    /// <summary>The lobby forgets whoever loses the line, and their radar went on turning.</summary>
    [Fact]
    public void The_radar_outlives_a_cut_line()
    {
        PlayerPrefsManager.Whereabouts = "52.50 13.37";
        UIMessageBoxRadar.Show();
        Play.Until(() => SceneTree.FindAny<UISocialzationFindFriendsRadarItem>() is { Owner.IsActive: true }, what: "somebody on the radar");
        Server.Cut(Me);
        // The cut has to be noticed before the new line is awaited. Otherwise the next wait could
        // be over at once, on the old connection.
        Play.Until(() => !NetworkManager.Instance.IsConnected, what: "the cut");
        Play.Until(() => NetworkManager.Instance is { IsConnected: true, IsLogin: true }, what: "the line");
        using var friend = LogIn();
        // The friend starts searching only after the reconnect, so their item shows that the lobby
        // counts the player among the searchers again.
        friend.Send(new FindFriendsRequest { SearchType = SocialSearchType.Startradarsearch });
        Play.Until(() => SceneTree.FindAll<UISocialzationFindFriendsRadarItem>().Any(item => item.info?.Account == friend.Account.account), what: "the friend");
    }

    /// <summary>
    /// Parts of a kilometre count as a whole one: 0.01 degrees of latitude are about 1.1 km and
    /// read "2 km". The 0.0005 degrees of longitude in the third case are some 34 metres here, too
    /// near for a number.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "Distance unknown")]
    [InlineData(-45.1, -119.9, "Distance unknown")] // as whoever doesn't tell theirs
    [InlineData(52.5, 13.3705, "Right behind you")]
    [InlineData(52.51, 13.37, "2 km")]
    [InlineData(53.55, 10, "255 km")]
    public void Distances_are_told_in_words(float lat, float lng, string words) =>
        Assert.Equal(words, LocationServiceManager.GetDistanceString(52.5f, 13.37f, lat, lng));
}
