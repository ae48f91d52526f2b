/*
 * Carries a list of human actors in one message, each passed field by field in the order of the
 * chain, which both ends must share.
 */
namespace Knockabout.Match.Net;

/// <summary>Everybody in the match.</summary>
public sealed class S2CSpawnHumanActor : CustomMessageBase
{
    public List<S2CSpawnSingleHumanActor> actorList = [];

    public override short msgType => MessageType.S2CSpawnHumanActor;

    protected override void Fields(MessageFields fields) => fields.List(ref actorList, actor =>
    {
        // An entry may come in as null; a fresh one is then made to take the fields, and returning
        // it hands it to the list.
        actor ??= new();
        fields.UInt(ref actor.groupID).Ascii(ref actor.uniqueID).UInt(ref actor.netID).UInt(ref actor.charaterID)
            .UInt(ref actor.teamID).Utf8(ref actor.userName).Int(ref actor.actionID);
        return actor;
    });

    public sealed class S2CSpawnSingleHumanActor
    {
        public uint groupID, netID, charaterID, teamID;
        public string uniqueID = "", userName = "";
        public int actionID;
    }
}
