/*
 * Carries a dictionary of numbers by name as one JSON text, which is made before the by-ref call
 * and parsed again after it.
 */
using System.Text.Json;

namespace Knockabout.Match.Net;

/// <summary>Everybody's number in the voice room.</summary>
public sealed class S2COnUpdateVoiceRoomMemberID : CustomMessageBase
{
    public Dictionary<string, int> dic = [];

    public override short msgType => MessageType.S2COnUpdateVoiceRoomMemberID;

    protected override void Fields(MessageFields fields)
    {
        string text = JsonSerializer.Serialize(dic);
        fields.Ascii(ref text);
        try
        {
            // The JSON text null gives an empty dictionary, as text that won't parse does, so dic
            // isn't left null.
            dic = JsonSerializer.Deserialize<Dictionary<string, int>>(text) ?? [];
        }
        catch (JsonException)
        {
            dic = [];
        }
    }
}
