/*
 * Logs a player into a match with an identifier, a character, a name and sixteen attribute levels.
 * The one chain in Fields serves both writing and reading.
 */
using static Knockabout.Match.Actor.HumanActor;

namespace Knockabout.Match.Net;

/// <summary>The login into a match. Who somebody is the connection has told already.</summary>
public sealed class C2SClientReady : CustomMessageBase
{
    public string uniqueID = "", username = "";
    public int characterID;
    public PlayerAttributeLevel playerAttributeLevel = new();

    public override short msgType => MessageType.C2SClientReady;

    protected override void Fields(MessageFields fields)
    {
        var level = playerAttributeLevel;
        // No field names travel, so position alone tells the levels apart: swapping two calls
        // would swap two attributes without an error. The name goes as UTF-8, the identifier as
        // ASCII.
        fields.Ascii(ref uniqueID).Int(ref characterID).Utf8(ref username)
            .Int(ref level.playerLevel).Int(ref level.PATKLevel).Int(ref level.HATKLevel).Int(ref level.CRTLevel)
            .Int(ref level.CDMGLevel).Int(ref level.SKILLGAUGELevel).Int(ref level.HPLevel).Int(ref level.MSPDLevel)
            .Int(ref level.RECOVERLevel).Int(ref level.ACRTLevel).Int(ref level.ACDMGLevel).Int(ref level.bombTypeLevel)
            .Int(ref level.trapTypeLevel).Int(ref level.gunTypeLevel).Int(ref level.equipmentTypeLevel).Int(ref level.buffTypeLevel);
    }
}
