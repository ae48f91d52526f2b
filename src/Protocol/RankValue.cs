namespace Knockabout.Protocol;

public sealed partial class RankValue
{
    /// <summary>By which a ranking is sorted: lobby and client cut and order their lists alike.</summary>
    public int Weight => RankValueCase switch
    {
        RankValueOneofCase.Grading => Grading.Level * 1000 + Grading.Star,
        RankValueOneofCase.Follower => Follower.Total,
        RankValueOneofCase.Commend => Commend.Total,
        RankValueOneofCase.Entertainment => Entertainment.Score,
        _ => 0,
    };
}
