using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tools;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Net;

/// <summary>How soon the host has done what the player's buttons ask for.</summary>
public sealed partial class MatchClient
{
    const float SecondsToRead = 3;

    double pressedAt;

    /// <summary>Seconds from the last press of a button until the host's answer was here.</summary>
    public double AnswerTime { get; private set; }

    [NetworkMessageHandler(MessageType.S2COnButtonClicked)]
    void OnButtonClicked(S2COnButtonClicked m) => NoteAnswer(m.playerID, $"{(FightButton)m.buttonID} {(ButtonEvent)m.eventID}");

    [NetworkMessageHandler(MessageType.S2COnCastSkill)]
    void OnCastSkill(S2COnCastSkill m) => NoteAnswer(m.playerID, $"{(S2COnCastSkill.Type)m.type} {m.directionIndex}");

    void NoteAnswer(string playerUID, string what)
    {
        if (playerUID != HumanData.currentPlayerUID) return;
        AnswerTime = Clock.RealTime - pressedAt;
        if (QGGUI.Wants(QGGUI.Group.ClientRpc_And_Command)) QGGUI.Instance.AddTextE($"{what}: answered after {AnswerTime * 1000:0} ms", Colour.Rgb(0xFFFF00), SecondsToRead, QGGUI.Group.ClientRpc_And_Command);
    }
}
