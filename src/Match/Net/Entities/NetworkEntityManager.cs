using System.Numerics;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Scenes;
using Knockabout.Engine;
using Knockabout.Match.Actor;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Net;

/// <summary>Makes what appears in a match, by the names that tables and skills use for it.</summary>
public static class NetworkEntityManager
{
    const string Folder = "Entities/";
    const float TowardsViewers = 180;

    /// <summary>Instead of a template's name: a player's puppet.</summary>
    internal const string Player = "PLAYER";

    /// <summary>Nothing, and one line in the log, where no template has that name.</summary>
    public static SceneObject? ManualGenerateItem(string id, Vector3 position, Quaternion rotation, uint groupID)
    {
        if (!Assets.Exists(Folder + id))
        {
            Log.ErrorOnce($"No entity is called {id}");
            return null;
        }
        var made = Templates.Build(Folder + id);
        made.SetPlace(position, rotation);
        SceneTree.Add(made);
        CollisionManager.AddGroupGameObject(groupID, made);
        if (UIFightData.Role != MatchRole.Server) return made;

        NetworkIdentity.Give(made, id);
        made.Add<NetworkBaseProp>();
        return made;
    }

    /// <summary>Looks like what the host has under that name, and does nothing by itself.</summary>
    internal static SceneObject? MakeLikeness(string id, Vector3 position, Quaternion rotation)
    {
        if (!Assets.Exists(Folder + id))
        {
            Log.ErrorOnce($"No entity is called {id}");
            return null;
        }
        var made = Templates.Build(Folder + id);
        NetworkBaseProp.Tame(made);
        made.SetPlace(position, rotation);
        SceneTree.Add(made);
        made.Add<NetworkBaseProp>();
        made.Snap();
        return made;
    }

    /// <summary>A puppet that is the player's from here on.</summary>
    /// <param name="isShown">It is simulated elsewhere.</param>
    public static HumanController CreateCharacter(HumanActor actor, Vector3 position, bool isShown = false)
    {
        var whole = Templates.Create("Puppets/Puppet");
        whole.Name = actor.GetUserName();
        var puppet = whole.GetInChildren<HumanController>()!;
        if (GameNetworkManager.Current?.Server is { } match)
        {
            puppet.Initialize(actor, puppet.ReportTransform, (seconds, size, _) => match.OnEnlarged(puppet, seconds, size),
                energy => match.OnEnergyChanged(puppet, energy), stamina => match.OnStaminaChanged(puppet, stamina));
        }
        else puppet.Initialize(actor, onCharacterInitialized: puppet.ReportTransform,
            onCharacterEnergyChanged: puppet.UpdateEnergyValueToUI, onCharacterStaminaChanged: puppet.UpdateStaminaValueToUI);
        puppet._puppet.Stand(position, TowardsViewers);
        CollisionManager.AddGroupGameObject(actor.GetGroupID(), whole);
        if (isShown) NetworkBasePlayer.Bind(puppet, isShown);
        else puppet.InitAI(actor.GetAIStage());
        return puppet;
    }
}
