using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;
using Knockabout.Match.Props;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Rules;

/// <summary>A treasure lies on the map from time to time; reaching it is worth as much as kills.</summary>
public sealed partial class GameManagerDemo
{
    const float TimeWithoutTreasure = 20;

    List<LevelTreasurePoint> levelTreasurePointList = [];
    LevelTreasurePoint? lastTimeLTP;
    SceneObject? recentLevelTreasureGO;
    float treasureClock;

    /// <summary>Only where each K.O. is a point: elsewhere it would lure people from what counts, and their side would lose with more K.O.s than the other.</summary>
    void InitLevelTreasureManager() => levelTreasurePointList = recentGameType == GameType.Point ? LevelDataRuntTime.GetMap(MapName)?.levelTreasurePoints ?? [] : [];

    void UpdateLevelTreasureManager(float deltaTime)
    {
        if (levelTreasurePointList.Count == 0) return;
        treasureClock += deltaTime;
        if (recentLevelTreasureGO.Exists())
        {
            if (treasureClock >= LevelTreasureController.Life) DestroyLevelTreasure();
        }
        else if (treasureClock >= TimeWithoutTreasure) PlaceTreasure();
    }

    void PlaceTreasure()
    {
        treasureClock = 0;
        lastTimeLTP = GetNextLevelTreasurePoint();
        recentLevelTreasureGO = NetworkEventManager.OnSpawnLevelTreasure?.Invoke(GroupID, lastTimeLTP.position, lastTimeLTP.treasurePointLevel);
        if (MovingSpawnParent.Find(lastTimeLTP.parentID) is { } carrier) recentLevelTreasureGO?.SetParent(carrier.Owner, keepPlace: false);
    }

    /// <summary>By weight, and not twice in a row at one place unless there is only one.</summary>
    LevelTreasurePoint GetNextLevelTreasurePoint()
    {
        var points = levelTreasurePointList.FindAll(p => p != lastTimeLTP);
        return points.Count == 0 ? levelTreasurePointList[0] : Chance.Draw(points, p => p.treasurePointPossibility);
    }

    void OnLevelTreasureGot(uint groupID, string playerUID, int level)
    {
        if (groupID != GroupID || HumanData.GetPlayerData(playerUID, GroupID) is not { } finder) return;
        AddKills(finder, level);
        Note(playerUID, statistics => statistics.RecordATreasure(level));
        finder.SetScore(finder.GetScore() + level * GameSettings.KILL_PLAYER_SCORE);
        RaiseScoreChange(finder);
        DestroyLevelTreasure();
    }

    void DestroyLevelTreasure()
    {
        recentLevelTreasureGO?.Destroy();
        recentLevelTreasureGO = null;
        treasureClock = 0;
    }
}
