/*
 * Drives the profile page and its dialogs (name, motto, sign, face, place, hearts) against a lobby
 * server whose answers the tests can delay or lose. A test opens a profile with Open, which waits
 * until the page has faded in, then presses buttons by object name or by their words and waits
 * with Play.Until for the lobby's answer to show. Page looks the screen up afresh on each use, so
 * it follows the tests from one profile to the next. Player data, language and server knobs are
 * shared state, and a delay has to be set before the request that it should hold back.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Texts;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>The own profile and that of an invented player, on the real lobby.</summary>
public sealed class ProfileTests : FlowGame
{
    /// <summary>
    /// Searched for on each use, so it never holds a destroyed page; with no page open the next
    /// member access throws.
    /// </summary>
    static UIPlayerMain Page => SceneTree.FindAny<UIPlayerMain>()!;

    [Fact]
    public void A_player_gets_a_name_a_motto_and_another_face()
    {
        Open(Me);
        Press("changeNameBtnGo");
        Assert.True(SceneTree.FindAny<UIMessageBoxRename>()!.closeButton!.Owner.IsActive, "the dialog can be left");
        SceneTree.FindAny<UIMessageBoxRename>()!.nicknameText.Text = "Sir-Wobble";
        Press("confirmBtn");
        Play.Until(() => Page.nicknameText.Text == "Sir-Wobble", what: "the new name");

        Press("changeNameBtnGo");
        // The name was changed a moment ago, so the wait of 72 hours is still whole, and the
        // refusal names it.
        Assert.Contains("72", Toast, StringComparison.Ordinal); // before anybody pays for a name tag

        Press("setSignBtn");
        var motto = SceneTree.FindAny<UIMessageBoxChangeSign>()!.nicknameText;
        motto.Text = "I am the very model of a modern major general";
        // The field keeps the first 36 characters and drops the rest, here in the middle of
        // "major".
        Assert.Equal("I am the very model of a modern majo", motto.Text);
        motto.Text = "I <b>bounce";
        PressWords("Sign_Say");
        // Angle brackets come back as ‹ and ›, so what was typed as a tag is shown as plain
        // characters. The dialog has to close too, which it does on the lobby's yes.
        Play.Until(() => Page.signText.Text == "I ‹b›bounce" && !IsOpen(UINames.UIMessageBoxChangeSign), what: "the motto");
    }

    /// <summary>The next letter took the place of the whole name.</summary>
    [Fact]
    public void Whose_name_is_taken_adds_a_letter()
    {
        var field = AskForTakenName();
        Play.Until(() => Toast == UITexts.Say("Error_Code_102"), what: "the refusal");
        Loop.Run(0.1);
        // The letter is typed only after the refusal, when the field has to be ready with the
        // cursor behind the old text: "Sir-Wobble" and "s" make "Sir-Wobbles".
        Hand.Type("s");
        Assert.Equal("Sir-Wobbles", field.Text);
    }

    /// <summary>Their keys went on writing in the field that the question had covered.</summary>
    [Fact]
    public void Who_is_asked_something_before_their_name_is_refused_answers_it_by_keys()
    {
        AskForTakenName();
        // None stands for no answer yet, so any other value proves that the enter key reached the
        // question and not the name field beneath it.
        var answer = DialogResult.None;
        UIMessageBox.Show("Room_SeatWanted", "Room_SeatYes", "Room_SeatNo", null, null, given => answer = given);
        Play.Until(() => Toast == UITexts.Say("Error_Code_102"), what: "the refusal");
        Hand.Tap(Key.Enter);
        Assert.NotEqual(DialogResult.None, answer);
    }

    /// <summary>The lobby takes its time to refuse it.</summary>
    UIInput AskForTakenName()
    {
        // A second login takes the name first and waits for the lobby's answer, so the player's
        // own request is bound to be refused.
        using var namesake = LogIn();
        namesake.Ask<ChangeNicknameResponse>(new ChangeNicknameRequest { Nickname = "Sir-Wobble" });
        // A last change at time 0 lies far more than three days back, so the dialog lets the name
        // be sent.
        var field = UIMessageBoxRename.Show(UIPlayerData.BaseData.UserName, 0)!.nicknameText;
        field.Text = "Sir-Wobble";
        // Set only now, so that the namesake is answered at once and the player's refusal comes 2
        // seconds late. That leaves callers time to put something over the dialog.
        Server.Knobs.AnswerDelay = 2;
        Hand.Tap(Key.Enter);
        return field;
    }

    /// <summary>In the lobby the old face stood beside their name until the next login.</summary>
    [Fact]
    public void A_new_face_is_known_though_the_player_leaves_at_once()
    {
        var own = UIPlayerData.BaseData;
        Open(Me);
        Press("headIconBtn");
        // The face has to be one that the player owns but doesn't wear: with the present one the
        // last check would hold even if nothing had been saved.
        var face = SceneTree.FindAll<UIMessageBoxChangeHeadIconItem>().First(item => item.ID != own.UserIcon && own.PortraitList.Contains(int.Parse(item.ID)));
        var chosen = face.ID;
        face.Owner.GetInChildren<UIButton>()!.Click();
        // The answer must come after the page is gone. It is held for 0.3 seconds, the page is
        // destroyed right after the press, and the loop then runs for a whole second.
        Server.Knobs.AnswerDelay = 0.3;
        PressWords("Head_Take");
        Page.Owner.Destroy();
        Loop.Run(1);
        // The store itself is read, since no page is left that could have passed the new face on.
        Assert.Equal(chosen, own.UserIcon);
    }

    [Fact]
    public void Who_comes_back_to_the_rankings_finds_the_new_name_and_the_sign_that_they_chose()
    {
        UIViewManager.Instance.OpenUI(UINames.UIRanking);
        Play.Until(() => UIRankingData.CurrentMineRankingData is not null, what: "the own place");
        // This row is kept and not looked up again: the ranking stays open under the profile, and
        // the very same row has to show the changes at the end.
        var place = SceneTree.FindAny<UIRanking>()!.myItem;
        // No sign has been chosen yet, so the icon is hidden; that it shows at the end is
        // therefore due to the choice made below.
        Assert.False(place.sexIcon.Owner.Active);

        Open(Me);
        Page.sexText.Owner.GetInParents<UIButton>()!.Click();
        Loop.Tick();
        Press("femaleButton");
        PressWords("Btn_Confirm");
        Play.Until(() => Page.sexImage.Sprite == "Girl", what: "the sign");
        Press("changeNameBtnGo");
        SceneTree.FindAny<UIMessageBoxRename>()!.nicknameText.Text = "Sir-Wobble";
        Press("confirmBtn");
        Play.Until(() => Page.nicknameText.Text == "Sir-Wobble", what: "the new name");
        Back();
        // One comparison of all three values, so that a failure tells at once which of them stayed
        // old.
        Assert.Equal(("Sir-Wobble", "Girl", true), (place.nickname.Text, place.sexIcon.Sprite, place.sexIcon.Owner.Active));
    }

    /// <summary>The enter key asked the lobby all the same.</summary>
    [Theory]
    [InlineData(-71, false)]
    [InlineData(-73, true)]
    [InlineData(9000, true)]        // by a clock that was ahead
    public void A_name_stays_for_three_days(int hours, bool canChange)
    {
        // Show is given the time of the last change. 71 hours ago is one short of three days and
        // blocks, 73 hours are enough, and a time in the future counts as no wait at all instead
        // of one of 9000 hours.
        var box = UIMessageBoxRename.Show("Wobble", Util.ToUnixSeconds(Clock.Now.AddHours(hours)))!;
        Loop.Tick();
        Assert.Equal(canChange, box.confirmBtn.Interactable);
        box.nicknameText.Text = "Sir"; // too short, if anybody looks
        Hand.Tap(Key.Enter);
        // A name that is too short brings up a toast as soon as it is checked. No toast therefore
        // means that the enter key stopped at the disabled button, as a click would.
        Assert.Equal(canChange, Toast != "");
    }

    [Fact]
    public void The_way_leads_from_a_liker_back_to_the_profile_before()
    {
        Play.Until(() => UIPlayerData.FriendData.FollowList.Count > 0, what: "the first friends");
        // Tries QR9971 to QR10000 and takes the first whom the player doesn't follow, since the
        // follow button is needed below. This is only reliable once the list of friends has come,
        // hence the wait before.
        var stranger = Enumerable.Range(9971, 30).Select(number => $"QR{number}").First(account => !UIPlayerData.FriendData.CheckPlayerFollowed(account));
        Open(stranger);
        Assert.False(Page.changeNameBtnGo.Active);
        Assert.All([Page.setSignBtn, Page.setSexBtn, Page.setLocationBtn], own => Assert.False(own.Enabled)); // they looked like buttons and did nothing
        Press("supportIconImage");
        Play.Until(() => Page.supportIconImage.Sprite == "Heart", what: "the heart");
        Press("supportIconImage"); // the second press of a double click was asked for money
        // Looked for right after the second press, while the heart from the first is already
        // given: a question about paying would have to be open by now.
        Assert.Null(SceneTree.FindAny<UIMessageBoxSupport>());
        Press("followBtnGo");
        Play.Until(() => Page.eachFollowGo.Active, what: "the new friend to follow back");
        PressWords("Info_All");
        // An alpha of 1 means that the page has faded in; finding the object alone would be too
        // early to press anything on it.
        Play.Until(() => SceneTree.FindAny<UIPlayerSupport>() is { myCanvasGroup.Alpha: 1 }, what: "the likers");
        Press("leftToggles1");
        Play.Until(() => Page is { myCanvasGroup.Alpha: 1 }, what: "the way back by the tab");
        Hand.Tap(Key.Down);
        // The button is selected and not clicked, so that the likers are opened by key and the
        // focus has to find its place on the new page.
        UIFocus.Select(WithWords("Info_All"));
        Hand.Tap(Key.Enter);
        Play.Until(() => SceneTree.FindAny<UIPlayerSupport>() is { myCanvasGroup.Alpha: 1 }, what: "the likers again");
        Loop.Run(0.5);
        Hand.Tap(Key.Enter); // the way out had the focus once
        // Enter has to land on a liker. While pages change, the stranger's may still be found, so
        // the wait asks for a page that is active, shows the account on top of the trail and isn't
        // the stranger's.
        Play.Until(() => SceneTree.FindAny<UIPlayerMain>() is { Owner.IsActive: true } page && page.uidText.Text == UIPlayerInfoData.GetCurrentUID && page.uidText.Text != stranger, what: "the liker");
        Back();
        Play.Until(() => Page.uidText.Text == stranger, what: "the profile before");
        // The trail held two profiles, stranger and liker. The first step back closed the liker's,
        // and this one closes the last and with it the window.
        Back();
        Assert.False(IsOpen(UINames.UIPlayerInfo));
    }

    /// <summary>Behind it stood what the player calls them, and both together are nobody's name.</summary>
    [Fact]
    public void Whoever_lives_here_keeps_their_Chinese_name_beside_the_one_that_the_player_gives_them()
    {
        // Names of the lobby's own residents are translated by key, so the text depends on the
        // language at the time the page is filled.
        UITexts.IsChinese = true;
        var luna = UIPlayerData.FriendData.FollowList[0];
        Lobby.Send(new ChangeRemarkRequest { Account = luna.Account, Remark = "Moon" });
        Open(luna.Account);
        // The translated name comes first and the remark follows in full-width brackets; the plain
        // name from the friend list must not show up between them.
        Assert.Equal($"{UITexts.Say($"Name_{luna.Name}")}（Moon）", Page.nicknameText.Text);
    }

    /// <summary>Not to be asked again meant to pay unasked, also for those who had said no.</summary>
    [Fact]
    public void A_no_to_a_paid_heart_is_no_leave_for_the_next()
    {
        Lobby.Send(new SupportRequest { Account = "QR9971" }); // the day's free one
        Open("QR9971");
        // The heart must be known to the page before the press: only then does the press ask about
        // a paid one, where it would otherwise go for the free one.
        Play.Until(() => Page.supportIconImage.Sprite == "Heart", what: "the card");
        Press("supportIconImage");
        // Ticking sets IsSupportOn at once, before there is an answer. The no has to take it back,
        // or the next heart would be paid for without a question.
        SceneTree.FindAny<UIMessageBoxSupport>()!.Owner.GetAllInChildren<UIToggle>().Single().IsTicked = true;
        Assert.True(UICommonData.IsSupportOn);
        Press("leftButton");
        Assert.False(UICommonData.IsSupportOn);
    }

    /// <summary>An answer that got lost was awaited for ever.</summary>
    [Fact]
    public void Places_nearby_can_be_asked_for_again_after_the_line_broke()
    {
        (UIPlayerData.BaseData.Lat, UIPlayerData.BaseData.Lng) = (31, 121);
        // The answer is due after 1 second and the line is cut after half of one, so the request
        // is sent but its answer never arrives.
        Server.Knobs.AnswerDelay = 1;
        var dialog = UIMessageBoxLocation.Show(new(), _ => { })!;
        Play.For(0.5);
        Server.Cut(Me);
        Server.Knobs.AnswerDelay = 0;
        Play.Until(() => NetworkManager.Instance.IsConnected, what: "the line");
        // Each poll presses search again, as a press may still come too early. One row stands
        // there without any answer, so only a second one proves that places came.
        Play.Until(() =>
        {
            dialog.searchButton.Get<UIButton>()!.Click();
            return dialog.Owner.GetAllInChildren<UIMessageBoxLocationItem>().Count() > 1;
        }, what: "the places");
    }

    /// <summary>They had moved to another province, pressed where their own used to stand, and were back in the old one for a month.</summary>
    [Fact]
    public void Whoever_has_moved_finds_the_new_place_before_the_old_one()
    {
        (UIPlayerData.BaseData.Lat, UIPlayerData.BaseData.Lng) = (31.2f, 121.5f);
        var dialog = UIMessageBoxLocation.Show(new() { Location = "Province_450000" }, _ => { })!;
        UIMessageBoxLocationItem[] rows = [];
        Play.Until(() => (rows = [.. dialog.Owner.GetAllInChildren<UIMessageBoxLocationItem>()]).Length > 3, what: "the places");
        // Row 0 offers to hide the place. The coordinates lie in province 310000, which has to
        // stand in row 1, before the saved 450000 in row 2.
        Assert.Equal([UITexts.Say("Province_310000"), UITexts.Say("Province_450000")], rows[1..3].Select(row => row.locationName.Text));
    }

    /// <summary>The places came while they stood on their own, and the next press was for the one that had taken its row.</summary>
    [Fact]
    public void Whoever_stands_on_their_place_stays_there_when_others_come()
    {
        (UIPlayerData.BaseData.Lat, UIPlayerData.BaseData.Lng) = (31.2f, 121.5f);
        string chosen = "";
        var dialog = UIMessageBoxLocation.Show(new() { Location = "Province_450000" }, place => chosen = place)!;
        // Reads the rows afresh on each call, because the list grows when the places arrive.
        UIMessageBoxLocationItem[] Rows() => [.. dialog.Owner.GetAllInChildren<UIMessageBoxLocationItem>()];
        // Before the answer, row 1 is the saved place, just below the one that hides it.
        // Afterwards the province from the coordinates takes row 1 and pushes it down to row 2.
        UIFocus.Select(Rows()[1].Get<UIControl>());
        Play.Until(() => Rows().Length > 3, what: "the places");
        // Submits whatever has the focus now. Had the focus stayed with the row number instead of
        // the place, "Province_310000" would be chosen.
        UIFocus.Current!.Get<UIButton>()!.OnSubmit();
        Assert.Equal("Province_450000", chosen);
    }

    /// <summary>They were told that they live on an island in the Pacific, the nearest to where nobody lives.</summary>
    [Fact]
    public void Whoever_lives_elsewhere_is_offered_streets_of_no_city()
    {
        (UIPlayerData.BaseData.Lat, UIPlayerData.BaseData.Lng) = (-45, -120);
        var dialog = UIMessageBoxLocation.Show(new() { Location = "Home" }, _ => { })!;
        UIMessageBoxLocationItem[] rows = [];
        Play.Until(() => (rows = [.. dialog.Owner.GetAllInChildren<UIMessageBoxLocationItem>()]).Length > 2, what: "the places");
        string[] streets = ["Street_Lane", "Street_Square", "Street_Park", "Street_Bridge", "Street_Station", "Street_Market"];
        // Eight rows in a fixed order: the one that hides the place, the saved "Home", and six
        // general streets. No place found by distance may slip in.
        Assert.Equal([UITexts.Say("UI_HideLocation"), "Home", .. streets.Select(UITexts.Say)], rows.Select(row => row.locationName.Text));
        Assert.All(rows, row => Assert.False(row.locationAddress.Owner.Active));
    }

    /// <summary>They read it in the language of whoever lives there; and who had chosen one long ago was offered it once more.</summary>
    [Fact]
    public void Each_friend_reads_a_street_in_their_own_language()
    {
        (UIPlayerData.BaseData.Lat, UIPlayerData.BaseData.Lng) = (-45, -120);
        string kept = "";
        var dialog = UIMessageBoxLocation.Show(new() { Location = "Button Lane" }, place => kept = place)!;
        UIMessageBoxLocationItem[] rows = [];
        Play.Until(() => (rows = [.. dialog.Owner.GetAllInChildren<UIMessageBoxLocationItem>()]).Length > 2, what: "the places");
        // The saved place is a street's English words and not its key. It must be matched with
        // that street, or it would stand there twice.
        Assert.Single(rows, row => row.locationName.Text == "Button Lane");
        rows[^1].Owner.GetInChildren<UIButton>()!.Click();
        PlayerPrefsManager.SettingLanguage = (int)SystemLanguage.ChineseSimplified;
        // The language changes only after the choice, so the Chinese words can come out only if
        // something that can be translated was kept, not the English text of the row.
        Assert.Equal("毛毡集市", UIUtilities.PlaceOf(kept));
    }

    /// <summary>It stayed empty, or said that nobody had ever won.</summary>
    [Fact]
    public void A_page_whose_answer_was_lost_comes_once_the_line_is_back()
    {
        // Four pages follow one another, and each asks for data of its own. The answer is
        // therefore lost anew for each, and each has to get it without another press.
        LoseAnswerTo(() => UIPlayerInfoData.Open(Me));
        Play.Until(() => Page is { myCanvasGroup.Alpha: 1 }, 5, "the player");
        LoseAnswerTo(() => PressWords("Info_All"));
        Play.Until(() => SceneTree.FindAny<UIPlayerSupport>() is { myCanvasGroup.Alpha: 1 }, 5, "the likers");
        LoseAnswerTo(() => Press("leftToggles4"));
        Play.Until(() => SceneTree.FindAny<UIPlayerGameDetail>()!.roleText.Text.StartsWith('3'), 5, "the figures");
        LoseAnswerTo(() => Press("buttonToggles2"));
        // The player has no matches, so the tip for an empty list is the sign that this answer has
        // come.
        Play.Until(() => SceneTree.FindAny<UIPlayerGameRecord>()!.emptyTip.Active, 5, "the matches");
    }

    /// <summary>They read that there was one more, and it wasn't counted.</summary>
    [Fact]
    public void A_heart_that_comes_while_one_reads_ones_profile_counts()
    {
        using var fan = LogIn();
        Open(Me);
        // Taken before the heart is sent, so that the page has to count up by exactly one from
        // here.
        int before = int.Parse(Page!.supportText.Text, System.Globalization.CultureInfo.InvariantCulture);
        fan.Send(new SupportRequest { Account = Me });
        Play.Until(() => Page.supportText.Text == $"{before + 1}", 5, "the heart");
    }

    /// <summary>They read the old one again, as if nothing had come of it.</summary>
    [Fact]
    public void Whoever_gets_a_heart_while_they_write_their_motto_reads_the_new_one()
    {
        using var fan = LogIn();
        Open(Me);
        Press("setSignBtn");
        SceneTree.FindAny<UIMessageBoxChangeSign>()!.nicknameText.Text = "I bounce";
        var hearts = Page.supportText.Text;
        fan.Send(new SupportRequest { Account = Me });
        // The heart has to arrive while the new motto is written but not yet sent. The page then
        // gets fresh data that still holds the old motto, and the lobby's yes must win over it.
        Play.Until(() => Page.supportText.Text != hearts, 5, "the heart");
        PressWords("Sign_Say");
        Play.Until(() => !IsOpen(UINames.UIMessageBoxChangeSign), 5, "the lobby's yes");
        Assert.Equal("I bounce", Page.signText.Text);
    }

    static void Open(string account)
    {
        UIPlayerInfoData.Open(account);
        // Checks the account as well as the fade, since a page that still shows another profile
        // could satisfy the fade alone.
        Play.Until(() => SceneTree.FindAny<UIPlayerMain>() is { myCanvasGroup.Alpha: 1 } page && page.uidText.Text == account, what: "the profile");
    }

    static void Back()
    {
        // Goes back by the window's own button, the first one marked as a way out, so it closes
        // one profile and leaves those below. The tick lets the change take hold before the caller
        // looks.
        SceneTree.FindAny<UIPlayerInfo>()!.Owner.GetAllInChildren<UIButton>().First(button => button.IsWayOut).Click();
        Loop.Tick();
    }

    static void PressWords(string key) => WithWords(key).Click();

    /// <summary>
    /// Compares what the button shows with the words for the key in the current language. Buttons
    /// without a graphic are passed over, and First throws if no button matches.
    /// </summary>
    static UIButton WithWords(string key) => SceneTree.FindAll<UIButton>().First(button => button.Get<UIGraphic>() is { } look && look.Words == UITexts.Say(key));
}
