using System.Numerics;
using Knockabout.Engine;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Scenes;
using Knockabout.Game.Actor;

namespace Knockabout.Game.Net;

/// <summary>Makes what appears in a match, by the names that tables and skills use for it.</summary>
public static class NetworkEntityManager
{
    const string Folder = "Entities/";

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
        return made;
    }

    /// <summary>A puppet with its body, its reflexes and the controller that makes it the player's.</summary>
    public static SceneObject CreateCharacter(HumanActor actor, Vector3 position)
    {
        var whole = Templates.Build("Puppets/Puppet");
        (whole.Name, whole.LocalPosition) = (actor.GetUserName(), position);
        SceneTree.Add(whole);
        var controller = whole.GetInChildren<HumanController>()!;
        controller.Initialize(actor, onCharacterInitialized: controller.ReportTransform);
        controller.InitAI(actor._aiStage);
        return whole;
    }
}
