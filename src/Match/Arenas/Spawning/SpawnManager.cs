using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Engine;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Arenas;

/// <summary>Chooses where the players of a match appear.</summary>
public sealed class SpawnManager : Component
{
    const float RoomForOne = 1, RoomAbove = 1.4f, StackingStep = 0.5f, HoldTime = 0.1f;
    const int StackingSteps = 10;
    const float AboveTheGround = 0.1f, HeightOfAPuppet = 1.2f;
    const float FarFromKickOff = 6, NearKickOff = 1;

    readonly List<SpawnPoint> spawnPoints = [];

    /// <summary>Places kept for players who will come back.</summary>
    readonly Dictionary<string, SpawnPoint> reserved = [];
    LevelSpawnPointData? levelSpawnData;
    uint groupID;

    /// <summary>Nobody appears on top of it.</summary>
    public SceneObject? ActivePropPowerBox { get; set; }

    public void Initialize(string mapName, uint groupID)
    {
        this.groupID = groupID;
        levelSpawnData = LevelDataRuntTime.GetMap(mapName);
        if (levelSpawnData is null) Log.Error($"No spawn points for the map {mapName}");
        RefreshSpawnPoints();
    }

    public void RefreshSpawnPoints()
    {
        foreach (var point in spawnPoints) point.Object.Destroy();
        spawnPoints.Clear();
        reserved.Clear();
        ActivePropPowerBox = null;
        if (levelSpawnData is not { } level) return;
        for (int i = 0; i < level.spawnPositions.Count; i++)
            spawnPoints.Add(new SpawnPoint(Owner, i, level));
    }

    public void ClearSpawnPoints()
    {
        foreach (var point in spawnPoints) point.Free();
        reserved.Clear();
    }

    /// <summary>Keeps a place for a player and says where it is.</summary>
    public Vector3 RegisterASpawnPoint(string uniqueID, uint teamID)
    {
        if (!reserved.TryGetValue(uniqueID, out var point))
        {
            if (Choose(teamID) is not { } chosen) return Vector3.Zero;
            reserved[uniqueID] = point = chosen;
        }
        return point.Position;
    }

    /// <summary>Where the player appears now: at the place kept for them, else at a free one.</summary>
    /// <returns>With the team that the place belongs to; 0 for everybody's.</returns>
    public (Vector3 Position, int TeamID) GetSpawnPoint(string uniqueID, uint teamID)
    {
        if (!reserved.Remove(uniqueID, out var point) || IsUnderARoof(point.Position))
        {
            point = Choose(teamID);
            if (point is null) return default;
            point.Hold(HoldTime);
        }
        return (AboveTheCrowd(point.Position), point.TeamID);
    }

    /// <summary>Moves the places on the middle line for a kick-off: whoever conceded the goal stands at the ball.</summary>
    public void ChangeSpawnPoint(uint scoreTeamID)
    {
        foreach (var point in spawnPoints)
        {
            var position = point.Object.Position;
            if (position.Z != 0) continue;
            bool hasScored = point.TeamID == scoreTeamID;
            float distance = hasScored ? FarFromKickOff : NearKickOff;
            point.Object.Position = position with { X = point.TeamID == 1 ? -distance : distance };
        }
    }

    /// <summary>By lot, where nobody stands: who comes back can't be hurt for three seconds. A crowd would rather borrow a team's place than pile up.</summary>
    SpawnPoint? Choose(uint teamID)
    {
        bool isEachAlone = UIFightData.IsEachAlone;
        bool IsMine(SpawnPoint p) => p.TeamID == 0 || !isEachAlone && p.TeamID == teamID;
        var open = spawnPoints.FindAll(p => p.IsOpen && !reserved.ContainsValue(p) && !IsBlockedByBox(p));
        var free = open.FindAll(p => !p.IsHeld && !IsAnyoneNear(p.Position, RoomForOne, isFlat: true));
        var home = HomeOf(teamID, isEachAlone);
        if (home is not null && free.Find(p => p.TeamID == teamID) is { } own) return own;
        foreach (var choice in new[] { free.FindAll(IsMine), isEachAlone ? free : [], open.FindAll(IsMine), spawnPoints.FindAll(p => p.Object.IsActive) })
            if (choice.Count > 0) return home is { } middle ? choice.MinBy(p => Distance(p.Position, middle, isFlat: true)) : Chance.Pick(choice);
        Log.Error($"Nowhere to appear in group {groupID}");
        return null;
    }

    /// <summary>Two sides begin apart, each at its own places, or around the first of them. None where places are drawn, or all belong to the sides.</summary>
    Vector3? HomeOf(uint teamID, bool isEachAlone)
    {
        bool isDrawn = isEachAlone || UIFightData.GameState > GameManager.GameState.CountDown || !spawnPoints.Exists(p => p.TeamID == 0);
        return isDrawn ? null : spawnPoints.Find(p => p.TeamID == teamID)?.Position;
    }

    public Vector3 AboveTheCrowd(Vector3 place)
    {
        for (int i = 1; i < StackingSteps && IsAnyoneNear(place, RoomAbove, isFlat: false); i++) place.Y += StackingStep;
        return place;
    }

    /// <summary>Whoever appeared above somebody there would land on a tunnel that passes, and ride off with it.</summary>
    bool IsUnderARoof(Vector3 place)
    {
        float height = AboveTheCrowd(place).Y - place.Y;
        return height > 0 && PhysicsQueries.Ray(place + Vector3.UnitY * AboveTheGround, Vector3.UnitY, height + HeightOfAPuppet, Layers.Mask("Ground"), out _);
    }

    bool IsBlockedByBox(SpawnPoint point) =>
        ActivePropPowerBox.Exists() && ActivePropPowerBox!.IsActive && Distance(ActivePropPowerBox.Position, point.Position, isFlat: true) < RoomForOne;

    bool IsAnyoneNear(Vector3 place, float distance, bool isFlat)
    {
        foreach (var controller in HumanData.GetAllHumanControllerInGroupID(groupID))
            if (!controller.ContainStatus(BaseStatus.bsDead) && Distance(controller.Position, place, isFlat) < distance) return true;
        return false;
    }

    static float Distance(Vector3 a, Vector3 b, bool isFlat) => (isFlat ? (a - b) with { Y = 0 } : a - b).Length();

    sealed class SpawnPoint(SceneObject owner, int index, LevelSpawnPointData level) : LevelPlace(owner, $"SpawnPoint{index}",
        level.spawnPositions[index], LevelSpawnPointData.CarrierOf(level.spawnParentIDs, index), level.useSpawnPositionsAsLocalPosition.ElementAtOrDefault(index))
    {
        public int TeamID { get; } = level.spawnPointsBelongingTeamID.ElementAtOrDefault(index);
    }
}
