/*
 * Offers the ways to play and sends each press on: to another screen, to the lobby as a request,
 * or straight into practice. Ranked matches and party games depend on how many fights the player
 * has had; IsOpen and WhenOpen ask the same unlock table, one for the masks and one for the words
 * about them. Practice, tutorial, solo and room first pass IsBusy, which lets nobody through
 * unless the game type is Lobby. OnShow sets the masks before it calls ShowParties, which reads
 * one of them.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>What shall we play? What isn't open yet says what opens it.</summary>
public sealed class UIFightChoose : UIView
{
    public SceneObject _matchMask = null!;
    public SceneObject _entertainmentMask = null!;
    public UIText matchesPlayedText = null!;
    public SceneObject _entertainmentShow = null!;
    public UIText _entertainmentInfoText = null!;
    public UIImage _entertainmentIcon = null!;

    static UIViewManager Views => UIViewManager.Instance;

    static int Played => UIPlayerData.BaseData.GetAllBattleTimes();

    public override void OnShow()
    {
        _matchMask.Active = !IsOpen(LimitedFunctions.BattlePvp);
        _entertainmentMask.Active = !IsOpen(LimitedFunctions.FunnyMode);
        matchesPlayedText.Text = WhenOpen(LimitedFunctions.FunnyMode, "Choose_LockedParty");
        ShowParties();
        // Asks only when party games are open and the store still has no list, so coming back here
        // doesn't ask again once it is filled. UIMessageReceiver hears the answer and puts it into
        // UIEntertainmentData.
        if (!_entertainmentMask.Active && UIEntertainmentData.SubView.Count == 0) FlowScreens.Ask(new EntertainmentViewRequest());
    }

    protected override void OnEnable() => UIEvents.OnEntertainmentChanged += ShowParties;

    protected override void OnDisable() => UIEvents.OnEntertainmentChanged -= ShowParties;

    /// <summary>With a team, since friends can join it.</summary>
    public void OnClickMatchButton()
    {
        if (Views.ButtonYield() || FlowScreens.Phase == FlowPhase.OwnMachine) return;
        if (!IsOpen(LimitedFunctions.BattlePvp)) UIMessageBoxToast.Show(WhenOpen(LimitedFunctions.BattlePvp));
        else if (FlowScreens.Phase > FlowPhase.Team) FlowScreens.Switch(UINames.UIFightChoose, UINames.UIMatchTeam);
        else
        {
            // The reset comes first, so that the type and the leadership set next outlast it.
            UIFightPrepareData.ResetData();
            (UIFightPrepareData.FightType, UIFightPrepareData.IsTeamLeader) = (WarType.Rank, true);
            FlowScreens.Ask(new CreateTeamRequest { Type = WarType.Rank });
        }
    }

    /// <summary>A dummy, any prop, and no end.</summary>
    public void OnClickExercise()
    {
        if (Views.ButtonYield() || IsBusy()) return;
        // From here on IsBusy answers true, and the modes that ask it stay shut until the type is
        // Lobby again.
        UICommonData.GameType = EGameType.LocalPractice;
        UISinglePlayerData.InitVerifyPlayersForLocalPractice(UIPlayerData.BaseData.UID);
        FlowFight.EnterPractice();
    }

    public void OnClickTutorialButton()
    {
        if (!Views.ButtonYield() && !IsBusy()) FlowScreens.Switch(UINames.UIFightChoose, UINames.UITutorialChoose);
    }

    /// <summary>Eleven robots and no search.</summary>
    void OnClickSolo()
    {
        if (!Views.ButtonYield() && !IsBusy()) PartyFlow.Choose();
    }

    /// <summary>Friends against friends.</summary>
    void OnClickRoom()
    {
        if (Views.ButtonYield() || IsBusy()) return;
        UIFightPrepareData.ResetData();
        FlowScreens.Ask(new CreateRoomRequest { Type = WarType.Free });
    }

    void OnClickEntertainment()
    {
        if (!IsOpen(LimitedFunctions.FunnyMode)) UIMessageBoxToast.Show(WhenOpen(LimitedFunctions.FunnyMode));
        else
        {
            // Set before the switch, so that the next screen finds its way back already in place.
            UIEntertainment.WayBack = UINames.UIFightChoose;
            FlowScreens.Switch(UINames.UIFightChoose, UINames.UIEntertainment);
        }
    }

    void OnClickReturn() => FlowScreens.Switch(UINames.UIFightChoose, UINames.UIMain);

    void ShowParties()
    {
        UIEntertainmentData.GetEntertainmentOpenInfo(out var text, out var icon);
        // Needs the mask as OnShow has left it: news about parties stays hidden while the mode is
        // locked, and also when there is no text.
        _entertainmentShow.Active = text != "" && !_entertainmentMask.Active;
        _entertainmentInfoText.Text = text;
        // Without an icon the picture keeps the sprite it had.
        if (icon != "") _entertainmentIcon.Sprite = icon;
    }

    /// <summary>
    /// Tells the player what is still going on as well as answering, so callers check ButtonYield
    /// first and a swallowed press shows nothing.
    /// </summary>
    static bool IsBusy()
    {
        if (UICommonData.GameType == EGameType.Lobby) return false;
        UIUtilities.ShowGameState(UICommonData.GameType);
        return true;
    }

    internal static bool IsOpen(LimitedFunctions function) => RookieLevelSeqMapStaticData.CheckUnlockedColumnWithLevel(Played, function, out _);

    /// <summary>After how many matches, and how many there have been: not every fight is one that counts.</summary>
    internal static string WhenOpen(LimitedFunctions function, string key = "MatchNumLimit_01")
    {
        // Only the number is wanted here, not whether it is open: with 5 needed and 3 played, the
        // text gets 5 and then 3.
        RookieLevelSeqMapStaticData.CheckUnlockedColumnWithLevel(Played, function, out int opens);
        return UIUtilities.Say(key, opens, Played);
    }
}
