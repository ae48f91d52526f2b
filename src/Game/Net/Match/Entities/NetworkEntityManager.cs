using System.Numerics;
using Knockabout.Engine;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Scenes;
using Knockabout.Game.Actor;
using Knockabout.Game.Puppet;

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
        var whole = new SceneObject(actor.GetUserName()) { LocalPosition = position };
        var body = whole.AddChild("Puppet");
        var rig = body.Add<PuppetRig>();
        body.Add<BehaviourDoll>();
        var character = whole.AddChild("Character");
        var controller = character.Add<HumanController>();
        character.Add<CharacterInteraction>(driver => TakeBody(driver, rig));
        SceneTree.Add(whole);
        controller.Initialize(actor, onCharacterInitialized: controller.ReportTransform);
        return whole;
    }

    static void TakeBody(CharacterInteraction driver, PuppetRig body)
    {
        (driver.selfRagdoll, driver.ball, driver.hips, driver.spine, driver.head) =
            (body, body.ball, body[DetailGroup.Hips], body[DetailGroup.Spine2], body[DetailGroup.Head]);
        (driver.leftHand, driver.leftForeArm, driver.leftUpperArm) =
            (body[DetailGroup.LeftHand], body[DetailGroup.LeftLowerArm], body[DetailGroup.LeftUpperArm]);
        (driver.rightHand, driver.rightForeArm, driver.rightUpperArm) =
            (body[DetailGroup.RightHand], body[DetailGroup.RightLowerArm], body[DetailGroup.RightUpperArm]);
    }
}
