/*
 * Plays the client's own screens against a lobby in the same process, from the quick start to the
 * results and back. The base constructor has already logged the player in, so a test begins with
 * the lobby open. It presses buttons by the name of their object and then waits, because answers
 * come over a connection and screens open some frames later. Matches against robots are mostly
 * ended by EndFight, which raises the result event instead of fighting on. The tests read and
 * write the same static player and match data as the client, which the base class resets
 * afterwards.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>From the lobby into a match and back.</summary>
public sealed class FlowTests : FlowGame
{
    /// <summary>
    /// The prop that the code BEEHIVE gives. The counts below rest on getting five of them: four
    /// are left after a match that used one, five after a refusal.
    /// </summary>
    const int hive = 10600;

    /// <summary>Where a match changes nothing, the rank tells how it ended.</summary>
    [Theory]
    [InlineData(13, 999, true)]     // no room for another star
    [InlineData(4, 0, false)]       // nothing left to lose
    [InlineData(1, 3, false)]
    public void Fans_cheer_for_winners_only(int rank, int stars, bool isWon)
    {
        (UIPlayerData.BaseData.Grading, UIPlayerData.BaseData.GradingStar) = (rank, stars);
        // No match has been played here, so the screen has nothing but the rank and stars set
        // above to judge by.
        UIViewManager.Instance.OpenUI(UINames.UIRankChange);
        Loop.Tick();
        Assert.Equal(isWon, SceneTree.FindAny<UIRankChange>()!._fans.Active);
    }

    [Fact]
    public void Quick_start_leads_into_a_match_against_robots_and_back_with_coins_that_outlive_a_restart()
    {
        const int crown = 100501;
        // All own puppets get the crown, so it doesn't matter which of them TakePuppet presses.
        foreach (var puppet in UIPlayerData.PuppetData.PuppetList) puppet.skins[SkinSubTypes.Decorate_Head] = crown;
        Press("quickStartObject");
        Await(UINames.UIMatchConfirm, "_okButton");
        Press("_okButton");
        TakePuppet();
        AwaitFight();
        // Exactly one figure in the arena may wear it: none would mean that the costume was lost
        // on the way, two that a robot had got it as well.
        Assert.Single(SceneTree.FindAll<CharacterView>(), view => view.Look.Things.Any(thing => thing.Path.EndsWith("crown", StringComparison.Ordinal)));
        EndFight();
        bool isBare = false;
        // The check runs at the end of each frame while Await is waiting, and |= keeps a single
        // bad frame in mind. Looking once after the wait would miss it.
        using (Loop.Add(Phase.End, () => isBare |= SceneTree.ActiveScene == SceneMgr.LobbyScene && !IsOpen(UINames.UIRankChange))) Await(UINames.UIRankChange, "_background");
        Assert.False(isBare); // a slow window showed an empty stage
        Press("_background");
        Await(UINames.UIFightResultAward, "nextButton");
        // Single throws for none and for several, so the puppet among the results wears the crown
        // and nothing else.
        Assert.Equal(crown, UIEvents.OnGetCurrentPuppet!()!.Get<CostumeDummyPoints>()!.GetEquipedSkins.Single().ID);
        LeaveAward();
        AwaitLobby();
        Assert.Equal(EGameType.Lobby, Stage);
        Assert.True(UIPlayerData.BagData.GameCoin > 0);
        Assert.Equal(1, UIPlayerData.BaseData.GetAllBattleTimes());

        // Things and ticket are read before the restart, because the client's copy is emptied
        // further down and the ticket is kept under the address of the old lobby.
        var things = Things();
        var account = Preferences.GetText($"Account@{LoginDriver.AccountServer}");
        Restart();
        LoginDriver.AccountServer = $"127.0.0.1:{Server.Port}";
        // The restarted lobby has another port and so another key in the preferences. Without the
        // copy the client would find no ticket there for the same account.
        Preferences.Set($"Account@{LoginDriver.AccountServer}", account);
        // Emptied before the new login, so that whatever Things finds afterwards must have come
        // from the lobby and not from memory.
        UIDataManager.ResetData();
        NetworkManager.Instance.CloseNet();
        SceneTree.Load("Account");
        Play.Until(() => Things().Count > 0, what: "the player's things");
        Assert.Equal(things, Things());
    }

    /// <summary>The search used to begin anew at 0:00 when nobody had come.</summary>
    [Fact]
    public void Who_has_looked_for_people_need_not_look_for_robots()
    {
        // Logged in, but without asking for a match: the search has somebody online and still
        // finds nobody.
        using var idler = LogIn();
        double start = Clock.RealTime;
        Press("quickStartObject");
        Await(UINames.UIMatchConfirm, "_okButton");
        // One search in all, from the press to the button. A second one that began at 0:00 would
        // not fit below 11.5 seconds.
        Assert.InRange(Clock.RealTime - start, 9, 11.5);
    }

    /// <summary>
    /// Sorted text such as "2 of 10600", so that two lists are equal whatever order the lobby sends
    /// the items in.
    /// </summary>
    static List<string> Things() => [.. UIPlayerData.BagData.ItemList.Select(item => $"{item.Count} of {item.ID}").Order()];

    [Fact]
    public void One_press_leads_from_the_results_to_the_next_choice_of_puppets()
    {
        Press("quickStartObject");
        // Nobody presses the button of UIMatchConfirm here; TakePuppet just waits until the choice
        // of puppets opens without it.
        TakePuppet();
        EndFight();
        LeaveResults("_againButton");
        Play.Until(() => IsOpen(UINames.UISelectRole), what: "the next match");
        // Neither of the two may push itself between one match and the next, as they could on the
        // way through the lobby.
        Assert.False(IsOpen(UINames.UICheckin) || IsOpen(UINames.UINewbieGuide));
        // The pattern wants the first role selected before TakePuppet has pressed a face, so the
        // choice must have been carried over.
        Play.Until(() => SceneTree.FindAny<UISelectRole>() is { Roles: [{ _isSelected: true }, ..] }, what: "the puppet of the match before");
        TakePuppet();
        AwaitFight();
    }

    [Fact]
    public void One_press_leads_from_a_party_game_to_the_next_of_its_kind()
    {
        // The request is sent without going through the page of the party games, so the test sets
        // the kind of match itself.
        UIFightPrepareData.FightType = WarType.Point;
        Lobby.Send(new MatchRoomRequest { Type = WarType.Point });
        TakePuppet();
        EndFight();
        // After a Point match the award comes first. LeaveResults would wait in vain for
        // UIRankChange, so the way is taken up at LeaveAward.
        Await(UINames.UIFightResultAward, "nextButton");
        LeaveAward("_againButton");
        TakePuppet();
        AwaitFight();
        Assert.Equal(WarType.Point, UIFightPrepareData.FightType);
    }

    /// <summary>Friends could still have joined it.</summary>
    [Fact]
    public void Whoever_is_alone_in_their_team_needs_one_press_as_well()
    {
        UIFightPrepareData.FightType = WarType.Rank;
        Lobby.Send(new CreateTeamRequest { Type = WarType.Rank });
        Await(UINames.UIMatchTeam, "_startMatchButton");
        Press("_startMatchButton");
        TakePuppet();
        EndFight();
        LeaveResults("_againButton");
        TakePuppet();
        // The team outlives the match, so the second one was begun by the same team and not by a
        // solo search.
        Assert.NotNull(UIFightPrepareData.TeamInformation);
    }

    [Fact]
    public void A_won_chest_leads_to_the_shelf_where_it_waits()
    {
        Press("quickStartObject");
        TakePuppet();
        AwaitFight();
        var actors = HumanData.GetPlayers(UISinglePlayerData.Group);
        uint own = HumanData.GetPlayerData(Me, UISinglePlayerData.Group)!.GetTeamID();
        // A rival gets a death to their name before the match is ended, and from then on the test
        // counts on a chest, which LeaveAward takes as a mere possibility.
        actors.First(actor => actor.GetTeamID() != own).SetDeathScore(1, 0);
        EndFight();
        Await(UINames.UIRankChange, "_background");
        Press("_background");
        Await(UINames.UIFightResultAward, "nextButton");
        Press("nextButton");
        Await(UINames.UIGetNewBox, "_openButton");
        Loop.Run(1.1);
        Press("_openButton");
        // The table is open already, and its return button now carries the words for the shelf,
        // where the next press leads.
        Assert.Equal((true, UITexts.Say("Box_Go")), (IsOpen(UINames.UIFightRankResult), SceneTree.FindAny<UIFightRankResult>()!._returnText.Text)); // nobody misses the table
        Press("_returnButton");
        Play.Until(() => SceneTree.FindAny<UIShopChest>() is { Owner.IsActive: true }, what: "the shelf");
        Play.Until(() => UIPlayerData.ChestData.ChestList.Count == 2, what: "the won chest beside the first day's");
        // The stage is Lobby although the main screen is closed, so AwaitLobby would wait in vain
        // here.
        Assert.False(IsOpen(UINames.UIMain));
        Assert.Equal(EGameType.Lobby, Stage);
    }

    /// <summary>A frame that went on to the button beside it would let the next heart follow a stranger.</summary>
    [Fact]
    public void Whoever_thanks_players_by_keys_follows_nobody()
    {
        var row = ReadResults();
        // Hand.Tap goes to whatever has the focus, so the heart is selected first. A Click would
        // press it without moving the frame, which is what is tested.
        UIFocus.Select(row._likeGameObject.Get<UIButton>());
        Hand.Tap(Key.Enter);
        Play.Until(() => !row._likeGameObject.Active, what: "the heart");
        Loop.Run(0.5); // until the frame has gone on
        // The frame may land anywhere but on a button for following, in this row or another.
        Assert.DoesNotContain(SceneTree.FindAll<UIFightResultItem>(), other => other._attantionGameObject == UIFocus.Current!.Owner);
    }

    /// <summary>Beside the news it still said that they would be friends if the other one followed back.</summary>
    [Fact]
    public void Whoever_is_followed_back_at_once_reads_only_that()
    {
        var row = ReadResults();
        UIFocus.Select(row._attantionGameObject.Get<UIButton>());
        Hand.Tap(Key.Enter);
        Play.Until(() => Told().Any(), what: "what a follow is good for, unless the answer was faster");
        Play.Until(() => Told().Any(bubble => bubble._icon.Sprite == "Friends"), what: "the new friend");
        // The news has to take the place of the first bubble. Both together would give two and
        // fail.
        Assert.Single(Told());

        static IEnumerable<UIFightResultLikeItem> Told() => SceneTree.FindAll<UIFightResultLikeItem>().Where(bubble => bubble.Owner.IsActive);
    }

    /// <summary>The row of somebody who can be thanked and followed.</summary>
    UIFightResultItem ReadResults()
    {
        Press("quickStartObject");
        TakePuppet();
        AwaitFight();
        EndFight();
        Await(UINames.UIRankChange, "_background");
        Press("_background");
        Await(UINames.UIFightResultAward, "nextButton");
        // Opened directly and not by nextButton, which may bring a chest first.
        UIViewManager.Instance.OpenUI(UINames.UIFightRankResult);
        Loop.Run(1.5);
        // First throws when no visible row offers both buttons, so the caller never gets a row
        // that it can't press.
        return SceneTree.FindAll<UIFightResultItem>().First(row => row.Owner.IsActive && row._likeGameObject.Active && row._attantionGameObject.Active);
    }

    /// <summary>The page of the party games had opened as well, and came before the shelf at the first touch.</summary>
    [Fact]
    public void So_does_one_from_a_party_game()
    {
        UIFightPrepareData.FightType = WarType.Point;
        Lobby.Send(new MatchRoomRequest { Type = WarType.Point });
        TakePuppet();
        EndFight();
        Await(UINames.UIFightResultAward, "nextButton");
        // The table is opened by hand and told to lead to the chests, so the way to the shelf is
        // tested without a chest being won.
        UIViewManager.Instance.ClearUI();
        ((UIFightRankResult)UIViewManager.Instance.OpenUI(UINames.UIFightRankResult)!).LeadToChests();
        Press("_returnButton");
        Play.Until(() => SceneTree.FindAny<UIShopChest>() is { Owner.IsActive: true }, what: "the shelf");
        Assert.Null(UIViewManager.Instance.GetUIView(UINames.UIEntertainment));
    }

    /// <summary>Whoever gave it up stood in the lobby, where the same spot starts a ranked match.</summary>
    [Fact]
    public void A_search_for_a_party_game_lies_over_their_page_and_leads_back_to_it()
    {
        Server.Knobs.IsOnline = true;
        // Puts the page of the party games on the screen before the search begins, as it would be
        // for somebody who came from there.
        UIEntertainment.ReturnFrom(WarType.Point);
        UIFightPrepareData.FightType = WarType.Point;
        Lobby.Send(new MatchRoomRequest { Type = WarType.Point });
        Play.Until(() => IsOpen(UINames.UIMatchCountdown), what: "the search");
        Assert.True(IsOpen(UINames.UIEntertainment));
        Lobby.Send(new CancelMatchRequest());
        Play.Until(() => Stage == EGameType.Lobby, what: "its end");
        // Stage alone can't tell the two apart: it is Lobby for the page as well as for the main
        // screen.
        Assert.Equal((true, false), (IsOpen(UINames.UIEntertainment), IsOpen(UINames.UIMain)));
    }

    [Fact]
    public void Friends_who_stay_together_are_not_sent_to_the_shelf()
    {
        Lobby.Send(new CreateTeamRequest { Type = WarType.Rank });
        Await(UINames.UIMatchTeam, "_startMatchButton");
        // There is a team by now, so the chest offers no way to the shelf and shows the text for
        // later instead.
        var chest = (UIGetNewBox)UIViewManager.Instance.OpenUI(UINames.UIGetNewBox)!;
        Assert.Equal((false, UIUtilities.Say("Box_Later", 3)), (chest._openButton.Owner.Active, chest._text.Text));
    }

    [Fact]
    public void The_lobby_leads_through_every_stage()
    {
        Server.Knobs.IsOnline = true;
        var stages = new List<EGameType> { Stage };
        using var watch = Loop.Add(Phase.End, () =>
        {
            // Only a change is noted: Lobby, Lobby, MatchRankSolo becomes two entries. A stage
            // that came and went within one frame would not be seen.
            if (stages[^1] != Stage) stages.Add(Stage);
        });
        Press("quickStartObject");
        Await(UINames.UIMatchConfirm, "_okButton");
        Press("_okButton");
        TakePuppet();
        // EndFight is missing on purpose: with IsOnline set the end comes from the lobby, and
        // LeaveResults waits for it.
        LeaveResults();
        AwaitLobby();
        Assert.Equal([EGameType.Lobby, EGameType.MatchRankSolo, EGameType.MatchConfirmRankSolo, EGameType.SelectRole, EGameType.FightLoading, EGameType.Fight, EGameType.Lobby], stages);
    }

    /// <summary>Between them stand a dozen puppets that one doesn't own, and there are twenty seconds.</summary>
    [Fact]
    public void By_arrows_the_chosen_face_and_the_button_lie_side_by_side()
    {
        GoToPuppets();
        Loop.Run(1);
        UIFocus.Select(Find("okButton"));
        Hand.Tap(Key.Left);
        // One step to the left has to reach the selected face, not merely the nearest one.
        Assert.True(UIFocus.Current!.Owner.GetInParents<UIPuppetIcon>()!.selectedMark.Active);
        Hand.Tap(Key.Enter);
        Play.Until(() => UIFocus.Current == Find("okButton"), what: "the way back");
    }

    [Fact]
    public void Only_puppets_that_one_doesnt_own_wear_a_padlock_also_when_nothing_can_be_changed_any_more()
    {
        GoToPuppets();
        Press("okButton");
        var screen = SceneTree.FindAny<UISelectRole>()!;
        Assert.All(screen.Roles, role => Assert.Null(role._prepare));
        var faces = screen.roleScroll.Owner.GetAllInChildren<UIPuppetIcon>().Where(face => face.Owner.IsActive);
        // Faces and roles are paired by their position, so the list must lay out its faces in the
        // order of Roles. A padlock belongs where the player has no puppet for that role.
        Assert.All(faces.Zip(screen.Roles), pair => Assert.Equal(UIPlayerData.GetUIPlayerPuppetByRoleID(pair.Second._role.ID) is null, pair.First.lockImage.Active));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]    // the time was up
    public void Whom_one_has_chosen_dances_their_own_dance_and_stands_in_the_lobby(bool isReady)
    {
        int before = UIPlayerData.BaseData.ShowPuppet;
        GoToPuppets();
        // It must differ from the puppet shown before, or the check of ShowPuppet would hold
        // without anything having happened.
        var other = UIPlayerData.PuppetData.PuppetList.First(puppet => puppet.CanUse && puppet.ID != before);
        UIEvents.SelectPuppet?.Invoke(other.ID);
        if (isReady) Press("okButton");
        // Without the press the time for choosing has to run out first, hence 60 seconds instead
        // of the usual 30.
        AwaitFight(60);
        Assert.Equal(other.ID, UIPlayerData.BaseData.ShowPuppet);
        Assert.Equal(other.animID, HumanData.GetHumanController(UISinglePlayerData.Group, Me)!._humanActor._actionID);
    }

    [Fact]
    public void A_prop_from_the_pocket_is_paid_for_and_comes_along_into_the_match()
    {
        Lobby.Request<UseCdkResponse>(new UseCdkRequest { Cdk = "BEEHIVE" }, answer => UIPlayerData.ChangePlayerData(answer.ChangedData, false, false, false));
        Press("quickStartObject");
        Await(UINames.UIMatchConfirm, "_okButton");
        Press("_okButton");
        // Steps and wins are set before the choice of puppets opens, because the reminder is
        // expected to come with it.
        UINewbieGuideData.TutorialStep = "[10001,10002,10006,10007,10008,10009,10010]";
        UIPlayerData.BaseData.BattleTimesDic[(int)WarType.Rank] = new() { WinTimes = 7 };
        Play.Until(() => IsOpen(UINames.UISelectRole));
        Play.Until(() => IsOpen(UINames.UINewbieGuide), what: "the reminder that the pocket is empty");
        UIMessageBoxProp.Show(_ => { });
        Press("equipButton");
        // Equipping is done when the player's data names the prop, which takes an answer from the
        // lobby.
        Play.Until(() => UIPlayerData.BaseData.PropID == hive, what: "the prop");
        Assert.False(IsOpen(UINames.UIMessageBoxProp));
        Play.Until(() => !IsOpen(UINames.UINewbieGuide), what: "peace for a full pocket");
        TakePuppet();
        AwaitFight();
        Assert.Equal(hive, OwnProp);
        Assert.Equal(4, UIPlayerData.PropData.GetUIPlayerPropByIndex(hive).count);

        Play.Until(() => UIFightData.GameState == GameManager.GameState.Combat);
        // The death is called directly, so no robot has to strike; the notice and the countdown
        // must follow from it.
        HumanData.GetHumanController(UISinglePlayerData.Group, Me)!.OnCharacterDead();
        Assert.Equal(UITexts.Say("Fight_LostProp"), SceneTree.FindAny<UIFight>()!._notice.Text);
        Loop.Tick();
        Assert.Equal("Back in 5: your last life!", SceneTree.FindAny<UIFight>()!.returnText.Text);
    }

    [Fact]
    public void Who_lets_the_time_run_out_pays_for_the_prop_as_well()
    {
        PickWithHive();
        // Ends the time for choosing at once, so the match begins without okButton and the prop
        // must still be paid for.
        UIFightPrepareData.SelectRoleTime = 0;
        AwaitFight();
        Assert.Equal(hive, OwnProp);
        Assert.Equal(4, UIPlayerData.PropData.GetUIPlayerPropByIndex(hive).count);
    }

    [Fact]
    public void A_prop_that_the_lobby_refuses_stays_at_home()
    {
        PickWithHive();
        // Set after PickWithHive, so that the prop is bound as usual and the refusal meets its
        // use.
        Server.Knobs.RefuseNext(nameof(UsePropRequest), 511);
        Press("okButton");
        AwaitFight();
        // Both halves count: the prop is neither carried into the arena nor taken from the five at
        // home.
        Assert.NotEqual(hive, OwnProp);
        Assert.Equal(5, UIPlayerData.PropData.GetUIPlayerPropByIndex(hive).count);
    }

    /// <summary>
    /// What the puppet in the arena really carries, not what the player's data says. Needs a fight
    /// that has begun, since there is no controller before.
    /// </summary>
    static int OwnProp => HumanData.GetHumanController(UISinglePlayerData.Group, Me)!.PropSlot(1).propID;

    static void PickWithHive()
    {
        Lobby.Request<UseCdkResponse>(new UseCdkRequest { Cdk = "BEEHIVE" }, answer => Lobby.Apply(answer, Told.Not));
        Lobby.Request<BindPropResponse>(new BindPropRequest { PropId = hive }, answer => Lobby.Apply(answer, Told.Not));
        // Waits until the prop is bound, so the choice of puppets opens with a full pocket.
        Play.Until(() => UIPlayerData.BaseData.PropID == hive, what: "the prop");
        GoToPuppets();
    }

    /// <summary>
    /// Starts from the lobby and stops with okButton ready but unpressed, so the caller decides how
    /// the choice ends.
    /// </summary>
    static void GoToPuppets()
    {
        Press("quickStartObject");
        Await(UINames.UIMatchConfirm, "_okButton");
        Press("_okButton");
        Await(UINames.UISelectRole, "okButton");
    }
}
