/*
 * Carries out what remote players order their puppets to do. OnCommand matches the connection to a
 * guest, finds that player's puppet in the match played here, and runs the entry of the commands
 * table that fits the call's number. The entry reads its own arguments from the reader, so their
 * order there has to match what the sender wrote. Buttons and casts are then echoed to the group.
 * Emoticons come as a message of their own, but the puppet is found by the connection in the same
 * way.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Multiplayer;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Net;

/// <summary>What players let their puppets do from elsewhere; the other end is InputCommands. Whose puppet it is, the connection tells.</summary>
public sealed partial class GameNetworkManager
{
    static readonly Dictionary<uint, Action<HumanController, NetworkReader>> commands = new()
    {
        [InputCommands.InputMove] = (puppet, with) => puppet.Inputindex = Way(with),
        [InputCommands.InputAction] = (puppet, with) =>
        {
            // The parts of the tuple are evaluated from left to right, so the button is read
            // before the event.
            var (button, what) = ((FightButton)with.ReadPacked(), (ButtonEvent)with.ReadPacked());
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
        // The stick position becomes a direction on the ground, whose X and Z make the
        // two-dimensional aim. The echo carries the one-byte position instead of the vector.
        var aim = DirectionHelper.GetGroundDirection(way);
        puppet.TriggerAnAction(skill, new(aim.X, aim.Z));
        Current?.ToGroup(new S2COnCastSkill { gameGroupID = puppet.GetActorGroupID(), playerID = puppet.GetActorUID(), type = (int)type, directionIndex = way });
    }

    static byte Way(NetworkReader with)
    {
        // The range is checked on the whole number, before the cast: 256 cut to a byte would be 0
        // and pass for a real direction.
        uint way = with.ReadPacked();
        return way <= DirectionHelper.Last ? (byte)way : throw new InvalidDataException($"No stick points to {way}");
    }

    [NetworkMessageHandler(ObjectMessageType.Command)]
    void OnCommand(NetworkConnection from, CommandCall command)
    {
        NetworkDebuggerExtensions.Command(command.call);
        // The pattern also fails on null, so a connection without a guest, a guest without a
        // player and a player whom a robot steers all end here.
        if (guests.Find(g => g.Line == from)?.Player is not { IsSteeredByRobot: false } player) return;
        // A command is dropped silently if the player has no puppet or the table has no such
        // number.
        if (HumanData.GetHumanController(groupID, player.UID) is { } puppet && commands.TryGetValue(command.call, out var act)) act(puppet, command.arguments);
    }

    [NetworkMessageHandler(MessageType.C2SRequestServerPlayEmoticonExpression)]
    void OnReceivePlayEmoticonExpression(NetworkConnection from, C2SRequestServerPlayEmoticonExpression request)
    {
        // The UID in the request is only compared; the puppet is looked up by the connection's own
        // player.
        if (guests.Find(g => g.Line == from)?.Player is { } player && request.UID == player.UID) HumanData.GetHumanController(groupID, player.UID)?.ShowSticker(request.expressionID);
    }
}
