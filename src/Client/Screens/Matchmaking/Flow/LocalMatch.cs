using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>
/// Plays the lobby's part on the way into a match against robots: the same steps and screens, but nobody else decides.
/// </summary>
static class LocalMatch
{
    /// <summary>Until robots are found: time to change one's mind.</summary>
    public const int SearchSeconds = 3;

    /// <summary>As it came: on the way into the match it changes.</summary>
    static LocalBattleNotify? lastOrder;

    public static bool IsOn => UICommonData.GameType == EGameType.LocalGame;

    /// <summary>The lobby's order.</summary>
    public static LocalBattleNotify Order => UISinglePlayerData.BattleNotify!;

    static UIViewManager Views => UIViewManager.Instance;

    static string Me => UIPlayerData.BaseData.UID;

    public static bool IsKnown(LocalBattleNotify order) => order.Equals(lastOrder);

    /// <summary>Whoever has already looked for people doesn't look for robots as well.</summary>
    public static void Begin(LocalBattleNotify order)
    {
        bool hasSearched = FlowScreens.Phase == FlowPhase.Search;
        lastOrder = order.Clone();
        UICommonData.GameType = EGameType.LocalGame;
        UISinglePlayerData.InitVerifyPlayers(order, UIPlayerData.BaseData.GetAllBattleTimes());
        if (UISinglePlayerData.verifyPlayers.Count == 0) // in an arena that only the lobby has: the player would stand in another one, alone
        {
            CallOff();
            return;
        }
        UIFightPrepareData.SetViewFightType(UIFightPrepareData.FightType);
        UISinglePlayerData.gameType = (int)UIFightPrepareData.ViewFightType;
        UIFightData.Players = [.. order.Players];
        (UIFightPrepareData.MatchGuessWaitTime, UIFightPrepareData.MatchWaitTime) = (SearchSeconds, 0);
        if (FlowScreens.HasRoom) // there everything is settled
        {
            UIMessageReceiver.TakeConfirmation(order.ConfirmInfo);
            ChoosePuppets();
            return;
        }
        if (hasSearched)
        {
            if (!UIMessageReceiver.IsAsked) FindRivals();
            return;
        }
        Views.OpenUI(UINames.UIMatchCountdown);
        UISounds.Play(SoundEvents.UISoundTypeEx.Play_UI_MatchCountdown);
        UIMessageReceiver.KeepAsking();
    }

    /// <param name="why">The text or its key that the player reads there.</param>
    public static void Cancel(string why = "")
    {
        Decline(Order);
        FlowScreens.GoBack(why);
    }

    /// <summary>It can't begin, which is no fault of the player's: the lobby mustn't take it for a fight that they have left.</summary>
    public static void CallOff()
    {
        Lobby.Send(new ReadyForBattleRequest { Ok = false });
        Cancel("Match_017");
    }

    /// <summary>Or friends would think that the player is in a match.</summary>
    public static void Decline(LocalBattleNotify order) => Lobby.Send(new ReadyForRoomRequest { GameId = order.ConfirmInfo.GameId, Ok = false });

    /// <summary>A step that the screens ask for in every tick: if it fails, it would fail for ever, and none of them has a way back.</summary>
    public static void GoOn(Action step)
    {
        if (!Loop.Guard(step)) CallOff();
    }

    public static void FindRivals()
    {
        UIMessageReceiver.TakeConfirmation(Order.ConfirmInfo);
        Views.DestroyUI(UINames.UIMatchCountdown);
        Views.OpenUI(UINames.UIMatchConfirm);
    }

    public static void ChoosePuppets()
    {
        (UIFightPrepareData.SceneID, UIFightPrepareData.GroupID) = (Order.SceneId, 0);
        (UIFightPrepareData.SelectRoleTime, UIFightPrepareData.SelectRoleStartTime) = (Order.WaitEnterBattleSeconds, (float)Clock.RealTime);
        UIFightPrepareData.TeamInfo = Order.Players.Where(player => player.Camp == UIFightPrepareData.TeamType)
            .ToDictionary(player => player.Account, player => new BattlePuppetView { Account = player.Account, PuppetId = player.PuppetId, RoleName = player.RoleName });
        UIFightPrepareData.VoiceMembers = [];
        UIMessageReceiver.DeclineOpenInvitation();
        Views.ClearUI();
        UIEvents.OnSelectRoleCamera.RaiseAll();
        Views.OpenUI(UINames.UISelectRole);
    }

    /// <summary>The player's puppet goes in as it is dressed now, with its own dance.</summary>
    public static void Start(int role, int prop)
    {
        UICommonData.CharacterID = role;
        var puppet = UIPlayerData.GetUIPlayerPuppetByRoleID(role);
        UISinglePlayerData.ResetSelf(Me, puppet?.animID ?? 0, prop);
        if (Order.Players.FirstOrDefault(player => player.Account == Me) is { } me && puppet is not null)
        {
            me.SkinView = Clothes.PuppetSkinViewToFullSkinDic(puppet.skins);
            me.BadgeLevels = BadgeManager.LevelsOf(puppet);
        }
        UIFightData.Players = [.. Order.Players];
        Lobby.Send(new ReadyForBattleRequest { Ok = true }); // whoever leaves from now on leaves a fight
        PlayerPrefsManager.IsInOwnMatch = true;
        FlowFight.EnterLocal();
    }
}
