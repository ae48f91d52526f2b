using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Robots;

/// <summary>How good the robot is.</summary>
public sealed partial class FirstAgent
{
    const int Never = 99999, Always = 999, UsualWeight = 30;

    /// <summary>Robots wait before each blow as long as a beginner is in the fight, and for so many seconds at most.</summary>
    const float BeforeBlow = 1300, SecondsOfPatience = 100;

    RobotLevel level = RobotLevel.Of(0);

    public float levelActionCD => level.ActionCD;
    public float levelBulletWaitTime => level.BulletWaitTime;
    public int levelHeadbuttWeight => level.HeadbuttWeight;
    public int levelThrowFailWeight => level.ThrowFailWeight;
    public float levelEscapeValue => Always;
    public int levelGroupWeight => 0;
    public int levelWanderBanWeight => Never;

    public float beginnersPause => IsPatient ? BeforeBlow : 0;

    /// <summary>Who is held falls asleep, so beginners are only grabbed when they sleep already.</summary>
    public int grabWeight => UISinglePlayerData.IsForBeginner ? 0 : UsualWeight;

    bool IsPatient => UISinglePlayerData.IsForBeginner && Clock.Time - initTime < SecondsOfPatience
        && HumanData.GetPlayerData(HumanData.currentPlayerUID, _groupID) is { _isDead: false };

    /// <summary>Robots at the player's side are always good ones.</summary>
    void SetAILevelData(int aiStage)
    {
        int number = aiStage is > RobotLevel.Best and < RobotLevel.FirstSpecial ? RobotLevel.Best : aiStage;
        if (aiStage != 0 && _humanControl._humanActor.IsOnPlayersSide && number < RobotLevel.FirstSpecial) number = RobotLevel.Best;
        characterID = (CharacterID)_humanControl.GetCharacterID();
        level = RobotLevel.Of(number);
        _humanControl.SetSkillAIRatio(_humanControl.GetInBombMatch() ? 0 : level.SkillRatio);
        _humanControl.SetAIDamageRatio(level.DamageRatio);
    }
}
