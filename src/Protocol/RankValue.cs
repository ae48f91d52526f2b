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

    /// <summary>What today or this week has brought, by which their lists are sorted first.</summary>
    /// <param name="period">A ranking's subtype: 1 is today, 2 this week.</param>
    public int? NewIn(int? period) => period switch
    {
        1 => Follower?.Day ?? Commend?.Day,
        2 => Follower?.Week ?? Commend?.Week,
        _ => null,
    };
}
