/*
 * Shows the ranking of a finished party and leads on from it. OnShow fills the rows, dresses the
 * stage and sets a timer for the poster. Continue stores the next map after a win, then returns to
 * the chooser or swaps the ranking for the offer of a new puppet. Both answers to that offer lead
 * to the chooser, but only AlreadyWatchAD sets ShowRewardAD first.
 */
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>Who stood longest. A winner goes on to the next map, and may take a new puppet along.</summary>
public sealed class UIBalance : UIView
{
    const float SecondsToTake = 0.5f, SecondsToLeave = 1.5f, SecondsOfTriumph = 4;

    public SceneObject Balance = null!;
    public SceneObject Unlocked = null!;
    public SceneObject Button1 = null!;
    public SceneObject Button2 = null!;
    public BalanceItem[] BalanceItems = [];

    static List<Match.Actor.HumanActor.MatchScore> Ranking => UISinglePlayerData.ScoreList;

    /// <summary>
    /// The ranking is ordered from first place, and an empty one counts as no win.
    /// </summary>
    static bool HasWon => Ranking is [{ playerUID: UISinglePlayerData.PartyPlayerUID }, ..];

    static BattleBalance? Stage => SceneTree.FindAny<BattleBalance>();

    public override void OnShow()
    {
        (Balance.Active, Unlocked.Active) = (true, false);
        foreach (var row in BalanceItems.Skip(Ranking.Count)) row.Owner.Active = false;
        for (int place = 0; place < Math.Min(BalanceItems.Length, Ranking.Count); place++) Show(BalanceItems[place], place);
        Stage?.Show(Ranking.Select(score => UIFightData.GetRoleBattleSkinView(score.playerUID)));
        CallAfter(SecondsOfTriumph, HangPoster);
    }

    /// <summary>Whoever has gone on by then finds it where the next party is chosen.</summary>
    void HangPoster()
    {
        if (Balance.Active) PartyFlow.ShowPoster();
    }

    static void Show(BalanceItem row, int place)
    {
        var score = Ranking[place];
        bool isMe = score.playerUID == UISinglePlayerData.PartyPlayerUID;
        // CountRobot also stores the robot's new level, so a second call for the same match would
        // add the gain twice.
        int before = isMe ? UISinglePlayerData.LevelBefore : PartyProgress.CountRobot(score.userName, UISinglePlayerData.ScoreArray[place]);
        row.Show(place, score.userName, UISinglePlayerData.PlayerFlagDic.GetValueOrDefault(score.playerUID, ""), before, isMe);
    }

    void Continue()
    {
        // After the last map in the list comes the first again; a loss leaves the stored map
        // alone.
        if (HasWon) PartyProgress.MapName = PartyProgress.After(UISinglePlayerData.mapID);
        if (!HasWon || !PartyProgress.HasMore)
        {
            PartyFlow.Choose();
            return;
        }
        (Balance.Active, Unlocked.Active, Button1.Active, Button2.Active) = (false, true, false, false);
        CallAfter(SecondsToTake, () => Button1.Active = true);
        CallAfter(SecondsToLeave, () => Button2.Active = true);
        Stage?.ShowNewPlayer();
    }

    void AlreadyWatchAD()
    {
        PartyFlow.ShowRewardAD = true;
        PartyFlow.Choose();
    }

    void NoThanks() => PartyFlow.Choose();
}
