using System.Numerics;
using Knockabout.Engine;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Net;

/// <summary>Makes what appears in a match, by the names that tables and skills use for it.</summary>
public static class NetworkEntityManager
{
    const string Folder = "Entities/";
    const float TowardsViewers = 180;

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

    /// <summary>A puppet that is the player's from here on.</summary>
    public static HumanController CreateCharacter(HumanActor actor, Vector3 position)
    {
        var whole = Templates.Create("Puppets/Puppet");
        whole.Name = actor.GetUserName();
        var puppet = whole.GetInChildren<HumanController>()!;
        puppet.Initialize(actor, onCharacterInitialized: puppet.ReportTransform,
            onCharacterEnergyChanged: puppet.UpdateEnergyValueToUI, onCharacterStaminaChanged: puppet.UpdateStaminaValueToUI);
        puppet._puppet.Stand(position, TowardsViewers);
        puppet.InitAI(actor.GetAIStage());
        return puppet;
    }
}
