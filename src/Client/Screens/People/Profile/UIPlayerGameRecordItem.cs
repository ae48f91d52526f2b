/*
 * Fills one row of the match list from a battle record. Open sets all parts, with Result, Mode,
 * Names and Time supplying the texts. Mode and Names belong together: the figures are joined in
 * the same order as the labels, so a change to one needs the same change in the other.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A match that somebody has played: as whom, how it ended, and when it was.</summary>
public sealed class UIPlayerGameRecordItem : Component
{
    /// <summary>
    /// Unknown is the text key for a result, mode or time that can't be told; the others are
    /// colours for the rich text tag in Coloured.
    /// </summary>
    const string Unknown = "Error_Code_1", Gold = "FFD042FF", Grey = "AFAFAFFF", White = "FFFFFF";

    public UIImage headIcon = null!;
    public UIText resultText = null!;
    public UIText modeText = null!;
    public UIText dataText = null!;
    public UIText namesText = null!;
    public UIText timeText = null!;
    public UIImage isWinMvp = null!;
    public UIImage isLoseMvp = null!;

    public void Open(BattleResultInfo battle)
    {
        var role = RoleStaticData.GetRoleByID(battle.PupetId);
        // A role missing from the table is only logged: the icon is switched off and the rest of
        // the row is still filled.
        if (role is null) Log.Info($"No puppet {battle.PupetId}, as in {battle}");
        (headIcon.Enabled, headIcon.Sprite) = (role is not null, role?.roleIcon ?? "");
        (resultText.Text, timeText.Text) = (Result(battle), Time(battle.StartTime));
        (modeText.Text, dataText.Text) = Mode(battle);
        namesText.Text = string.Join(" / ", Names(battle.WarType).Select(UITexts.Say));
        // Both badges are set on each call, so a row filled again loses its old one. An MVP of a
        // draw gets neither.
        isWinMvp.Owner.Active = battle is { IsMvp: true, Result: BattleResult.Win };
        isLoseMvp.Owner.Active = battle is { IsMvp: true, Result: BattleResult.Lose };
    }

    /// <summary>Where everybody fights for themselves it is the place that counts.</summary>
    static string Result(BattleResultInfo battle)
    {
        // Rank counts from 0: ranks 0 to 2 are gold and read as 1 to 3, and rank 3 is grey and
        // reads as 4.
        if (battle.WarType.IsEachAlone()) return Coloured(battle.Rank < 3 ? Gold : Grey, UIUtilities.Say("Lab_SmashRank", battle.Rank + 1));
        return battle.Result switch
        {
            BattleResult.Win => Coloured(Gold, UITexts.Say("UI_Win")),
            BattleResult.Lose => Coloured(Grey, UITexts.Say("UI_Lose")),
            BattleResult.Draw => Coloured(White, UITexts.Say("UI_Draw")),
            _ => UITexts.Say(Unknown),
        };
    }

    static string Coloured(string colour, string text) => $"<color=#{colour}>{text}</color>";

    static (string Mode, string Figures) Mode(BattleResultInfo battle)
    {
        // With 5 kills, 2 deaths and 3 assists the short form is "5/2" and the long one "5/2/3".
        var (falls, all) = ($"{battle.KillCount}/{battle.DeadCount}", $"{battle.KillCount}/{battle.DeadCount}/{battle.AssistsCount}");
        // Free and ranked matches have fixed titles; other types are looked up in the
        // entertainment table. There the number of labels picks the form: two take the short one,
        // three the long one. A type without an entry gets the unknown text and no figures.
        var (mode, figures) = battle.WarType switch
        {
            WarType.Free => ("Room_Title", all),
            WarType.Rank or WarType.RankNoviciate => ("Info_Game_007", all),
            _ when EntertainmentStaticData.GetEntertainmentByType((int)battle.WarType) is { } game => (game.name, Names(battle.WarType).Length == 2 ? falls : all),
            _ => (Unknown, ""),
        };
        return (UITexts.Say(mode), figures);
    }

    /// <summary>What the figures count.</summary>
    static string[] Names(WarType type) => type switch
    {
        WarType.Football => ["Score_Goals", "Score_OwnGoals"],
        WarType.Bomb => ["Score_Knocked", "Score_LivesLost", "Score_Helped"],
        _ when type.IsEachAlone() => ["Score_Knocked", "Score_Fell"],
        _ => ["Score_Knocked", "Score_Fell", "Score_Helped"],
    };

    /// <summary>
    /// A start time that can't be parsed gives the unknown text; otherwise it is worded with the
    /// present time at hand.
    /// </summary>
    static string Time(string start) => Expiry.Parse(start) is { } time ? Util.CustomConverTime(time, UICommonData.GetCurrentDateTime) : UITexts.Say(Unknown);
}
