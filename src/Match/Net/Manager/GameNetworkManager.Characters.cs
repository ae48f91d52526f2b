using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Net;

/// <summary>Brings the players' puppets into the match and takes them out again.</summary>
public sealed partial class GameNetworkManager
{
    /// <summary>In practice the two stand a few steps apart, after each new start, too.</summary>
    static readonly Vector3 practicePlace = new(-3.6f, 0, -3), dummyPlace = new(0, 0, -3);

    /// <summary>Each life has its own record, which takes over what the one before has earned.</summary>
    internal static HumanActor PushNewPlayerData(uint groupID, GameMultiSesssionModel.VerifyPlayer entry)
    {
        int dance = UIFightData.GetBattleInitView(entry.UID)?.ActionId is > 0 and var chosen ? chosen : entry.actionID; // in practice another puppet has another
        var actor = new HumanActor(groupID, entry.UID, entry.userName, entry.characterID, entry.teamID, (int)UIFightData.RecentGameType,
            BadgesOf(entry.UID), entry.aiStage, dance);
        if (HumanData.GetPlayerData(entry.UID, groupID) is { } before) actor.CopyData(before);
        else HumanData.AddPlayerData(actor, groupID);
        return actor;
    }

    static HumanActor.PlayerAttributeLevel? BadgesOf(string account) =>
        UIFightData.GetBattleInitView(account)?.BadgeLevels is { Length: > 0 } levels ? new(levels) : null;

    internal void SpawnCharacter(uint groupID, GameMultiSesssionModel.CurrentPlayer player)
    {
        if (PlacesOf(groupID) is not { } places) return;
        var actor = PushNewPlayerData(groupID, player.Entry with { characterID = player.CharacterID, aiStage = player.AIStage });
        var (place, side) = UIFightData.RecentGameType == GameManager.GameType.LocalPractice
            ? (places.AboveTheCrowd(actor.IsLocalPlayer ? practicePlace : dummyPlace), 0)
            : places.GetSpawnPoint(player.UID, player.TeamID);
        var puppet = NetworkEntityManager.CreateCharacter(actor, place, Server is null ? NetworkEntityManager.TowardsViewers : TowardsRivals(side));
        player.CharacterObject = puppet.Owner.Parent;
        Server?.LetOthersSee(puppet, player);
        puppet.AllowInput = GameManagerOf(groupID)?.RecentGameState != GameManager.GameState.CountDown;
        if (actor.IsLocalPlayer) TakeControl(puppet);
    }

    /// <summary>People who meet from afar stand face to face, at the kick-off, too: the first side is at the left.</summary>
    static float TowardsRivals(int side) => side switch { 1 => 90, 2 => 270, _ => NetworkEntityManager.TowardsViewers };

    /// <summary>Hands the puppet to whoever sits in front of this machine.</summary>
    public static void TakeControl(HumanController puppet)
    {
        NetworkEventManager.onClientRegisteredSpawnPointPosition?.Invoke(puppet.GetActorGroupID(), puppet.GetActorUID(), Vector3.Zero, false);
        puppet.Owner.Add<HumanInputHandler>().InitializeInput(puppet);
        ActorEvents.OnLocalPlayerBindPlayer?.Invoke(puppet.GetActorGroupID(), puppet.GetActorUID(), puppet.Owner);
    }

    internal void DespawnCharacter(uint groupID, string uniqueID)
    {
        if (multiSessionModel.GetPlayerInSession(groupID, uniqueID) is not { CharacterObject: { } character } player) return;
        if (character.Exists())
        {
            // Off at once: at the end of the tick the next puppet of the same player is there already.
            character.Active = false;
            character.Destroy();
        }
        HumanData.GetPlayerData(uniqueID, groupID)?.ClearEffect();
        Server?.ForgetEffectsOf(uniqueID);
        player.CharacterObject = null;
    }
}
