/*
 * Reports what happens to players and teams during a match: returns, kills, stamina, skills,
 * statuses, faces and the echoes of input. The head from CustomMessageBase names the match and, by
 * a short number, the player; Fields adds what is special to the message, in one chain for both
 * directions. Changing the order or type of a call changes the format for both ends. Several
 * messages also carry full identifiers or a group number beside the head. The button and skill
 * echoes are filled by the command handlers of GameNetworkManager.
 */
using System.Numerics;
using Knockabout.Match.Events;

namespace Knockabout.Match.Net;

/// <summary>The player is back.</summary>
public sealed class S2CPlayerRespawn : CustomMessageBase
{
    public override short msgType => MessageType.S2CPlayerRespawn;

    /// <summary>
    /// Nothing to add: the type says what happened and the head says to whom. The method is
    /// abstract in the base and has to be there even when empty.
    /// </summary>
    protected override void Fields(MessageFields fields) { }
}

/// <summary>Overtime, in seconds.</summary>
public sealed class S2CStartSuddenDeath : CustomMessageBase
{
    /// <summary>
    /// A length of time, not a moment, so it needs no conversion between clocks.
    /// </summary>
    public float suddenDeathTime;

    public override short msgType => MessageType.S2CStartSuddenDeath;

    protected override void Fields(MessageFields fields) => fields.Float(ref suddenDeathTime);
}

/// <summary>A line for the kill feed.</summary>
public sealed class S2CSpecialKillEvent : CustomMessageBase
{
    public int specialKillEventID;
    /// <summary>
    /// Travels as a count, then an identifier, a type and a parameter for each killer: two killers
    /// give the number 2 and six values. Reading puts a new list in this field, and an empty one
    /// arrives as an empty list.
    /// </summary>
    public List<ActorEvents.KillerInfo> killerInfoList = [];
    public string killedUID = "";
    public int bountyValue;

    public override short msgType => MessageType.S2CSpecialKillEvent;

    protected override void Fields(MessageFields fields) => fields
        .Int(ref specialKillEventID).Killers(ref killerInfoList).Ascii(ref killedUID).Int(ref bountyValue);
}

/// <summary>A power prop is on its way.</summary>
public sealed class S2CPowerPropSpawnInfo : CustomMessageBase
{
    public int type;
    public float duration;

    public override short msgType => MessageType.S2CPowerPropSpawnInfo;

    protected override void Fields(MessageFields fields) => fields.Int(ref type).Float(ref duration);
}

/// <summary>Where the player will come back.</summary>
public sealed class S2CRegisterSpawnPointPosition : CustomMessageBase
{
    public Vector3 spawnPointPosition;
    public bool toShowEffect;

    public override short msgType => MessageType.S2CRegisterSpawnPointPosition;

    protected override void Fields(MessageFields fields) => fields.Vector(ref spawnPointPosition).Bool(ref toShowEffect);
}

/// <summary>What skills have done to somebody.</summary>
public sealed class S2CActorSkillStatusBuffer : CustomMessageBase
{
    /// <summary>
    /// Packed by another piece of code and opaque here: its length goes first, then the bytes as
    /// they are. It must not be null when written, since its length is asked for.
    /// </summary>
    public byte[] activeSkillStatus = [];

    public override short msgType => MessageType.S2CSkillStatusChanged;

    protected override void Fields(MessageFields fields) => fields.Bytes(ref activeSkillStatus);
}

/// <summary>What somebody is doing; see StatusMirror.</summary>
public sealed class S2CActorBasicStatusBuffer : CustomMessageBase
{
    /// <summary>
    /// Thirty-two bits that travel as one number, so the whole state is replaced at once, not a
    /// single flag.
    /// </summary>
    public uint basicStatsBitField;

    public override short msgType => MessageType.S2CBasicStatusChanged;

    protected override void Fields(MessageFields fields) => fields.UInt(ref basicStatsBitField);
}

/// <summary>Somebody makes a face.</summary>
public sealed class S2CActorRoleExpression : CustomMessageBase
{
    public int expressionID;

    public override short msgType => MessageType.S2CActorRoleExpression;

    protected override void Fields(MessageFields fields) => fields.Int(ref expressionID);
}

/// <summary>A team lacks only a few points.</summary>
public sealed class S2CTeamNearVictoryInfo : CustomMessageBase
{
    public int teamID, restPoint;

    public override short msgType => MessageType.S2CTeamNearVictoryInfo;

    protected override void Fields(MessageFields fields) => fields.Int(ref teamID).Int(ref restPoint);
}

/// <summary>How awake somebody is, and what a blow took.</summary>
public sealed class S2CPlayerStaminaChange : CustomMessageBase
{
    /// <summary>
    /// The new value is sent along with the loss, so a receiver can set the stamina without adding
    /// up earlier messages.
    /// </summary>
    public float newStamina, damagedStamina;
    public bool isACriticalHit;

    public override short msgType => MessageType.S2CPlayerStaminaChange;

    protected override void Fields(MessageFields fields) => fields.Float(ref newStamina).Float(ref damagedStamina).Bool(ref isACriticalHit);
}

/// <summary>Somebody shows an emoticon.</summary>
public sealed class S2CEmoticonExpression : CustomMessageBase
{
    /// <summary>
    /// Names the actor in full, beside the short number in the head.
    /// </summary>
    public string actorUID = "";
    public int expressionID;

    public override short msgType => MessageType.S2CEmoticonExpression;

    protected override void Fields(MessageFields fields) => fields.Ascii(ref actorUID).Int(ref expressionID);
}

/// <summary>Kick-off.</summary>
public sealed class S2CStartKickBall : CustomMessageBase
{
    public override short msgType => MessageType.S2CStartKickBall;

    /// <summary>
    /// The head alone makes up this message; its type is the whole news.
    /// </summary>
    protected override void Fields(MessageFields fields) { }
}

/// <summary>What the player has, for somebody who comes back.</summary>
public sealed class S2CPlayerMsg : CustomMessageBase
{
    public float energy;
    public int prop1ID, prop2ID;

    public override short msgType => MessageType.S2CPlayerMsg;

    protected override void Fields(MessageFields fields) => fields.Float(ref energy).Int(ref prop1ID).Int(ref prop2ID);
}

/// <summary>The echo of somebody's button.</summary>
public sealed class S2COnButtonClicked : CustomMessageBase
{
    /// <summary>
    /// Filled from the puppet that acted, as is playerID. These are fields of their own and don't
    /// set groupID or playerSessionID in the head.
    /// </summary>
    public uint gameGroupID;
    public string playerID = "";
    /// <summary>
    /// The numeric values of FightButton and ButtonEvent. Both ends need the same numbering of
    /// these enums.
    /// </summary>
    public int buttonID, eventID;

    public override short msgType => MessageType.S2COnButtonClicked;

    protected override void Fields(MessageFields fields) => fields.UInt(ref gameGroupID).Ascii(ref playerID).Int(ref buttonID).Int(ref eventID);
}

/// <summary>The echo of somebody's skill.</summary>
public sealed class S2COnCastSkill : CustomMessageBase
{
    /// <summary>
    /// Sent as its number: Skill is 0, SmallSkill 1, Direction 2. A new kind belongs at the end,
    /// because one put in between would renumber those after it.
    /// </summary>
    public enum Type { Skill, SmallSkill, Direction }

    public uint gameGroupID;
    public string playerID = "";
    public int type;
    /// <summary>
    /// The stick position as the player sent it, already checked against DirectionHelper.Last by
    /// the command handler. The receiver has to turn it into a direction itself.
    /// </summary>
    public byte directionIndex;

    public override short msgType => MessageType.S2COnCastSkill;

    protected override void Fields(MessageFields fields) => fields.UInt(ref gameGroupID).Ascii(ref playerID).Int(ref type).Byte(ref directionIndex);
}
