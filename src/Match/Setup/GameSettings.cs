/*
 * Holds the figures of a match as public static fields, so one set serves every match in the
 * process. The initialisers are the built-in defaults, and a field without one starts at 0.
 * InitParam then overwrites eighteen of them from the parameter table, which is why they can't be
 * readonly. It has to run before a figure is read, as code that copied the value earlier keeps the
 * old one.
 */
using Knockabout.Engine.Settings;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Setup;

/// <summary>The numbers that a match runs by. Some are replaced from the run-time parameter table before the first match.</summary>
public static partial class GameSettings
{
    // Seconds of a match
    [IniConfig] public static uint COUNT_DOWN_TIMER = 3;
    /// <summary>
    /// No row of the parameter table replaces this one; among the match lengths, rows exist for
    /// point, team life, bounty, bomb and football.
    /// </summary>
    [IniConfig] public static uint GAME_TIME = 300;
    /// <summary>
    /// Row 10307 replaces it, cut to whole seconds and never below 0, as the field is unsigned.
    /// </summary>
    [IniConfig] public static uint GAME_TIME_FOR_POINT = 240;
    [IniConfig] public static uint GAME_TIME_FOR_TEAMLIFE = 180;
    [IniConfig] public static uint GAME_TIME_FOR_RANKING_FINAL_ROUND = 120;
    [IniConfig] public static uint GAME_TIME_FOR_TEAM_BOUNTY = 210;
    [IniConfig] public static uint GAME_TIME_FOR_TEAM_BOMB = 240;
    [IniConfig] public static uint GAME_TIME_FOR_TEAM_FOOTBALL_MATCH = 240;
    [IniConfig] public static uint GAME_TIME_FOR_CLIMAX = 60;
    /// <summary>
    /// A float, unlike the match lengths above, so it can hold part of a second.
    /// </summary>
    [IniConfig] public static float SUDDEN_DEATH_TIME_FOR_TEAMLIFE = 60;
    [IniConfig] public static float SUDDEN_DEATH_TIME_FOR_RANKING_FINAL_ROUND = 60;
    [IniConfig] public static float WIN_CHECK_TIMER = 3;
    [IniConfig] public static float RESULT_DISPLAYING_TIME = 3;
    [IniConfig] public static float TIME_TO_COUNTDOWN_BEFORE_AUTO_RESPAWN = 5;

    /// <summary>Seconds of a step by which a match played again is compared.</summary>
    [IniConfig] public static float FRAME_LENGTH = 0.08f;

    // Scores and goals
    [IniConfig] public static int DEFAULT_GAMETYPE = (int)GameManager.GameType.TeamLife;
    [IniConfig] public static int KILL_PLAYER_SCORE = 100;
    /// <summary>
    /// Negative already, so it has to be added to a score, not subtracted: 100 for a kill and -100
    /// for a death add up to 0.
    /// </summary>
    [IniConfig] public static int DEATH_SCORE = -100;
    [IniConfig] public static uint SCOREGOAL_FOR_TEAMLIFE = 20;
    [IniConfig] public static int LIVES_FOR_TEAMLIFE = 2;
    [IniConfig] public static uint SCOREGOAL_FOR_RANKING_FINAL_ROUND = 3;
    [IniConfig] public static int TEAM_NEAR_VICTORY_REST_POINT_THRESHOLD = 5;
    /// <summary>
    /// Starts at 0 and gets its figure from row 10302. It is separate from SCOREGOAL_FOR_TEAMLIFE,
    /// which the table leaves at 20.
    /// </summary>
    [IniConfig] public static float TEAMLIFE_SCOREGOAL_PARAMETER;
    /// <summary>
    /// Also 0 until row 10305 is read; if that row is missing, InitParam leaves it as it is.
    /// </summary>
    [IniConfig] public static float TEAMBOMB_SCORE_GOAL;
    [IniConfig] public static float POINT_SCOREGOAL_PARAMETER;
    [IniConfig] public static int PLAYERHP_FOR_TEAM_BOMB = 300;

    // Who gets the credit for a kill, and how long it is announced
    [IniConfig] public static float EFFECTIVE_KILL_TIME_THRESHOLD = 6;
    [IniConfig] public static float EFFECTIVE_ASSISTKILL_TIME_RANGE = 4;
    [IniConfig] public static float FASTCONTINOUSKILL_DELTATIME_THRESHOLD = 5;
    [IniConfig] public static float SPECIALKILLEVENT_MAX_DISPLAYING_TIME = 6;
    /// <summary>
    /// Keep it no greater than the maximum above, or no time fits between the two.
    /// </summary>
    [IniConfig] public static float SPECIALKILLEVENT_MIN_DISPLAYING_TIME = 3;
    [IniConfig] public static float NORMALKILLEVENT_DISPLALYING_TIME = 5;
    /// <summary>
    /// These kinds are constants, not settings: their values are compiled into the code that uses
    /// them, so a change needs all of that code rebuilt. Each number must stay distinct for the
    /// kinds to be told apart.
    /// </summary>
    public const int KILL_TYPE_CHARACTER = 1;
    public const int KILL_TYPE_SKILL = 2;
    public const int KILL_TYPE_PROP = 3;
    public const int KILL_TYPE_PUNCH = 4;
    public const int KILL_TYPE_HEAD = 5;
    public const int KILL_TYPE_ITEM = 6;

    // Props
    [IniConfig] public static float PROP_SPAWN_TIME_INTERVAL = 10;
    [IniConfig] public static float PROP_SPAWN_EFFECT_TIME = 4;
    [IniConfig] public static int POWER_PROP_SPAWN_EFFECT_TIME = 1;
    [IniConfig] public static float PROP_SPEEDUP_TIME_INTERVAL = 60;
    [IniConfig] public static float PROP_SPEEDUP_FACTOR = 1;
    [IniConfig] public static float DEFAULT_BOMB_REFRESH_TIME = 13;
    [IniConfig] public static float MINEPROP_TIME_NEEDED_TO_ACTIVATED_AFTER_GROUNDED;
    [IniConfig] public static float EFFECT_FADE_OUT_TIME_THRESHOLD = 5;
    /// <summary>
    /// Rows 10201 to 10205 replace this and the four below it. They are taken over unchecked, so a
    /// 0 or a negative number in the table arrives here as it is.
    /// </summary>
    [IniConfig] public static float PROP_FORCE_PARAMETER = 1;
    [IniConfig] public static float PROP_EFFECTAREA_PARAMETER = 0.5f;
    [IniConfig] public static float PROP_DAMAGE_PARAMETER = 1;
    [IniConfig] public static float PROP_STATUS_DURATION_PARAMETER = 0.25f;
    [IniConfig] public static float PROP_DURATION_PARAMETER = 0.5f;

    // What statuses add and lose in a second
    [IniConfig] public static float COLD_DAMAGE_DECREASE_VALUE_PER_SECOND = 30;
    [IniConfig] public static float KNOCKOUT_DAMAGE_PER_SECOND_WHEN_IN_ELECTRICSHOCK = 37;
    [IniConfig] public static float ELECTRIC_DAMAGE_DECREASE_VALUE_PER_SECOND = 20;
    [IniConfig] public static float PETRIFIED_DECREASE_VALUE_EVER_SECOND = 75;
    [IniConfig] public static float IGNITE_DAMAGE_INCREASE_VALUE_PER_SECOND = 50;
    /// <summary>
    /// A fifth of the increase above: what one second adds, 50, takes five seconds to lose at 10 a
    /// second.
    /// </summary>
    [IniConfig] public static float IGNITE_DAMAGE_DECREASE_VALUE_PER_SECOND = 10;

    // Growth by badges: while it is off, no hit is critical
    [IniConfig] public static bool ENABLE_PLAYER_GROWTH;
    /// <summary>
    /// The five badge figures start at 0 and come from rows 10101 to 10105, which InitParam reads
    /// whether or not growth is enabled.
    /// </summary>
    [IniConfig] public static float BADGE_Lv1_PARAMETER;
    [IniConfig] public static float BADGE_Lv2_PARAMETER;
    [IniConfig] public static float BADGE_Lv3_PARAMETER;
    [IniConfig] public static float BADGE_Lv4_PARAMETER;
    [IniConfig] public static float BADGE_Lv5_PARAMETER;

    // Weights of the final score
    [IniConfig] public static float ASSISTKILL_RATE_SCORE = 5;
    [IniConfig] public static float KILL_RATE_K = 10;
    [IniConfig] public static float DAMAGEDEALT_RATE_K = 2;
    [IniConfig] public static float KDA_K = 3;
    /// <summary>
    /// The only weight here below 0, so a larger count multiplied by it lowers the sum: two give
    /// -1.
    /// </summary>
    [IniConfig] public static float KILLTEAMMATE_K = -0.5f;
    [IniConfig] public static float FASTCONTINUOUSKILL2_K = 0.5f;
    [IniConfig] public static float FASTCONTINUOUSKILL3_K = 1;
    [IniConfig] public static float FIRSTBLOOD_K = 0.5f;
    [IniConfig] public static float CONTINUOUSKILL4_K = 1;
    [IniConfig] public static float CONTINUOUSKILL5_K = 0.5f;
    [IniConfig] public static float CONTINUOUSKILL6_K = 0.5f;
    [IniConfig] public static float CONTINUOUSKILL7_K = 0.5f;
    [IniConfig] public static float BOUNTYSTARS_K = 0.8f;
}
