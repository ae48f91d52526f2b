/*
 * Copies numbers from the HotUpdateParam table into the static settings of the match. InitParam
 * walks a fixed list that pairs each row id with a setter, looks the row up and hands its num
 * over; lengths of time pass through Seconds on the way. Code that reads a setting before
 * InitParam has run gets the built-in value.
 */
using Knockabout.Engine;
using Knockabout.Game.Match;

namespace Knockabout.Game.Core;

/// <summary>Figures of the match that designers set without a new program.</summary>
public sealed class HotUpdateParamStaticData : BaseStaticData<HotUpdateParamStaticData, HotUpdateParam>
{
    public override string TableName => "HotUpdateParam";

    /// <summary>
    /// A row takes effect only if its id is listed here, so a new figure needs an entry as well as
    /// a row.
    /// </summary>
    static readonly (int ID, Action<float> Set)[] settings =
    [
        (10101, num => GameSettings.BADGE_Lv1_PARAMETER = num),
        (10102, num => GameSettings.BADGE_Lv2_PARAMETER = num),
        (10103, num => GameSettings.BADGE_Lv3_PARAMETER = num),
        (10104, num => GameSettings.BADGE_Lv4_PARAMETER = num),
        (10105, num => GameSettings.BADGE_Lv5_PARAMETER = num),
        (10201, num => GameSettings.PROP_FORCE_PARAMETER = num),
        (10202, num => GameSettings.PROP_EFFECTAREA_PARAMETER = num),
        (10203, num => GameSettings.PROP_DAMAGE_PARAMETER = num),
        (10204, num => GameSettings.PROP_STATUS_DURATION_PARAMETER = num),
        (10205, num => GameSettings.PROP_DURATION_PARAMETER = num),
        (10301, num => GameSettings.GAME_TIME_FOR_TEAMLIFE = Seconds(num)),
        (10302, num => GameSettings.TEAMLIFE_SCOREGOAL_PARAMETER = num),
        (10303, num => GameSettings.GAME_TIME_FOR_TEAM_BOUNTY = Seconds(num)),
        (10304, num => GameSettings.GAME_TIME_FOR_TEAM_BOMB = Seconds(num)),
        (10305, num => GameSettings.TEAMBOMB_SCORE_GOAL = num),
        (10306, num => GameSettings.GAME_TIME_FOR_TEAM_FOOTBALL_MATCH = Seconds(num)),
        (10307, num => GameSettings.GAME_TIME_FOR_POINT = Seconds(num)),
        (10308, num => GameSettings.POINT_SCOREGOAL_PARAMETER = num),
    ];

    /// <summary>Hands the figures to the match. Called at start-up; a missing one keeps its built-in value.</summary>
    public static void InitParam()
    {
        foreach (var (id, set) in settings)
        {
            // A missing row is logged and the loop goes on, so one gap doesn't hold up the figures
            // after it.
            if (Instance.ById(id) is { } row) set(row.num);
            else Log.Error($"HotUpdateParam InitParam Exception no row {id}");
        }
    }

    /// <summary>
    /// Drops the fraction and lifts negatives to 0 before the cast, as a negative float has no
    /// dependable value as uint: 90.7 gives 90, -5 gives 0.
    /// </summary>
    static uint Seconds(float num) => (uint)Math.Max(num, 0);
}

public sealed class HotUpdateParam : IRow
{
    public int ID { get; init; }
    public float num;
}
