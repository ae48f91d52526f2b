/*
 * Gives tests of actors a match to stand in. The constructor fills the shared state in UIFightData
 * and HumanData, and Dispose empties it again. A test calls Join to enter a player in the data,
 * then Enter with that actor to build its body and controller in the scene.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Game.Actor;
using Knockabout.Game.App;
using Knockabout.Game.Match;
using Knockabout.Game.Puppet;

namespace Knockabout.Game.Tests.Actor;

/// <summary>A hosted match of group 1 with nobody in it yet. The player in front of the screen is called "me".</summary>
public abstract class ActorTest : FreshGame
{
    protected ActorTest()
    {
        UIFightData.Role = MatchRole.Hosted;
        UIFightData.SetInfo(1, 0, GameSettings.EFFECTIVE_KILL_TIME_THRESHOLD);
        HumanData.SetCurrentPlayerGroupIDAndUID(1, "me", 1);
    }

    public override void Dispose()
    {
        // This state is static and would be carried into the next test, so it goes before the base
        // class clears up.
        HumanData.Clear();
        StatusManager.ReadStatus(null);
        UIFightData.Role = MatchRole.Client;
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>Everybody is a team of their own unless said otherwise.</summary>
    protected static HumanActor Join(string uid, uint team = 0, GameManager.GameType game = GameManager.GameType.Life)
    {
        // The uid serves as the name too, and group 1 is the one that the constructor chose.
        var actor = new HumanActor(1, uid, uid, 10009, team, (int)game);
        HumanData.AddPlayerData(actor, 1);
        return actor;
    }

    /// <summary>A character in the scene, with a body to be acted on.</summary>
    protected static HumanController Enter(HumanActor actor)
    {
        // The order matters: the rig has to exist before CharacterInteraction is given its parts,
        // and the body is in place before the controller is added and initialized.
        var whole = SceneTree.Create(actor._uniqueID);
        var rig = whole.AddChild("Puppet");
        var puppet = rig.Add<PuppetRig>();
        rig.Add<BehaviourDoll>();
        var character = whole.AddChild("Character");
        character.Add<CharacterInteraction>(driver => TakeBody(driver, puppet));
        var controller = character.Add<HumanController>();
        controller.Initialize(actor);
        controller.ReportTransform();
        return controller;
    }

    /// <summary>
    /// Hands the rig's parts to the driver one by one; the spine is taken from Spine2.
    /// </summary>
    static void TakeBody(CharacterInteraction driver, PuppetRig puppet)
    {
        (driver.selfRagdoll, driver.ball, driver.hips, driver.spine, driver.head) =
            (puppet, puppet.ball, puppet[DetailGroup.Hips], puppet[DetailGroup.Spine2], puppet[DetailGroup.Head]);
        (driver.leftHand, driver.leftForeArm, driver.leftUpperArm) =
            (puppet[DetailGroup.LeftHand], puppet[DetailGroup.LeftLowerArm], puppet[DetailGroup.LeftUpperArm]);
        (driver.rightHand, driver.rightForeArm, driver.rightUpperArm) =
            (puppet[DetailGroup.RightHand], puppet[DetailGroup.RightLowerArm], puppet[DetailGroup.RightUpperArm]);
    }
}
