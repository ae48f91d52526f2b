/*
 * Copies numbers from the run-time parameter table into the static fields of GameSettings.
 * InitParam walks a list that pairs a row id with a setter, so a figure can be changed by the
 * table only if it has a pair there. Each row stands alone: a missing one is logged, and the rest
 * are still applied.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine;

namespace Knockabout.Match.Setup;

public static partial class GameSettings
{
    static readonly (int ID, Action<float> Set)[] settings =
    [
        (10101, num => BADGE_Lv1_PARAMETER = num),
        (10102, num => BADGE_Lv2_PARAMETER = num),
        (10103, num => BADGE_Lv3_PARAMETER = num),
        (10104, num => BADGE_Lv4_PARAMETER = num),
        (10105, num => BADGE_Lv5_PARAMETER = num),
        (10201, num => PROP_FORCE_PARAMETER = num),
        (10202, num => PROP_EFFECTAREA_PARAMETER = num),
        (10203, num => PROP_DAMAGE_PARAMETER = num),
        (10204, num => PROP_STATUS_DURATION_PARAMETER = num),
        (10205, num => PROP_DURATION_PARAMETER = num),
        (10301, num => GAME_TIME_FOR_TEAMLIFE = Seconds(num)),
        (10302, num => TEAMLIFE_SCOREGOAL_PARAMETER = num),
        (10303, num => GAME_TIME_FOR_TEAM_BOUNTY = Seconds(num)),
        (10304, num => GAME_TIME_FOR_TEAM_BOMB = Seconds(num)),
        (10305, num => TEAMBOMB_SCORE_GOAL = num),
        (10306, num => GAME_TIME_FOR_TEAM_FOOTBALL_MATCH = Seconds(num)),
        (10307, num => GAME_TIME_FOR_POINT = Seconds(num)),
        (10308, num => POINT_SCOREGOAL_PARAMETER = num),
    ];

    /// <summary>Takes over what designers have set. Called at start-up; a missing figure keeps its built-in value.</summary>
    public static void InitParam()
    {
        foreach (var (id, set) in settings)
        {
            if (HotUpdateParamStaticData.Instance.ById(id) is { } row) set(row.num);
            else Log.Error($"HotUpdateParam InitParam Exception no row {id}");
        }
    }

    /// <summary>
    /// Keeps the cast within what uint can hold at the lower end and drops the fraction: 90.7 gives
    /// 90, and -5 gives 0, where casting a negative float directly has no defined result.
    /// </summary>
    static uint Seconds(float num) => (uint)Math.Max(num, 0);
}
