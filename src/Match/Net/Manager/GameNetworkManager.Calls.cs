/*
 * Carries out calls that arrive as a number and a reader with the arguments. At the host,
 * OnCommand finds the sender's player by the connection and looks the number up in commands;
 * button and skill commands are also told to the group. At a player's device, OnRemoteCall finds
 * the object by its netID and hands the call to the player it belongs to, or else to propCalls.
 * Each entry reads its arguments in the order in which they were written, so a changed order or
 * type has to change at the sender, too.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tools;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Props;
using Knockabout.Match.Puppet;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Net;

/// <summary>What objects let each other do across the line, each under a fixed number: a call is one more row here.</summary>
public sealed partial class GameNetworkManager
{
    /// <summary>
    /// Both ends have to agree on these numbers: a received call is looked up by them, and one that
    /// isn't in the table is dropped without an error.
    /// </summary>
    const uint RpcClientOperatingHoldingPropList = 0x76B4CD26, RpcClientStartCountDownImpl = 0x1BB02F32,
        RpcClientDrawLine = 0x68DDA306, RpcClientClone = 0xE15B9501, RpcClientCreateMinePropMeshController = 0xF9357DD1,
        RpcClientCreateMagnetEffect = 0xB517ED1A;

    /// <summary>From the host to the likeness of a prop.</summary>
    static readonly Dictionary<uint, Action<SceneObject, NetworkReader>> propCalls = new()
    {
        [RpcClientOperatingHoldingPropList] = (prop, with) => prop.Get<NetworkBaseProp>()?.SetHolder(HumanData.GetHumanController_client(with.ReadString())),
        [RpcClientDrawLine] = (balloon, with) =>
        {
            // The account is read first, then the limb. Where nobody has that account, the limb
            // isn't read and the balloon stays untied.
            if (HumanData.GetHumanController_client(with.ReadString())?.GetMusleByDetailGroup((DetailGroup)with.ReadPacked()) is { } limb)
                balloon.GetInChildren<BalloonProp>(includeInactive: true)?.TieTo(limb);
        },
        [RpcClientClone] = (doll, with) =>
        {
            // Arguments are evaluated from left to right, so the group is read before the account.
            if (HumanData.GetHumanController(with.ReadPacked(), with.ReadString()) is { } original) doll.Get<CloneSkill>()?.Clone(original);
        },
        [RpcClientCreateMinePropMeshController] = (mine, with) => mine.GetOrAdd<MinePropMeshController>().Init(with.ReadPacked()),
        [RpcClientCreateMagnetEffect] = (prop, with) =>
            EffectEvents.onCreateMagnetParticle?.Invoke(with.ReadPacked(), with.ReadString() is { Length: > 0 } child ? prop.FindDeep(child) ?? prop : prop),
        [RpcClientStartCountDownImpl] = (bomb, with) => GameEvents.onBombTicks?.Invoke(bomb, with.ReadSingle()),
    };

    /// <summary>From a player to their puppet at the host. Whose it is, the connection tells.</summary>
    static readonly Dictionary<uint, Action<HumanController, NetworkReader>> commands = new()
    {
        [InputCommands.InputMove] = (puppet, with) => puppet.Inputindex = Way(with),
        [InputCommands.InputAction] = (puppet, with) =>
        {
            var (button, what) = ((FightButton)with.ReadPacked(), (ButtonEvent)with.ReadPacked());
            // The host's own puppet acts first; the group is then told which button it was.
            HumanInputExtention.HumanAction(puppet, button, what);
            Current?.ToGroup(new S2COnButtonClicked { gameGroupID = puppet.GetActorGroupID(), playerID = puppet.GetActorUID(), buttonID = (int)button, eventID = (int)what });
        },
        [InputCommands.CastSkill] = (puppet, with) => Cast(puppet, ActionType.Action8, S2COnCastSkill.Type.Skill, Way(with)),
        [InputCommands.CastSmallSkill] = (puppet, with) => Cast(puppet, ActionType.Action9_SmallSkill, S2COnCastSkill.Type.SmallSkill, Way(with)),
        [InputCommands.ChangeDirection] = (puppet, with) => puppet._interactionSystem.propDirection = DirectionHelper.GetGroundDirection(Way(with)),
        [InputCommands.ChangePropThrownDistance] = (puppet, with) => puppet._interactionSystem.propDirectionLengthNormalize = Math.Clamp(with.ReadSingle(), 0, 1),
    };

    /// <summary>Aimed and let go in one.</summary>
    static void Cast(HumanController puppet, ActionType skill, S2COnCastSkill.Type type, byte way)
    {
        var aim = DirectionHelper.GetGroundDirection(way);
        // Only X and Z are passed on, as the aim lies on the ground.
        puppet.TriggerAnAction(skill, new(aim.X, aim.Z));
        // The index is sent on instead of the vector, so receivers have to turn it into a
        // direction themselves.
        Current?.ToGroup(new S2COnCastSkill { gameGroupID = puppet.GetActorGroupID(), playerID = puppet.GetActorUID(), type = (int)type, directionIndex = way });
    }

    [NetworkMessageHandler(ObjectMessageType.Command)]
    void OnCommand(NetworkConnection from, CommandCall command)
    {
        Show("Command", command.call);
        // Dropped when the line belongs to no guest, when the guest has no player, or while a
        // robot steers that player: two would otherwise steer one puppet.
        if (guests.Find(g => g.Line == from)?.Player is not { IsSteeredByRobot: false } player) return;
        // Group and account come from the host's own records, so a command can only reach the
        // sender's puppet, whatever its arguments say.
        if (HumanData.GetHumanController(groupID, player.UID) is { } puppet && commands.TryGetValue(command.call, out var act)) act(puppet, command.arguments);
    }

    [NetworkMessageHandler(ObjectMessageType.RemoteCall)]
    void OnRemoteCall(RemoteCall call)
    {
        Show("Call", call.call);
        // A call for something that isn't here, or not yet, is lost; it isn't kept for later.
        if (NetworkIdentity.Find(call.netID) is not { } thing) return;
        // A player's object gets the whole call and looks after the number itself; propCalls is
        // never asked for it.
        if (PlayerOf(thing) is { } player) player.Receive(call);
        else if (propCalls.TryGetValue(call.call, out var act)) act(thing.Owner, call.arguments);
    }

    /// <summary>
    /// Only a display for developers, in eight hex digits: 0x2A is shown as 0000002A. Both handlers
    /// call it before their checks, so dropped calls appear as well.
    /// </summary>
    static void Show(string kind, uint call)
    {
        if (QGGUI.Wants(QGGUI.Group.ClientRpc_And_Command)) QGGUI.Instance.AddTextE($"{kind} {call:X8}", Colour.Rgb(0xFFFF00), duration: 3, QGGUI.Group.ClientRpc_And_Command);
    }

    static byte Way(NetworkReader with)
    {
        uint way = with.ReadPacked();
        // Compared before the cast, because 256 as a byte would be 0 and pass for another
        // direction. The exception comes while the arguments are still being read, so the puppet
        // stays as it was.
        return way <= DirectionHelper.Last ? (byte)way : throw new InvalidDataException($"No stick points to {way}");
    }
}
