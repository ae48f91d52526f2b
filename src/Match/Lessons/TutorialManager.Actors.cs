using System.Collections;
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Props;

namespace Knockabout.Match.Lessons;

/// <summary>Brings the player, Pete and their things to the lawn, moves them and takes them away.</summary>
public sealed partial class TutorialManager
{
    const string PlayerTemplate = "Tutorial/TutorialPlayer";

    /// <summary>So many points a second a knocked-out beginner wakes by himself.</summary>
    const float PlayerWakes = 50;

    const float FromMiddle = 5, SecondsToMine = 5, SecondsWithBomb = 1.6f;
    static readonly Vector3 startPlace = new(0, 5, -2), overMiddle = new(0, 6, 0);

    /// <summary>Where a beginner's prop gets lost with him, or the energy that he drank, he fetches a new one.</summary>
    static readonly string[] needProp = ["UseItem", "CastBomb", "EnergyFull", "CastSkill"];

    readonly Dictionary<string, SceneObject> objectsByKey = [];

    /// <summary>Pete shall stay where he is as soon as he stands.</summary>
    bool fixNPC;
    bool isPlayerGone, isNpcGone;

    /// <summary>How Pete came last.</summary>
    Action? bringNpc;

    /// <summary>The last one in which the player had to find a box.</summary>
    int stepWithBox;

    static HumanController? ControllerOf(string playerUID) => HumanData.GetHumanController(TUTORIAL_PLAYER_GROUPID, playerUID);

    void CreatePrefab(string template, Vector3 place, string key)
    {
        var made = Make(template, place);
        if (key is not "" && !objectsByKey.TryAdd(key, made) && !objectsByKey[key].Exists()) objectsByKey[key] = made;
    }

    void DestroyPrefab(string key)
    {
        if (objectsByKey.Remove(key, out var thing)) thing.Destroy();
    }

    static SceneObject Make(string template, Vector3 place)
    {
        var made = Templates.Build(template);
        made.Position = place;
        SceneTree.Add(made);
        return made;
    }

    void CreateNpc(string template, Vector3? place)
    {
        if (place is not { } found) return;
        RemovePlayer(NPCUID);
        Make(template, found);
        bringNpc = () => CreateNpc(template, found);
    }

    /// <summary>A quarter turn around the middle from the player.</summary>
    static Vector3? BesidePlayer()
    {
        if (Player is not { } player) return null;
        var side = new Vector3(player.Position.Z, 0, -player.Position.X).Unit * FromMiddle;
        return side with { Y = player.Position.Y };
    }

    /// <summary>Level with the banana, so that he walks straight onto it, and not from where the player would stand in his way.</summary>
    static Vector3 BeyondBanana()
    {
        const float Way = 3, Edge = 6.4f;
        var banana = SceneTree.FindAny<MineProp>()?.Position ?? default;
        bool isPlayerLeft = Player?.Position.X < banana.X;
        return new(Math.Clamp(banana.X + (isPlayerLeft ? Way : -Way), -Edge, Edge), startPlace.Y, banana.Z);
    }

    /// <summary>The body and what is known of it: the next one of that name begins afresh.</summary>
    static void RemovePlayer(string playerUID)
    {
        if (ControllerOf(playerUID) is { } puppet)
        {
            puppet.ShowHUD(false);
            if (puppet.Owner.GetInParents<NetworkOfflinePlayer>() is { } player)
            {
                // Off at once: at the end of the tick the next puppet of the same name is there already.
                player.Owner.Active = false;
                player.Owner.Destroy();
            }
        }
        HumanData.RemoveHumanData(TUTORIAL_PLAYER_GROUPID, playerUID);
    }

    void ClearTutorial()
    {
        EndStep();
        RemovePlayer(PLAYER_UID);
        RemovePlayer(NPCUID);
        HumanData.Clear(TUTORIAL_PLAYER_GROUPID);
    }

    void OnCharacterInitialized(string playerUID)
    {
        if (playerUID != PLAYER_UID) return;
        ShowControls();
        Player?.SetKnockOutRecoverRate(PlayerWakes);
    }

    /// <summary>In the middle of the match's own work on a death nobody can be taken away. Pete is missed only where he was to stay.</summary>
    void OnPlayerDead(uint groupID, string playerUID)
    {
        isPlayerGone |= playerUID == PLAYER_UID;
        isNpcGone |= playerUID == NPCUID && fixNPC;
    }

    void BringNpcBack()
    {
        isNpcGone = false;
        bringNpc?.Invoke();
    }

    void BringPlayerBack()
    {
        isPlayerGone = false;
        RemovePlayer(PLAYER_UID);
        Make(PlayerTemplate, startPlace);
        var orders = LessonCommand.Read(operatingTutorial?.Event ?? "").ToList();
        bool lacksProp = orders.Exists(order => order.Word == "CreateCounter" && needProp.Contains(order.Arguments[0]));
        if (!lacksProp) return;
        if (orders.Exists(order => order.Word == "AutoTime")) EventSuccess(); // it was a gift, and nothing depends on it
        else if (stepWithBox > 0) ExecuteTutorial(stepWithBox);
    }

    /// <summary>He has feet on the ground from birth, so they have to be at rest and near it as well; and who is pinned before he is up never gets up.</summary>
    void PinWhoStands()
    {
        const float AtRest = 0.5f, Standing = 1, Upright = 0.9f;
        if (!fixNPC || Npc is not { } pete || !pete.IsGrounded()) return;
        var driver = pete._interactionSystem;
        bool isOnGround = PhysicsQueries.Ray(driver.hips.Position, -Vector3.UnitY, Standing, Layers.Mask("Ground", "Static", "StaticGrab"), out _);
        if (!isOnGround || driver.GetBodyUp().Y < Upright || driver.hips.body.Velocity.Length() > AtRest) return;
        foreach (var leg in Legs(pete)) leg.Add<ConfigurableJoint>(joint => joint.angularMotion = JointMotion.Free);
        fixNPC = false;
    }

    /// <summary>Not before the last blow has died away, or it would throw him off the lawn.</summary>
    void FreeNpcSoon()
    {
        const float BlowLasts = 0.7f;
        CallAfter(BlowLasts, FreeNpc);
        leftovers += FreeNpc;
    }

    void FreeNpc()
    {
        fixNPC = false;
        if (Npc is not { } pete) return;
        foreach (var leg in Legs(pete))
            foreach (var joint in leg.GetAll<ConfigurableJoint>().Where(joint => joint.connectedBody is null)) joint.Destroy();
    }

    static SceneObject[] Legs(HumanController puppet) => [puppet._interactionSystem.leftLeg.Owner, puppet._interactionSystem.rightLeg.Owner];

    static void LiftNpcToCentre()
    {
        if (Npc is { } pete) pete._puppet.Stand(overMiddle, yaw: 180);
    }

    void WalkToBanana(string playerUID)
    {
        if (ControllerOf(playerUID) is { } walker && SceneTree.FindAny<MineProp>() is { } mine)
            StartRoutine(Walk(playerUID, mine.Position - walker.Position, SecondsToMine));
    }

    /// <summary>Takes the bomb out of the pocket and carries it towards the player.</summary>
    IEnumerator CarryBomb(string playerUID)
    {
        if (ControllerOf(playerUID) is not { } carrier || Player is not { } player) return Enumerable.Empty<object>().GetEnumerator();
        carrier.CmdHumanActorAction6();
        return Walk(playerUID, player.Position - carrier.Position, SecondsWithBomb);
    }

    /// <summary>The stick has to be held all the way, or the puppet stands still.</summary>
    /// <param name="way">Nothing for straight on.</param>
    IEnumerator Walk(string playerUID, Vector3 way, float seconds)
    {
        if (ControllerOf(playerUID) is not { } walker) yield break;
        bool isPlayer = playerUID == PLAYER_UID;
        inPlayerAutoMove = isPlayer;
        leftovers += Stop;
        if (way.Flat == default) way = walker._interactionSystem.direction;
        byte index = way.Flat == default ? (byte)0 : DirectionHelper.GetIndex(Vector2.Normalize(new(way.X, way.Z)));
        for (float time = 0; time < seconds && walker.Exists(); time += Clock.FrameTime)
        {
            walker.Inputindex = index;
            yield return null;
        }
        Stop();

        void Stop()
        {
            if (isPlayer) inPlayerAutoMove = false;
            if (walker.Exists()) walker.Inputindex = 0;
        }
    }
}
