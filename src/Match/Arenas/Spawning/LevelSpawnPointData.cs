using System.Numerics;

namespace Knockabout.Match.Arenas;

public sealed class SpawnPointsList
{
    public List<LevelSpawnPointData> spawnPointsData = [];
}

/// <summary>The places of one map. Lists about the same places run side by side; what is missing at their end is the usual.</summary>
public sealed class LevelSpawnPointData
{
    public string mapName = "";
    public CameraSceneSetting cameraSceneSetting = new();

    public List<Vector3> spawnPositions = [];
    public List<int> spawnParentIDs = [];
    public List<bool> useSpawnPositionsAsLocalPosition = [];
    public List<int> spawnPointsBelongingTeamID = [];

    public List<Vector3> propSpawnPositions = [];
    public List<int> spawnParentIDsForProp = [];
    public List<bool> usePropSpawnPositionsAsLocalPosition = [];
    public List<bool> propSpawnPointIsASpecialPoint = [];

    public List<LevelTreasurePoint> levelTreasurePoints = [];
    public List<AIThrowPoint> throwAIPoints = [];

    /// <summary>The moving part that a place rides on, -1 for none.</summary>
    public static int CarrierOf(List<int> parentIDs, int index) => index < parentIDs.Count ? parentIDs[index] : -1;
}

/// <param name="parentID">The moving part that it lies on, and from which the position counts; -1 for none.</param>
public sealed record LevelTreasurePoint(Vector3 position, int treasurePointLevel, int treasurePointPossibility, int parentID = -1);

/// <summary>From here robots throw people off the map.</summary>
public sealed record AIThrowPoint(Vector3 rotation, Vector3 position, Vector3 forwardDir);

public sealed class CameraSceneSetting
{
    public Vector3 targetOffset;
    public float distanceOffset = 25;
    public float angleOffset = 30;

    /// <summary>The camera stays between the two corners.</summary>
    public bool useAACubeLimit;
    public Vector3 min, max;
}
