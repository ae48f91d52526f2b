using System.Numerics;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Scenes;
using Knockabout.Engine;
using Knockabout.Match.Events;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Actor;

/// <summary>Makes what appears in a match, by the names that tables and skills use for it.</summary>
public static class NetworkEntityManager
{
    const string Folder = "Entities/";
    public const float TowardsViewers = 180;

    /// <summary>Nothing, and one line in the log, where no template has that name.</summary>
    public static SceneObject? ManualGenerateItem(string id, Vector3 position, Quaternion rotation, uint groupID)
    {
        if (Build(id) is not { } made) return null;
        made.SetPlace(position, rotation);
        SceneTree.Add(made);
        CollisionManager.AddGroupGameObject(groupID, made);
        GameEvents.onThingMade?.Invoke(made, id);
        return made;
    }

    /// <summary>Not in the scene yet.</summary>
    internal static SceneObject? Build(string id)
    {
        if (Assets.Exists(Folder + id)) return Templates.Build(Folder + id);
        Log.ErrorOnce($"No entity is called {id}");
        return null;
    }

    /// <summary>A puppet that is the player's from here on.</summary>
    /// <param name="isShown">It is simulated elsewhere.</param>
    public static HumanController CreateCharacter(HumanActor actor, Vector3 position, float yaw = TowardsViewers, bool isShown = false)
    {
        var whole = Templates.Create("Puppets/Puppet");
        whole.Name = actor.GetUserName();
        var puppet = whole.GetInChildren<HumanController>()!;
        puppet.Initialize(actor, puppet.ReportTransform, (seconds, size, _) => ActorEvents.OnCharacterEnlarge?.Invoke(puppet, seconds, size),
            puppet.UpdateEnergyValueToUI, puppet.UpdateStaminaValueToUI);
        puppet.Owner.Position = position; // whoever appears in the same tick keeps clear of it
        puppet._puppet.Stand(position, yaw);
        CollisionManager.AddGroupGameObject(actor.GetGroupID(), whole);
        if (!isShown) puppet.InitAI(actor.GetAIStage());
        return puppet;
    }
}
