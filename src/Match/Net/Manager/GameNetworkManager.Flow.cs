/*
 * Carries out what the rules announce: it sets up a group's managers, clears the stage for the
 * count-down, tilts the robots' ground and leads a player from death to return.
 * CreateSpawnManagers has to run first, since the other methods find the managers by group in the
 * dictionaries that it fills, and skip what is missing. A death up to the count-down leads
 * straight to a respawn; a later one shows the place of return or has the body taken away. A
 * respawn swaps the puppet but keeps the player's entry in the session.
 */
using System.Collections;
using Knockabout.Engine.Navigation;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;
using Knockabout.Match.Props;
using Knockabout.Match.Robots;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Net;

/// <summary>What the steps of a match mean for its players' puppets and props.</summary>
public sealed partial class GameNetworkManager
{
    /// <summary>How long a body lies about where nobody comes back.</summary>
    const float TimeToLie = 4;

    /// <summary>
    /// Holds one entry for each group, set by CreateSpawnManagers and removed by EndLocalSession.
    /// </summary>
    readonly Dictionary<uint, SpawnManager> spawnManagers = [];
    readonly Dictionary<uint, AINavigationManager> aiNavigationManagers = [];

    /// <summary>The ground's keel, in degrees about y: it lists to the sides of that.</summary>
    const float Keel = -110;

    /// <summary>
    /// Found at the first adjustment and kept; goNav is the pivot under which the surface hangs.
    /// Both are set anew once either is gone.
    /// </summary>
    NavmeshSurface? nms;
    SceneObject? goNav;

    internal SpawnManager? PlacesOf(uint groupID) => spawnManagers.GetValueOrDefault(groupID);

    /// <summary>
    /// PrepareMatch calls this once the session has a GameManager. A second call for the same group
    /// replaces its entries.
    /// </summary>
    void CreateSpawnManagers(uint groupID, SceneObject gameManager, GameManager.GameType gameType)
    {
        spawnManagers[groupID] = gameManager.AddChild($"Spawn Manager {groupID}").Add<SpawnManager>();
        spawnManagers[groupID].Initialize(MapName, groupID);
        propSpawnManagers[groupID] = gameManager.AddChild($"PropSpawnManager {groupID}").Add<PropSpawnManager>();
        propSpawnManagers[groupID].Initialize(MapName, groupID, (int)gameType);
        aiNavigationManagers[groupID] = gameManager.AddChild($"AINavigationManager {groupID}").Add<AINavigationManager>();
        aiNavigationManagers[groupID].Initialize(MapName, groupID);
    }

    /// <summary>Clears away what was played with before the match.</summary>
    void OnGameStartCountDown(uint groupID)
    {
        PropsOf(groupID)?.DestroyAllInteractablePropAndProp();
        // Carried props go as well, so whatever a player is to bring along must be handed out
        // after this.
        foreach (var puppet in HumanData.GetAllHumanControllerInGroupID(groupID)) puppet.EmptyPockets();
        PropsOf(groupID)?.RefreshSpawnPoints();
        PlacesOf(groupID)?.RefreshSpawnPoints();
    }

    /// <summary>Robots stay on ground that heaves as a whole.</summary>
    void OnAdjustNavmesh(uint groupID, float deltaPos, float deltaAngle)
    {
        if (!nms.Exists() || !goNav.Exists())
        {
            // Without a manager or a surface nothing is kept, and the next call tries again.
            if (!aiNavigationManagers.TryGetValue(groupID, out var manager) || manager.Owner.GetInChildren<NavmeshSurface>() is not { } surface) return;
            (nms, goNav) = (surface, manager.Owner.AddChild(""));
            goNav.Angles = new(0, Keel, 0);
            nms.Owner.SetParent(goNav);
        }
        // The values are absolute, not added to the last ones: an angle of 5 and then 3 leaves the
        // ground at 3, and 0 brings back the turn set above.
        goNav.SetPlace(new(0, deltaPos, 0), Turns.FromAngles(0, Keel, deltaAngle));
    }

    void OnGamePlayerDead(uint groupID, string uniqueID, List<ActorEvents.KillerInfo> killers, bool canRevive)
    {
        if (multiSessionModel.GetPlayerInSession(groupID, uniqueID) is not { } player) return;
        GameEvents.onPlayerBeenKilled?.Invoke(groupID, uniqueID);
        // Without a GameManager the state is null and the comparison false, so the death counts as
        // one in the fight. Up to the count-down canRevive isn't asked.
        if (GameManagerOf(groupID)?.RecentGameState <= GameManager.GameState.CountDown) OnGamePlayerRespawn(groupID, uniqueID);
        else if (canRevive) ShowWhereToReturn(groupID, player);
        else StartRoutine(TakeAway(player.CharacterObject));
    }

    void ShowWhereToReturn(uint groupID, GameMultiSesssionModel.CurrentPlayer player)
    {
        // Only the local player or a guest of the server can be shown the place; for anybody else
        // no point is registered here.
        bool hasScreen = HumanData.IsLocalPlayer(groupID, player.UID) || Server?.GuestOf(player.UID) is not null;
        if (UIFightData.Kind == MatchKind.Practice || !hasScreen || PlacesOf(groupID) is not { } places) return;
        var place = places.RegisterASpawnPoint(player.UID, player.TeamID);
        if (Server is { } server) server.ToOwner(player.UID, new S2CRegisterSpawnPointPosition { spawnPointPosition = place, toShowEffect = true });
        else NetworkEventManager.onClientRegisteredSpawnPointPosition?.Invoke(groupID, player.UID, place, true);
    }

    /// <summary>Whoever fell would fall for ever.</summary>
    static IEnumerator TakeAway(SceneObject? body)
    {
        yield return Wait.Seconds(TimeToLie);
        // The body may have been destroyed during the wait, for instance by a respawn, or may have
        // been null from the start.
        if (body.Exists()) body.Active = false;
    }

    void OnGamePlayerRespawn(uint groupID, string uniqueID)
    {
        if (multiSessionModel.GetPlayerInSession(groupID, uniqueID) is not { } player) return;
        // The old puppet has to go first: DespawnCharacter works on player.CharacterObject, which
        // SpawnCharacter sets to the new one.
        DespawnCharacter(groupID, uniqueID);
        SpawnCharacter(groupID, player);
        if (GameManagerOf(groupID) is not { IsOver: true }) GameEvents.onPlayerRespawn?.Invoke(groupID, uniqueID); // the winners' picture is no return to the fight
    }

    void OnChangePlayerCharacterID(uint groupID, string uniqueID, int characterID)
    {
        // Only the entry changes; the puppet on the stage stays as it is until SpawnCharacter next
        // reads the ID, for instance at a respawn.
        if (multiSessionModel.GetPlayerInSession(groupID, uniqueID) is { } player) player.CharacterID = characterID;
    }
}
