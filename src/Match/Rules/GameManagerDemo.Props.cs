using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Props;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Rules;

/// <summary>Decides when a prop is due. Where and which one is up to the prop spawn system.</summary>
public sealed partial class GameManagerDemo
{
    const float BoxCheckInterval = 0.1f;

    /// <summary>The tables' intervals are made for so many; more players get more boxes at a time.</summary>
    const int PlayersToABox = 6;

    float spawnTimeInterval = GameSettings.PROP_SPAWN_TIME_INTERVAL;
    float recentSpawnTimeInterval;
    bool isRunning;

    /// <summary>The name of the next prop. Every prop of a combat has its own.</summary>
    int recentPropUID;
    float accumulatedTimeForSpawn, accumulatedTimeForSpeedUp, accumulatedTimeForBoxCheck;

    void ReadLevelSettings()
    {
        var settings = LevelPropSettingStaticData.GetLevelPropSetting(MapName, (int)recentGameType);
        int scoreGoal = (recentGameType == GameType.Point ? settings?.ScoreGoalInFreeForAll : settings?.ScoreGoal) ?? 0;
        if (scoreGoal < 1) scoreGoal = (int)GameSettings.SCOREGOAL_FOR_TEAMLIFE;
        if (recentGameType == GameType.RankingFinalRound) scoreGoal = (int)GameSettings.SCOREGOAL_FOR_RANKING_FINAL_ROUND;
        float killWindow = settings is { EffectiveKillTimeThreshold: > 0 }
            ? settings.EffectiveKillTimeThreshold : GameSettings.EFFECTIVE_KILL_TIME_THRESHOLD;
        if (settings is { PropSpawnInterval: > 0 }) spawnTimeInterval = settings.PropSpawnInterval;
        UIFightData.SetInfo(GroupID, scoreGoal, killWindow);
    }

    /// <summary>The first boxes have stood there as long as it takes them to appear when a whole interval is over.</summary>
    void StartPropManager()
    {
        isRunning = true;
        recentSpawnTimeInterval = spawnTimeInterval;
        recentPropUID = 0;
        accumulatedTimeForSpawn = GameSettings.PROP_SPAWN_EFFECT_TIME;
        accumulatedTimeForSpeedUp = 0;
    }

    /// <summary>The box goes, too, or it would stand before the winner, and the treasure, or whoever cheers there would still earn by it.</summary>
    void StopPropManager()
    {
        isRunning = false;
        DestroyLevelTreasure();
        foreach (var box in SceneTree.FindAll<PropPowerBox>()) box.Owner.Destroy();
    }

    void UpdatePropManager(float deltaTime)
    {
        if (!isRunning || IsDecided) return;
        if (IsDue(ref accumulatedTimeForSpawn, recentSpawnTimeInterval, deltaTime))
            for (int players = 0; players < Actors.Count; players += PlayersToABox) GenerateProp(-1);
        if (IsDue(ref accumulatedTimeForSpeedUp, GameSettings.PROP_SPEEDUP_TIME_INTERVAL, deltaTime))
            recentSpawnTimeInterval *= GameSettings.PROP_SPEEDUP_FACTOR;
        if (IsDue(ref accumulatedTimeForBoxCheck, BoxCheckInterval, deltaTime)) TryToGenerateBoxProp();
    }

    /// <summary>Asks for a box. A negative id leaves the choice to chance.</summary>
    public void GenerateProp(int propID) => GameEvents.onPropGenerated?.Invoke(GroupID, NextPropUID(), propID);

    /// <summary>Asks for the power prop of a broken box, for whoever broke it.</summary>
    public void TryToGeneratePowerProp(SceneObject root, HumanController breaker)
    {
        if (IsInCombat || IsInSuddenDeath) GameEvents.onTryToGenerateBoxPowerProp?.Invoke(GroupID, NextPropUID(), root, breaker);
    }

    void TryToGenerateBoxProp()
    {
        if (!IsInCombat && !IsInSuddenDeath) return;
        int deaths1 = 0, deaths2 = 0;
        foreach (var actor in Actors)
        {
            if (actor.GetTeamID() == 1) deaths1 += actor.GetDeathScore();
            if (actor.GetTeamID() == 2) deaths2 += actor.GetDeathScore();
        }
        GameEvents.onTryToGenerateBoxProp?.Invoke(GroupID, NextPropUID(), Math.Max(deaths1, deaths2), accumulatedTime + combatTimeBeforeSuddenDeath);
    }

    string NextPropUID() => (recentPropUID++).ToString();

    /// <summary>Keeps what is beyond the interval for the next time.</summary>
    static bool IsDue(ref float clock, float interval, float deltaTime)
    {
        clock += deltaTime;
        if (clock < interval) return false;
        clock -= interval;
        return true;
    }
}
