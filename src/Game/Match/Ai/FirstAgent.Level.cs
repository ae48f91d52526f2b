/*
 * Turns a stage number into a RobotLevel, from which the properties read their values at each
 * call. SetAILevelData also passes the skill and damage ratios on to the human control, so a new
 * level has to be set through it. Until then the level of number 0 holds.
 */
using Knockabout.Game.Actor;

namespace Knockabout.Game.Match;

/// <summary>How good the robot is.</summary>
public sealed partial class FirstAgent
{
    const int Never = 99999, Always = 999;

    RobotLevel level = RobotLevel.Of(0);

    public float levelActionCD => level.ActionCD;
    public float levelBulletWaitTime => level.BulletWaitTime;
    public int levelHeadbuttWeight => level.HeadbuttWeight;
    public int levelThrowFailWeight => level.ThrowFailWeight;
    public float levelEscapeValue => Always;
    public int levelGroupWeight => 0;
    public int levelWanderBanWeight => Never;

    /// <summary>Robots at the player's side are always good ones.</summary>
    void SetAILevelData(int aiStage)
    {
        int number = aiStage is > RobotLevel.Best and < RobotLevel.FirstSpecial ? RobotLevel.Best : aiStage;
        // Stage 0 stays as it is even at the player's side, and so do the special levels from
        // FirstSpecial on.
        if (aiStage != 0 && _humanControl._humanActor.IsOnPlayersSide && number < RobotLevel.FirstSpecial) number = RobotLevel.Best;
        characterID = (CharacterID)_humanControl.GetCharacterID();
        level = RobotLevel.Of(number);
        _humanControl.SetSkillAIRatio(_humanControl.GetInBombMatch() ? 0 : level.SkillRatio);
        _humanControl.SetAIDamageRatio(level.DamageRatio);
    }
}
