/*
 * Fetches the game figures of the profile on show and writes them into the texts. Open blanks the
 * page and calls Ask, whose answer goes to Show, and from there to ShowMatches for ranked matches
 * and ShowPartyGames for the others. Ask on its own leaves the present figures in place until new
 * ones arrive.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>What somebody owns and has achieved, in figures.</summary>
public sealed class UIPlayerGameDetail : UISubView
{
    public UIHeadIcon headIcon = null!;
    public UIImage currentRankIcon = null!;
    public UIText currentRankText = null!;
    public UIImage maxRankIcon = null!;
    public UIText maxRankText = null!;
    public UIText roleText = null!;
    public UIText skinText = null!;

    // Ranked matches
    public UIText matchWinRateText = null!;
    public UIText matchGameTimesText = null!;
    public UIText matchWinMVPText = null!;
    public UIText matchLoseMVPText = null!;
    public UIText matchAvgKillText = null!;
    public UIText matchAllKillText = null!;
    public UIText matchAvgDeadText = null!;
    public UIText matchAllDeadText = null!;
    public UIText matchAvgAssistsText = null!;
    public UIText matchAllAssistsText = null!;

    // Party games
    public UIText entertainmentWinRateText = null!;
    public UIText entertainmentGameTimesText = null!;
    public UIText entertainmentMVPText = null!;
    public UIText entertainmentMaxPointOfSeason = null!;

    /// <summary>All figures are 0 until the lobby has told them.</summary>
    public void Open()
    {
        // Clears the figures of a player viewed before, which would otherwise stand under the new
        // profile until the answer comes.
        Show(new());
        Ask();
    }

    public void Ask()
    {
        // Kept for the answer, since another profile may be on top by then.
        var account = UIPlayerInfoData.GetCurrentUID;
        Lobby.Ask<GetUserGameInfoResponse>(this, new GetUserGameInfoRequest { Account = account }, answer =>
        {
            // An answer without figures, or for a profile no longer on top, is dropped and the
            // page stays as it is.
            if (answer.GameInfo is { } info && account == UIPlayerInfoData.GetCurrentUID) Show(info);
        });
    }

    void Show(UserGameInfo info)
    {
        headIcon.SetHeadIcon(info.HeadImage, info.HeadBorder);
        PersonLook.ShowRank(info.RankLevel, currentRankIcon, currentRankText);
        PersonLook.ShowRank(info.RankMaxLevel, maxRankIcon, maxRankText);
        // Owned out of all in the table: 12 owned of 40 read "12/40".
        roleText.Text = $"{info.PuppetCount}/{RoleStaticData.Instance.Data.Count}";
        skinText.Text = $"{info.PuppetSkinCount}/{RoleSkinStaticData.GetTotalSkinCount}";
        // A missing overview is shown as an empty one, with zeros in each field.
        ShowMatches(info.MatchOverview ?? new());
        ShowPartyGames(info.EntertainmentOverview ?? new());
    }

    void ShowMatches(BattleOverview sum)
    {
        (matchWinRateText.Text, matchGameTimesText.Text) = (Rate(sum), $"{sum.SumTimes}");
        (matchWinMVPText.Text, matchLoseMVPText.Text) = ($"{sum.WinMvpTimes}", $"{sum.LoseMvpTimes}");
        (matchAllKillText.Text, matchAvgKillText.Text) = ($"{sum.SumKillTimes}", Mean(sum.SumKillTimes, sum));
        (matchAllDeadText.Text, matchAvgDeadText.Text) = ($"{sum.SumDeadTimes}", Mean(sum.SumDeadTimes, sum));
        (matchAllAssistsText.Text, matchAvgAssistsText.Text) = ($"{sum.SumAssistTimes}", Mean(sum.SumAssistTimes, sum));
    }

    /// <summary>
    /// The MVP figure adds up both kinds: 3 in won and 2 in lost matches read "5". The high score
    /// has at most one decimal, always with a point: 12.5 stays "12.5" and 12 has none.
    /// </summary>
    void ShowPartyGames(BattleOverview sum)
    {
        (entertainmentWinRateText.Text, entertainmentGameTimesText.Text) = (Rate(sum), $"{sum.SumTimes}");
        (entertainmentMVPText.Text, entertainmentMaxPointOfSeason.Text) = ($"{sum.WinMvpTimes + sum.LoseMvpTimes}", FormattableString.Invariant($"{sum.HightScore:0.#}"));
    }

    /// <summary>
    /// 7 wins in 9 matches give 77.8, shown as "78%". With no matches the divisor is 1, so the
    /// result is "0%" and not a division by zero. The float factor comes first, or whole-number
    /// division would drop the fraction.
    /// </summary>
    static string Rate(BattleOverview sum) => $"{100f * sum.WinTimes / Math.Max(1, sum.SumTimes):N0}%";

    /// <summary>
    /// The average per match with one decimal: 25 in 10 matches give 2.5. Without matches it
    /// divides by 1, as Rate does.
    /// </summary>
    static string Mean(int count, BattleOverview sum) => $"{(float)count / Math.Max(1, sum.SumTimes):N1}";
}
