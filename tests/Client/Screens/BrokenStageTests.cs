/*
 * Breaks one thing behind the client's screens in a test, then walks the player on and checks that
 * the next screen still comes. Most tests do it by hooking a throwing handler onto a static event;
 * others spoil a field, a player's name or the list of rivals. The static events outlive a test,
 * so what is hooked or replaced there is put back in a finally block, with a delegate equal to the
 * one that went in. The steps between the screens, such as Press, TakePuppet and AwaitLobby, come
 * from FlowGame.
 */
using System.Collections;
using System.Drawing;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>A pack's puppet that can't be drawn, a row that has gone: something fails behind the screens, and the player still gets from one to the next.</summary>
public sealed class BrokenStageTests : FlowGame
{
    /// <summary>
    /// xUnit builds a new instance for each test case, so this is set before any test body runs and
    /// throws on purpose.
    /// </summary>
    public BrokenStageTests() => Loop.IsStrict = false;

    /// <summary>Nothing in the lobby could be pressed any more, at every start.</summary>
    [Fact]
    public void A_puppet_that_can_not_be_shown_locks_no_lobby()
    {
        var stage = UIEvents.OnChangePuppetAsync;
        // The delegate returns a routine, so it is replaced and not added to: with several
        // handlers only the last one's result would reach the caller. The real one is kept in
        // stage for the finally block.
        UIEvents.OnChangePuppetAsync = (_, _, _) => Fail();
        try
        {
            UIViewManager.Instance.ClearUI();
            UIViewManager.Instance.OpenUI(UINames.UIMain);
            Loop.Run(1);
            AwaitLobby();
        }
        finally
        {
            UIEvents.OnChangePuppetAsync = stage;
        }

        // There is no yield in here, so this is no iterator: it throws at the call itself, before
        // the caller holds any routine that it could step through.
        static IEnumerator Fail() => throw new InvalidDataException("There is no such puppet");
    }

    /// <summary>The way to the puppets had no screen, the curtain didn't open, and the match had no end.</summary>
    [Fact]
    public void A_match_is_played_and_counted_though_stage_and_screens_fail()
    {
        // The handlers differ only in their signatures, as each event needs its own. They are held
        // in locals so that Listen takes off the very delegates that it has put on.
        Action stage = Fail;
        Action<uint, string, uint, SceneObject> names = (_, _, _, _) => Fail();
        Action<GameManager.GameState, GameManager.GameType> scores = (_, _) => Fail();
        Action<BaseStatus, string> button = (_, _) => Fail();
        Action<bool> buttons = _ => Fail();
        Action<float> clock = _ => Fail();
        Listen(isOn: true);
        try
        {
            Press("quickStartObject");
            TakePuppet();
            EndFight();
            LeaveResults();
            AwaitLobby();
        }
        finally
        {
            Listen(isOn: false);
        }

        static void Fail() => throw new InvalidDataException("There is no such picture");

        // One list serves for hooking and unhooking, so an event added here can't be forgotten in
        // the finally block.
        void Listen(bool isOn)
        {
            HubExtensions.Hook(ref UIEvents.OnSetLobbyCamera, stage, isOn);
            HubExtensions.Hook(ref UIEvents.OnSelectRoleCamera, stage, isOn);
            HubExtensions.Hook(ref ActorEvents.OnActorReportTransform, names, isOn);
            HubExtensions.Hook(ref FightEvents.OnChangeFightState, scores, isOn);
            HubExtensions.Hook(ref FightEvents.ChangeFightButton, button, isOn);
            HubExtensions.Hook(ref FightEvents.OnActiveAction, buttons, isOn);
            HubExtensions.Hook(ref FightEvents.OnStartCombat, clock, isOn);
        }
    }

    /// <summary>The bar stood at 90 per cent, at every start.</summary>
    [Fact]
    public void Whoever_logs_in_comes_into_the_lobby_though_a_part_of_what_they_have_can_not_be_taken_over()
    {
        Action news = () => throw new InvalidDataException("There is no such row");
        HubExtensions.Hook(ref UIEvents.OnBattleTimesDicChanged, news, isOn: true);
        try
        {
            SceneMgr.Instance.ReturnToAccount();
            // The lobby is still open when the way out begins. Without this wait AwaitLobby could
            // be content with the old one, and the new login would go untested.
            Play.Until(() => !IsOpen(UINames.UIMain));
            AwaitLobby();
        }
        finally
        {
            HubExtensions.Hook(ref UIEvents.OnBattleTimesDicChanged, news, isOn: false);
        }
    }

    /// <summary>Shop and wardrobe had no way back.</summary>
    [Theory]
    [InlineData(UINames.UIShop)]
    [InlineData(UINames.UIRoleMain)]
    public void A_screen_has_its_way_back_though_the_stage_behind_it_fails(string screen)
    {
        Action<RectangleF, float> camera = (_, _) => throw new InvalidDataException("There is no such place");
        HubExtensions.Hook(ref UIEvents.OnChange2DCameraPos, camera, isOn: true);
        // Fail is turned into a new delegate here and again in the finally block. Delegates of the
        // same static method compare equal, so the second one still finds the first.
        HubExtensions.Hook(ref UIEvents.OnChange2DBgAndPuppetPos, Fail, isOn: true);
        try
        {
            UIViewManager.Instance.OpenUI(screen);
            Loop.Run(1);
            Press("backBtn");
            Assert.False(IsOpen(screen));
        }
        finally
        {
            HubExtensions.Hook(ref UIEvents.OnChange2DCameraPos, camera, isOn: false);
            HubExtensions.Hook(ref UIEvents.OnChange2DBgAndPuppetPos, Fail, isOn: false);
        }

        static void Fail(string background, bool showsPuppet, RectangleF part, float distance, bool isForChest) => throw new InvalidDataException("There is no such background");
    }

    /// <summary>After the match nothing led on to its results and the lobby.</summary>
    [Fact]
    public void A_rank_that_can_not_be_shown_leads_on()
    {
        var page = (UIRankChange)UIViewManager.Instance.OpenUI(UINames.UIRankChange)!;
        // With both pictures gone, Show meets a null where it wants to draw. What counts is that
        // the background takes a press three seconds later, since that press leads on.
        page._icon = page._kingStar = null!;
        page.Show();
        Loop.Run(3);
        Assert.True(page._background.Interactable);
    }

    /// <summary>Nothing led out of it, and nobody saw what was inside.</summary>
    [Fact]
    public void A_chest_leads_to_all_its_gifts_though_the_stage_fails()
    {
        Action<int> light = _ => throw new InvalidDataException("There is no such colour");
        HubExtensions.Hook(ref UIEvents.OnChangeChestFxColor, light, isOn: true);
        try
        {
            var detail = (UIShopChestDetail)UIViewManager.Instance.OpenUI(UINames.UIShopChestDetail)!;
            // A single gift is enough: one click on the open view must then bring up the result
            // view, although the change of the light has thrown on the way.
            detail.Open(ItemStaticData.SuperChestID, [new("item", ItemStaticData.GameCoinID, 1)]);
            detail.animationView.PlayOpenAnimation();
            Loop.Run(1);
            detail.animationView.openView.Owner.GetInChildren<UIButton>()!.Click();
            Loop.Run(0.2);
            Assert.True(detail.animationView.resultView.Owner.IsActive);
        }
        finally
        {
            HubExtensions.Hook(ref UIEvents.OnChangeChestFxColor, light, isOn: false);
        }
    }

    /// <summary>Escape does nothing any more by then, and no result came.</summary>
    [Fact]
    public void Whoever_has_played_a_match_that_can_not_be_summed_up_gets_out_of_it()
    {
        Press("quickStartObject");
        TakePuppet();
        AwaitFight();
        // This has to come between the start of the fight and its end: the fight needs whole
        // players to begin, and the missing name should only hurt when the results are put
        // together.
        HumanData.GetPlayers(UISinglePlayerData.Group)[^1]._userName = null!;
        EndFight();
        Await(UINames.UIMessageBox, "leftButton");
        Press("leftButton");
        AwaitLobby();
    }

    /// <summary>The question who comes along was asked anew in every tick, and none of these screens has a way back.</summary>
    [Fact]
    public void Whoever_can_not_come_to_the_choice_of_puppets_is_back_in_the_lobby()
    {
        Press("quickStartObject");
        Play.Until(() => IsOpen(UINames.UIMatchConfirm), what: "the rivals");
        var players = UISinglePlayerData.BattleNotify!.Players;
        // The inner Single still finds one entry, as it runs before Add. Afterwards the same
        // account stands there twice, and a Single over it would throw.
        players.Add(players.Single(player => player.Account == Me)); // twice
        // Nothing is pressed here: the screen has to go by itself within ten seconds.
        Play.Until(() => !IsOpen(UINames.UIMatchConfirm), seconds: 10);
        AwaitLobby();
    }

    /// <summary>They stood on an empty stage, and Escape did nothing.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Whoever_has_chosen_a_match_that_can_not_begin_is_back_where_they_chose_it(bool isParty)
    {
        Action<uint, string, SceneObject> hand = (_, _, _) => throw new InvalidDataException("There is no such hand");
        HubExtensions.Hook(ref ActorEvents.OnLocalPlayerBindPlayer, hand, isOn: true);
        try
        {
            if (isParty)
            {
                UIViewManager.Instance.OpenUI(UINames.UIFightChoose);
                Loop.Tick();
                Press("soloButton");
                Await(UINames.UIMainChoose, "playButton");
                Press("playButton");
                // Whoever came through the choice of fights must land there again and not on the
                // main screen. The return below still passes through the finally block.
                Await(UINames.UIFightChoose, "soloButton", seconds: 15);
                return;
            }
            Press("quickStartObject");
            TakePuppet();
            Await(UINames.UIMain, "quickStartObject", seconds: 15);
            // A second client asks the lobby, so the empty list is what the server has noted and
            // not what this client believes.
            using var friend = LogIn();
            Assert.Empty(friend.Ask<GetBattleRecordResponse>(new GetBattleRecordRequest { Account = Me }).Records); // whoever leaves a fight has lost it
        }
        finally
        {
            HubExtensions.Hook(ref ActorEvents.OnLocalPlayerBindPlayer, hand, isOn: false);
        }
    }

    /// <summary>It lay over all others, and no press reached them.</summary>
    [Fact]
    public void A_screen_goes_though_its_end_fails()
    {
        var view = UIViewManager.Instance.OpenUI(UINames.UISelectRole)!;
        // The exception does reach the caller of Close, and the view must be gone all the same
        // once the loop has run on.
        Assert.Throws<InvalidDataException>(() => view.Close(() => throw new InvalidDataException("It has lost its list")));
        Loop.Run(0.1);
        Assert.False(view.Exists());
    }
}
