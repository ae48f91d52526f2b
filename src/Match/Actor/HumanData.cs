using Knockabout.Engine.Scenes;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

/// <summary>
/// The characters of every match that this process runs, by the match's group id, and who the player in front of this
/// machine is.
/// </summary>
public static class HumanData
{
    static uint effectUID;

    /// <summary>Ordered by team.</summary>
    public static Dictionary<uint, List<HumanActor>> playerData => Bout.Current.Actors;

    static List<ActorTransformData> actorTransformMappingList => Bout.Current.Bodies;

    public static uint currentPlayerGroupID, currentPlayerTeamID;
    public static string currentPlayerUID = "";

    /// <summary>The role that the player has chosen.</summary>
    public static int currentCharactorID;

    /// <summary>A new name for an effect with each reading.</summary>
    public static uint EffectUID => ++effectUID;

    public static void SetCurrentPlayerGroupIDAndUID(uint groupID, string uID, uint teamID) =>
        (currentPlayerGroupID, currentPlayerUID, currentPlayerTeamID) = (groupID, uID, teamID);

    public static bool IsLocalPlayer(uint groupID, string playerUID) => groupID == currentPlayerGroupID && playerUID == currentPlayerUID;

    /// <summary>A plain list: walking through any other leaves something behind each time.</summary>
    public static List<HumanActor> GetPlayers(uint groupID) => playerData.GetValueOrDefault(groupID) ?? [];

    /// <summary>There are friends and rivals. Elsewhere everybody fights alone.</summary>
    public static bool HasSides(uint groupID)
    {
        int sides = 0;
        uint last = 0;
        foreach (var actor in playerData.GetValueOrDefault(groupID) ?? [])
        {
            if (actor._teamID != last) sides++;
            last = actor._teamID;
        }
        return sides == 2 && !UIFightData.IsEachAlone;
    }

    /// <summary>Asked hundreds of times in a tick.</summary>
    public static HumanActor? GetPlayerData(string UID, uint groupID)
    {
        foreach (var actor in GetPlayers(groupID))
            if (actor._uniqueID == UID) return actor;
        return null;
    }

    public static HumanActor? GetPlayerDataByNetID(uint netID, uint groupID) =>
        playerData.GetValueOrDefault(groupID)?.Find(a => a._netID == netID);

    public static HumanActor? FindHumanData(string userName) => playerData.Values.SelectMany(group => group).FirstOrDefault(a => a._userName == userName);

    /// <summary>The first record of a player in a group stays; see <see cref="ReplaceHumanData"/>.</summary>
    public static void AddPlayerData(HumanActor actorData, uint groupID)
    {
        if (!playerData.TryGetValue(groupID, out var group)) playerData[groupID] = group = [];
        if (group.Exists(a => a._uniqueID == actorData._uniqueID)) return;
        int place = group.FindIndex(a => a._teamID > actorData._teamID);
        group.Insert(place < 0 ? group.Count : place, actorData);
    }

    public static void ReplaceHumanData(HumanActor actor)
    {
        if (!playerData.TryGetValue(actor._groupID, out var group)) return;
        int place = group.FindIndex(a => a._uniqueID == actor._uniqueID);
        if (place >= 0) group[place] = actor;
    }

    /// <summary>The player was spawned, perhaps again: alive, and under a new number.</summary>
    public static void UpdateNetID(uint groupID, string uniqueID, uint netID)
    {
        if (GetPlayerData(uniqueID, groupID) is not { } actor) return;
        actor.SetNetID(netID);
        actor.SetHumanActorToAlive();
    }

    public static void ResetAllPlayerDataInGroup(uint groupID)
    {
        foreach (var actor in GetPlayers(groupID)) actor.ResetData();
    }

    public static void RemoveHumanData(uint groupID, string uniqueID)
    {
        playerData.GetValueOrDefault(groupID)?.RemoveAll(a => a._uniqueID == uniqueID);
        actorTransformMappingList.RemoveAll(m => m.groupID == groupID && m.uniqueID == uniqueID);
    }

    public static void RemoveAllHumanDataInGroup(uint groupID) => playerData.GetValueOrDefault(groupID)?.Clear();

    public static void Clear()
    {
        playerData.Clear();
        actorTransformMappingList.Clear();
    }

    public static void Clear(uint groupID)
    {
        playerData.Remove(groupID);
        actorTransformMappingList.RemoveAll(m => m.groupID == groupID);
    }

    /// <summary>The weaker of teams 1 and 2.</summary>
    public static uint GetNextPlayerTeamID(uint groupID)
    {
        var group = GetPlayers(groupID);
        return group.Count(a => a._teamID == 1) > group.Count(a => a._teamID == 2) ? 2u : 1u;
    }

    /// <summary>Remembers which object in the scene is the player's character. A later object takes the earlier one's place and number.</summary>
    public static void AddActorTransformData(uint groupID, string uniqueID, uint netID, SceneObject transform)
    {
        if (GetActorTransformData(groupID, uniqueID) is { } known) known.transform = transform;
        else actorTransformMappingList.Add(new ActorTransformData(groupID, uniqueID, netID, transform));
    }

    /// <summary>Asked hundreds of times in a tick, like the list of all below: neither may leave more behind than its answer.</summary>
    public static ActorTransformData? GetActorTransformData(uint groupID, string uniqueID)
    {
        foreach (var mapping in actorTransformMappingList)
            if (mapping.groupID == groupID && mapping.uniqueID == uniqueID) return mapping;
        return null;
    }

    public static List<ActorTransformData> GetAllActorTransformDataInGroupID(uint groupID) =>
        actorTransformMappingList.FindAll(m => m.groupID == groupID);

    public static SceneObject? GetActorTransform(uint groupID, string uniqueID) => GetActorTransformData(groupID, uniqueID)?.transform;

    public static HumanController? GetHumanController(uint groupID, string uniqueID) => ControllerOf(GetActorTransformData(groupID, uniqueID));

    public static List<HumanController> GetAllHumanControllerInGroupID(uint groupID)
    {
        var found = new List<HumanController>(actorTransformMappingList.Count);
        foreach (var mapping in actorTransformMappingList)
            if (mapping.groupID == groupID && ControllerOf(mapping) is { } human) found.Add(human);
        return found;
    }

    // A client takes part in one match only, so there the player's id is enough.
    public static ActorTransformData? GetActorTransformData_client(string uniqueID) => actorTransformMappingList.Find(m => m.uniqueID == uniqueID);

    public static SceneObject? GetActorTransform_client(string uniqueID) => GetActorTransformData_client(uniqueID)?.transform;

    public static HumanController? GetHumanController_client(string uniqueID) => ControllerOf(GetActorTransformData_client(uniqueID));

    static HumanController? ControllerOf(ActorTransformData? mapping) =>
        mapping is { transform: { IsDestroyed: false } body } ? body.Get<HumanController>() : null;

    public sealed class ActorTransformData(uint inputGroupID, string inputUniqueID, uint inputNetID, SceneObject inputTransform)
    {
        public readonly uint groupID = inputGroupID;
        public readonly string uniqueID = inputUniqueID;
        public readonly uint netID = inputNetID;
        public SceneObject transform = inputTransform;
    }
}
