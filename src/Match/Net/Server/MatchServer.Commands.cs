/*
 * Turns what arrives from a player's device into deeds of that player's puppet. OnCommand finds
 * the player by the connection, leaves out watchers and puppets that a robot steers, and hands the
 * rest to Obey, which picks the deed by its number and reads the arguments that belong to it.
 * Directions pass through Way before anything happens. Press and Cast act first and then tell the
 * group.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Multiplayer;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Net;

/// <summary>What players let their puppets do; the other end is InputCommands. Whose puppet it is, the connection tells.</summary>
public sealed partial class MatchServer
{
    [NetworkMessageHandler(ObjectMessageType.Command)]
    void OnCommand(NetworkConnection from, CommandCall command)
    {
        NetworkDebuggerExtensions.Command(command.call);
        if (guests.Find(g => g.Line == from)?.Player is not { IsSteeredByRobot: false } player) return;
        if (HumanData.GetHumanController(groupID, player.UID) is { } puppet) Obey(puppet, command.call, command.arguments);
    }

    void Obey(HumanController puppet, uint command, NetworkReader with)
    {
        // A number without a case does nothing.
        switch (command)
        {
            case InputCommands.InputMove: puppet.Inputindex = Way(with); break;
            // Arguments are evaluated from left to right, so the button has to come first in the
            // message and the event second.
            case InputCommands.InputAction: Press(puppet, (FightButton)with.ReadPacked(), (ButtonEvent)with.ReadPacked()); break;
            case InputCommands.CastSkill: Cast(puppet, ActionType.Action8, S2COnCastSkill.Type.Skill, Way(with)); break;
            case InputCommands.CastSmallSkill: Cast(puppet, ActionType.Action9_SmallSkill, S2COnCastSkill.Type.SmallSkill, Way(with)); break;
            case InputCommands.ChangeDirection: puppet._interactionSystem.propDirection = DirectionHelper.GetGroundDirection(Way(with)); break;
            // 1.7 becomes 1 and -0.2 becomes 0.
            case InputCommands.ChangePropThrownDistance: puppet._interactionSystem.propDirectionLengthNormalize = Math.Clamp(with.ReadSingle(), 0, 1); break;
        }
    }

    void Press(HumanController puppet, FightButton button, ButtonEvent what)
    {
        HumanInputExtention.HumanAction(puppet, button, what);
        ToGroup(new S2COnButtonClicked { gameGroupID = groupID, playerID = puppet.GetActorUID(), buttonID = (int)button, eventID = (int)what });
    }

    /// <summary>Aimed and let go in one.</summary>
    void Cast(HumanController puppet, ActionType skill, S2COnCastSkill.Type type, byte way)
    {
        // If the puppet takes no input, the group hears nothing of the cast either.
        if (!puppet.AllowInput) return;
        var aim = DirectionHelper.GetGroundDirection(way);
        puppet.TriggerAnAction(skill, new(aim.X, aim.Z));
        ToGroup(new S2COnCastSkill { gameGroupID = groupID, playerID = puppet.GetActorUID(), type = (int)type, directionIndex = way });
    }

    static byte Way(NetworkReader with)
    {
        uint way = with.ReadPacked();
        // Compared while still a uint: as a byte, 256 would wrap to 0 and pass for a real
        // direction.
        return way <= DirectionHelper.Last ? (byte)way : throw new InvalidDataException($"No stick points to {way}");
    }

    [NetworkMessageHandler(MessageType.C2SRequestServerPlayEmoticonExpression)]
    void OnReceivePlayEmoticonExpression(NetworkConnection from, C2SRequestServerPlayEmoticonExpression request)
    {
        // The UID in the request has to be the sender's own; without a puppet nothing is shown.
        if (guests.Find(g => g.Line == from)?.Player is { } player && request.UID == player.UID) HumanData.GetHumanController(groupID, player.UID)?.ShowSticker(request.expressionID);
    }
}
