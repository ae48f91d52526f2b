namespace Knockabout.Client.Stores;

/// <summary>Who leads at the party games this week.</summary>
public static partial class UIEntertainmentData
{
    /// <summary>Good for the hour in which it came.</summary>
    public static bool IsRankingFresh
    {
        get
        {
            var (seen, now) = (PlayerRankTime, UICommonData.GetCurrentDateTime);
            return Players.Count > 0 && seen.Date == now.Date && seen.Hour == now.Hour;
        }
    }

    /// <summary>The first tier of prizes whose score the player reaches; those that nobody has told of take everybody. -1 for none.</summary>
    public static int OwnTier
    {
        get
        {
            if (RankScores.Count == 0) return -1;
            int tier = RankScores.FindIndex(anchor => Score >= anchor.Score);
            return tier >= 0 ? tier : RankScores.Count < Awards.Count ? RankScores.Count : -1;
        }
    }

    public static void SetRanking(EntertainmentRankResponse answer) =>
        (Players, RankScores, PlayerRankTime) = ([.. answer.Players], [.. answer.Scores], UICommonData.GetCurrentDateTime);
}
