/*
 * Holds the numbers of a player's line and two comparisons that put the better line first. Both
 * give 0 for lines that tie throughout, and List.Sort leaves the order of such lines open.
 */
namespace Knockabout.Match.Actor;

public sealed partial class HumanActor
{
    /// <summary>One player's line on the score board.</summary>
    public sealed class MatchScore(string inputPlayerUID)
    {
        public string playerUID = inputPlayerUID;
        public string userName = "";
        public uint teamID = uint.MaxValue;
        public int killScore = -1;
        public float latestKillScoreTime;
        public int coopKillScore = -1;
        public int deathScore = -1;
        public int score = -1;
        public short bountyValue = short.MinValue;
        public short bountyEarned = short.MinValue;
        public short bountyLost = short.MinValue;
        public float sizeRatio = 1;
        public int deathRank = 1;
        public int characterID = -1;

        public override string ToString() => $"{killScore,10}{coopKillScore,10}{deathScore,10}{score,10}";
    }

    /// <summary>
    /// Compares b with a, so that the highest score comes first.
    /// </summary>
    public static int SortMatchScore(MatchScore a, MatchScore b) => b.score.CompareTo(a.score);

    /// <summary>More kills first, then fewer deaths, then who got there earlier.</summary>
    public static int SortMatchScoreForPointMatch(MatchScore a, MatchScore b)
    {
        if (a.killScore != b.killScore) return b.killScore.CompareTo(a.killScore);
        // Three kills and one death at second 90 go before three kills and two deaths at second
        // 50: time counts only when deaths are equal too.
        if (a.deathScore != b.deathScore) return a.deathScore.CompareTo(b.deathScore);
        return a.latestKillScoreTime.CompareTo(b.latestKillScoreTime);
    }
}
