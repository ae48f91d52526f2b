using System.Numerics;
using Knockabout.Match.Events;

namespace Knockabout.Match.Net;

/// <summary>The answer to a login: which match this is, and who the player is in it.</summary>
public sealed class S2CLoginOK : CustomMessageBase
{
    public bool verified, isAudience, isReconnect;
    public string mapName = "";
    public int gameType;
    public uint teamID;
    public int maxPlayers;
    public string uniqueID = "";
    public List<string> readyPlayerUIDList = [];

    public override short msgType => MessageType.S2CLoginOk;

    protected override void Fields(MessageFields fields) => fields
        .Bool(ref verified).Bool(ref isAudience).Bool(ref isReconnect).Ascii(ref mapName).Int(ref gameType).UInt(ref teamID).Int(ref maxPlayers).Ascii(ref uniqueID).Names(ref readyPlayerUIDList);
}

/// <summary>Everybody's short number, as JSON.</summary>
public sealed class S2CActorMappingIDs : CustomMessageBase
{
    public string actorMappingData = "";

    public override short msgType => MessageType.S2CActorMappingIDs;

    protected override void Fields(MessageFields fields) => fields.Utf8(ref actorMappingData);
}

/// <summary>The match may be started.</summary>
public sealed class S2CGameEnableStart : CustomMessageBase
{
    public override short msgType => MessageType.S2CEnableGameStart;

    protected override void Fields(MessageFields fields) { }
}

/// <summary>The count-down begins.</summary>
public sealed class S2CCountDown : CustomMessageBase
{
    public uint countDowntime;

    public override short msgType => MessageType.S2CCountDown;

    protected override void Fields(MessageFields fields) => fields.UInt(ref countDowntime);
}

/// <summary>The fight begins.</summary>
public sealed class S2CGameStart : CustomMessageBase
{
    public uint combatTime;
    public int scoreGoal;

    public override short msgType => MessageType.S2CGameStart;

    protected override void Fields(MessageFields fields) => fields.UInt(ref combatTime).Int(ref scoreGoal);
}

/// <summary>The match is over.</summary>
public sealed class S2CGameFinished : CustomMessageBase
{
    public override short msgType => MessageType.S2CGameFinished;

    protected override void Fields(MessageFields fields) { }
}

/// <summary>The match begins anew.</summary>
public sealed class S2CGameRefreshed : CustomMessageBase
{
    public override short msgType => MessageType.S2CGameRefresh;

    protected override void Fields(MessageFields fields) { }
}

/// <summary>Somebody is out, perhaps for a while only.</summary>
public sealed class S2CPlayerDead : CustomMessageBase
{
    public uint deadPlayerGroupID;
    public string deadPlayerUniqueID = "";
    public List<ActorEvents.KillerInfo> killerInfoList = [];
    public bool canRevive;

    public override short msgType => MessageType.S2CGamePlayerDead;

    protected override void Fields(MessageFields fields) => fields
        .UInt(ref deadPlayerGroupID).Ascii(ref deadPlayerUniqueID).Killers(ref killerInfoList).Bool(ref canRevive);
}

/// <summary>How the match has ended for the player.</summary>
public sealed class S2CPlayerResult : CustomMessageBase
{
    public int battleResult;

    public override short msgType => MessageType.S2CPlayerResult;

    protected override void Fields(MessageFields fields) => fields.Int(ref battleResult);
}

/// <summary>Something has appeared.</summary>
public sealed class S2CSpawnEntity : CustomMessageBase
{
    public Vector3 position, rotation;

    public override short msgType => MessageType.S2CSpawnEntity;

    protected override void Fields(MessageFields fields) => fields.Vector(ref position).Vector(ref rotation);
}

/// <summary>Something is gone.</summary>
public sealed class S2CDespawnEntity : CustomMessageBase
{
    public override short msgType => MessageType.S2CDespawnEntity;

    protected override void Fields(MessageFields fields) { }
}

/// <summary>The number of somebody's new puppet.</summary>
public sealed class S2CActorSetNetID : CustomMessageBase
{
    public uint informationGroupID;
    public string informationUniqueID = "";
    public uint informationNetID;

    public override short msgType => MessageType.S2CActorSetNetID;

    protected override void Fields(MessageFields fields) => fields
        .UInt(ref informationGroupID).Ascii(ref informationUniqueID).UInt(ref informationNetID);
}

/// <summary>Somebody has left, and the puppet with them.</summary>
public sealed class S2CPlayerLogout : CustomMessageBase
{
    public override short msgType => MessageType.S2CPlayerLogout;

    protected override void Fields(MessageFields fields) { }
}

/// <summary>A place is free: log in again.</summary>
public sealed class S2CAskPlayerLogin : CustomMessageBase
{
    public string uniqueID = "";

    public override short msgType => MessageType.S2CAskClientLogin;

    protected override void Fields(MessageFields fields) => fields.Ascii(ref uniqueID);
}

/// <summary>Somebody is ready to begin.</summary>
public sealed class S2CPlayerGameReady : CustomMessageBase
{
    public uint gameReadyPlayerGroupID;
    public string gameReadyPlayerUniqueID = "";

    public override short msgType => MessageType.S2CPlayerGameReady;

    protected override void Fields(MessageFields fields) => fields.UInt(ref gameReadyPlayerGroupID).Ascii(ref gameReadyPlayerUniqueID);
}

/// <summary>The player is back in a match that has gone on meanwhile.</summary>
public sealed class S2CReconnected : CustomMessageBase
{
    public string uniqueID = "";
    public bool verified;
    public int gameState, gameType;
    public uint teamID;
    public bool isAudience;
    public string mapName = "", stateData = "", serverObjects = "";

    public override short msgType => MessageType.S2CReconnected;

    protected override void Fields(MessageFields fields) => fields
        .Ascii(ref uniqueID).Bool(ref verified).Int(ref gameState).Int(ref gameType).UInt(ref teamID).Bool(ref isAudience).Ascii(ref mapName).Ascii(ref stateData).Ascii(ref serverObjects);
}

/// <summary>Where the match stands, and the seconds that are left.</summary>
public sealed class S2CSyncCombatTime : CustomMessageBase
{
    public int gameState;
    public float restTime;

    public override short msgType => MessageType.S2CSyncCombatTime;

    protected override void Fields(MessageFields fields) => fields.Int(ref gameState).Float(ref restTime);
}

/// <summary>The number of the last message that is kept for the player.</summary>
public sealed class S2CSendMessageSequenceID : CustomMessageBase
{
    public int messageSequenceID;

    public override short msgType => MessageType.S2CSendMessageSequenceID;

    protected override void Fields(MessageFields fields) => fields.Int(ref messageSequenceID);
}
