namespace Knockabout.Match.Net;

/// <summary>Begin the match, whoever is there.</summary>
public sealed class C2SRequestStartSession : CustomMessageBase
{
    public override short msgType => MessageType.C2SRequestStartSession;

    protected override void Fields(MessageFields fields) { }
}

/// <summary>Let the player take part.</summary>
public sealed class C2SRequestSpawnPlayer : CustomMessageBase
{
    public string uniqueID = "";

    public override short msgType => MessageType.C2SRequestSpawnPlayer;

    protected override void Fields(MessageFields fields) => fields.Ascii(ref uniqueID);
}

/// <summary>Bring the player back.</summary>
public sealed class C2SRequestServerToRespawn : CustomMessageBase
{
    public string uniqueID = "";

    public override short msgType => MessageType.C2SRequestServerToRespawn;

    protected override void Fields(MessageFields fields) => fields.Ascii(ref uniqueID);
}

/// <summary>All that the match has is here; the player can begin.</summary>
public sealed class C2SRequestLoadedAndReady : CustomMessageBase
{
    public string uniqueID = "";

    public override short msgType => MessageType.C2SRequestServerLoadedAndReady;

    protected override void Fields(MessageFields fields) => fields.Ascii(ref uniqueID);
}

/// <summary>The map stands: send what is on it.</summary>
public sealed class C2SRequestSpawnConnectionObject : CustomMessageBase
{
    public string uniqueID = "";

    public override short msgType => MessageType.C2SRequestSpawnConnectionObject;

    protected override void Fields(MessageFields fields) => fields.Ascii(ref uniqueID);
}

/// <summary>Everything up to this number has come.</summary>
public sealed class C2SClientResponseMessageSequenceID : CustomMessageBase
{
    public int messageSequenceID;

    public override short msgType => MessageType.C2SClientResponseMessageSequenceID;

    protected override void Fields(MessageFields fields) => fields.Int(ref messageSequenceID);
}

/// <summary>Developers' request: kill my own puppet.</summary>
public sealed class C2SRequestServerKillSelf : CustomMessageBase
{
    public string uniqueID = "";

    public override short msgType => MessageType.C2SRequestServerKillSelf;

    protected override void Fields(MessageFields fields) => fields.Ascii(ref uniqueID);
}

/// <summary>Developers' request: a box with that prop.</summary>
public sealed class C2SRequestServerManuallySpawnProp : CustomMessageBase
{
    public int propID;

    public override short msgType => MessageType.C2SRequestServerManuallySpawnProp;

    protected override void Fields(MessageFields fields) => fields.Int(ref propID);
}

/// <summary>Developers' request: cast a skill.</summary>
public sealed class C2SRequestServerCastSkill : CustomMessageBase
{
    public uint skillID;

    public override short msgType => MessageType.C2SRequestServerCastSkill;

    protected override void Fields(MessageFields fields) => fields.UInt(ref skillID);
}

/// <summary>Show an emoticon over my puppet.</summary>
public sealed class C2SRequestServerPlayEmoticonExpression : CustomMessageBase
{
    public string UID = "";
    public int expressionID;

    public override short msgType => MessageType.C2SRequestServerPlayEmoticonExpression;

    protected override void Fields(MessageFields fields) => fields.Ascii(ref UID).Int(ref expressionID);
}

/// <summary>Say everything again.</summary>
public sealed class C2SRequestServerToForceSync : CustomMessageBase
{
    public override short msgType => MessageType.C2SRequestServerToForceSync;

    protected override void Fields(MessageFields fields) { }
}

/// <summary>My number in the voice room.</summary>
public sealed class C2SRequestServerOnPlayerJoinVoiceRoom : CustomMessageBase
{
    public string UID = "";
    public int memberID;

    public override short msgType => MessageType.C2SRequestServerOnPlayerJoinVoiceRoom;

    protected override void Fields(MessageFields fields) => fields.Ascii(ref UID).Int(ref memberID);
}
