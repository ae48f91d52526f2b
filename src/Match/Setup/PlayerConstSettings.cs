using Knockabout.Data.Tables;
using Knockabout.Match.Actor;
using static Knockabout.Match.Actor.HumanActor;

namespace Knockabout.Match.Setup;

/// <summary>The numbers that a character lives by, the same for everybody in every match.</summary>
public static class PlayerConstSettings
{
    // What a head weighs in a blow and how much it suffers, by body type
    public const float BACK_HEAD_MASS = 100, FRONT_HEAD_MASS = 200, BODY_MASS = 10, ARM_MASS = 30, LEG_MASS = 20;
    public const float BACK_HEAD_HIT_MULTI_1 = 1.3f, BACK_HEAD_HIT_MULTI_2 = 2, BACK_HEAD_HIT_MULTI_4 = 1.6f;
    public const float FRONT_HEAD_HIT_MULTI_1 = 1, FRONT_HEAD_HIT_MULTI_2 = 1.5f, FRONT_HEAD_HIT_MULTI_4 = 1.2f;
    public const float BODY_HIT_MULTI = 1, ARM_HIT_MULTI = 0.5f, LEG_HIT_MULTI = 0.5f;
    public const float BACK_HEAD_HIT_MULTI_ENVIRONMENT = 2, FRONT_HEAD_HIT_MULTI_ENVIRONMENT = 1.5f, BODY_HIT_MULTI_ENVIRONMENT = 1,
        ARM_HIT_MULTI_ENVIRONMENT = 0.5f, LEG_HIT_MULTI_ENVIRONMENT = 0.1f;

    // Being knocked out, and waking up by pressing buttons
    public const float HUMAN_INPUT_RECOVER_RATE = 2, MAX_INPUT_RATE_PER_DELTATIME = 3, GETUP_RATE = 0, KNOCK_OUT_DAMAGE_MULTI = 0.1f;
    public const float ACCUMULATED_NO_INPUT_RECOVERY_TIME_THRESHOLD = 2;

    // Seconds for which a button is held or released before something begins or ends
    public const float START_TO_BOOSTING_TIME = 0.2f, STOP_BOOSTING_TIME = 0.5f, START_TO_DUCK_TIME = 0.2f, STOP_DUCK_TIME = 0.5f;

    // Seconds between two uses, and of protection after coming back
    public const float HEADBUTT_COOLDOWN = 6, TUTORIAL_HEADBUTT_COOLDOWN = 2, PACKMINE_COOLDOWN = 4, IMMUNITY_TIME = 3;

    /// <summary>Degrees in a second by which somebody on fire can turn.</summary>
    public const float CRAZY_DELTAANGULAR = 360;

    // Breath
    public const float STAMINA_FULL_VALUE = 100, STAMINA_COST_PERSECOND_WHEN_RUNNING = 15, STAMINA_RECOVERAGE_PERSECOND = 3,
        STAMINA_COST_FOR_DODGE = 50, STAMINA_THRESHOLD_TO_START_RUNNING = 10;

    // Grip, and what a captive's struggling takes of it
    public const float HANDSTAMINA_USAGE_PERSECOND_WHEN_CLIMBING = 10, HANDSTAMINA_DAMAGE_DEALT_TO_GRABBER_WHEN_JUMP = 40,
        HANDSTAMINA_DAMAGE_DEALT_TO_GRABBER_WHEN_HEADBUTT = 30, HANDSTAMINA_DAMAGE_DEALT_TO_GRABBER_WHEN_PUNCH = 20;

    /// <summary>Whoever brought one of these over somebody gets the credit while it lasts.</summary>
    public static readonly BaseStatus[] allDangerousStatusList = [BaseStatus.ssFrozen, BaseStatus.ssConfuse, BaseStatus.ssFire, BaseStatus.ssBubble];

    /// <summary>The role of a character that the table doesn't know.</summary>
    public const int DEFAULT_ROLE = 10009;

    public static Role GetRole(int characterID) =>
        RoleStaticData.GetRoleByID(characterID) ?? RoleStaticData.GetRoleByID(DEFAULT_ROLE) ?? throw new InvalidOperationException("The role table is missing");

    /// <summary>Indexed by <see cref="HumanPart"/>.</summary>
    public static HumanBodyData[] GetHumanData(int roleBody)
    {
        var (back, front) = roleBody switch
        {
            2 => (BACK_HEAD_HIT_MULTI_2, FRONT_HEAD_HIT_MULTI_2),
            4 => (BACK_HEAD_HIT_MULTI_4, FRONT_HEAD_HIT_MULTI_4),
            _ => (BACK_HEAD_HIT_MULTI_1, FRONT_HEAD_HIT_MULTI_1),
        };
        return
        [
            new(BACK_HEAD_MASS, back, BACK_HEAD_HIT_MULTI_ENVIRONMENT),
            new(FRONT_HEAD_MASS, front, FRONT_HEAD_HIT_MULTI_ENVIRONMENT),
            new(BODY_MASS, BODY_HIT_MULTI, BODY_HIT_MULTI_ENVIRONMENT),
            new(ARM_MASS, ARM_HIT_MULTI, ARM_HIT_MULTI_ENVIRONMENT),
            new(LEG_MASS, LEG_HIT_MULTI, LEG_HIT_MULTI_ENVIRONMENT),
            new(0, 0, 0),
        ];
    }

    public static float GetHeadbuttCooldown() =>
        UIFightData.Kind == MatchKind.Lesson ? TUTORIAL_HEADBUTT_COOLDOWN : HEADBUTT_COOLDOWN;

    /// <summary>In practice nobody wants to wait.</summary>
    public static float GetSmallSkillCooldown(int characterID) => UIFightData.Kind == MatchKind.Practice ? 3.1f : GetRole(characterID).smallSkillCD;

    /// <summary>What a blow of that size gives to whom it hurts.</summary>
    public static float CalculateIncreaseEnergyValueWhenBeenDamaged(float knockOutValue, bool isEnviroment) =>
        knockOutValue < 10 || isEnviroment ? 0 : Math.Min(knockOutValue / 15, 7);

    /// <summary>And to whom deals it.</summary>
    public static float CalculateIncreaseEnergyValueWhenDealDamage(float damageDealt) => damageDealt < 10 ? 0 : Math.Min(damageDealt / 10, 10);

    public static float CalculateIncreaseEnergyValueWhenIncreaseScore(float score) => score / 6;
}
