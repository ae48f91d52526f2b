using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine;
using Knockabout.Match.Arenas;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Props;

/// <summary>Knows a match's props: where boxes may appear, which are out, and what people carry.</summary>
public sealed class PropSpawnManager : Component
{
    const float RoomForABox = 1;

    readonly List<PropSpawnPoint> propSpawnPoints = [];
    readonly List<InteractablePropController> boxes = [];

    /// <summary>Those in hands and in the world.</summary>
    readonly List<PropControllerBaseNew> props = [];
    readonly Dictionary<(string PlayerUID, string PropUID), int> carried = [];

    LevelSpawnPointData? levelSpawnData;
    PropSpawnPossibilityManager? possibilities;
    uint groupID;

    public SceneObject? ActivePropPowerBox { get; set; }
    public SceneObject? Treasure { get; set; }

    public IReadOnlyList<PropControllerBaseNew> Props => props;

    public void Initialize(string mapName, uint groupID, int gameType)
    {
        this.groupID = groupID;
        levelSpawnData = LevelDataRuntTime.GetMap(mapName);
        if (LevelPropSettingStaticData.GetLevelPropSetting(mapName, gameType) is { } settings) possibilities = new(settings);
        RefreshSpawnPoints();
    }

    public void RefreshSpawnPoints()
    {
        foreach (var point in propSpawnPoints) point.Object.Destroy();
        propSpawnPoints.Clear();
        ActivePropPowerBox = null;
        if (levelSpawnData is not { } level) return;
        for (int i = 0; i < level.propSpawnPositions.Count; i++) propSpawnPoints.Add(new PropSpawnPoint(Owner, i, level));
    }

    /// <summary>A free place for a box: special ones for power boxes only.</summary>
    public LevelPlace? SpawnProp(bool isSpecial)
    {
        if (propSpawnPoints.Count == 0) Log.ErrorOnce("Error spawning: Unable to find spawn points");
        var free = propSpawnPoints.FindAll(p => IsFree(p, isSpecial));
        return free.Count > 0 ? Chance.Pick(free) : null;
    }

    public int GetNextPropID() => possibilities?.GetNextPropID() ?? 0;

    public int GetPowerPropID() => possibilities?.GetPowerPropID() ?? 0;

    /// <summary>One power box at a time. It waits while another box lies in its place: a yes is given only once.</summary>
    public bool CheckPropBoxCanBeGenerated(int highestScore, float combatTime) =>
        !ActivePropPowerBox.Exists() && propSpawnPoints.Exists(p => IsFree(p, isSpecial: true)) && (possibilities?.CheckPowerPropCanBeGenerated(highestScore, combatTime) ?? false);

    /// <summary>For what is about to lie there.</summary>
    public void HoldPlace(SceneObject place, float seconds) => propSpawnPoints.Find(point => point.Object == place)?.Hold(seconds);

    public void AddInteractableProp(InteractablePropController box) => boxes.Add(box);

    /// <summary>The boxes that lie about. A new list would be made for every robot in every tick, so it is this one.</summary>
    public IReadOnlyList<InteractablePropController> GetRegularActiveBoxes()
    {
        boxes.RemoveAll(b => !b.Exists());
        return boxes;
    }

    /// <summary>Somebody carries a prop; each of its uses has a name of its own.</summary>
    public void PrepareProp(string playerUID, string propUID, int propID) => carried[(playerUID, propUID)] = propID;

    /// <summary>The prop that this use brings into the world, 0 for none.</summary>
    public int TakeProp(string playerUID, string propUID) => carried.Remove((playerUID, propUID), out int propID) ? propID : 0;

    public void AddProp(PropControllerBaseNew prop) => props.Add(prop);

    public void RemoveProp(string propUID) => props.RemoveAll(p => p.Identity?.PropUID == propUID);

    public void DestroyAllInteractablePropAndProp()
    {
        foreach (var box in boxes)
            if (box.Exists()) box.Owner.Destroy();
        foreach (var prop in props)
            if (prop.Exists()) prop.Root.Destroy();
        boxes.Clear();
        props.Clear();
        carried.Clear();
    }

    public void ClearPropSpawnPoints()
    {
        foreach (var point in propSpawnPoints) point.Free();
        ActivePropPowerBox = null;
    }

    bool IsFree(PropSpawnPoint point, bool isSpecial) => point.IsSpecial == isSpecial && point.IsOpen && !point.IsHeld && !IsTaken(point.Position);

    bool IsTaken(Vector3 place)
    {
        foreach (var box in GetRegularActiveBoxes())
            if (Vector3.Distance(box.Position, place) < RoomForABox) return true;
        return ActivePropPowerBox.Exists() && Vector3.Distance(ActivePropPowerBox!.Position, place) < RoomForABox;
    }

    sealed class PropSpawnPoint(SceneObject owner, int index, LevelSpawnPointData level) : LevelPlace(owner, $"PropSpawnPoint{index}",
        level.propSpawnPositions[index], LevelSpawnPointData.CarrierOf(level.spawnParentIDsForProp, index), level.usePropSpawnPositionsAsLocalPosition.ElementAtOrDefault(index))
    {
        public bool IsSpecial { get; } = level.propSpawnPointIsASpecialPoint.ElementAtOrDefault(index);
    }
}
