/*
 * Tells players what to show and play: effects in the world or on bodies, sounds, and shapes for
 * developers. Each message lists its own fields in one chain, which CustomMessageBase runs after
 * the common head, both to write and to read. The order of a chain is therefore the wire format,
 * and both ends must change together. Times of creation go through Age and arrive as elapsed
 * seconds, while durations go as plain floats. A float that isn't finite makes the reading throw.
 */
using System.Numerics;

namespace Knockabout.Match.Net;

/// <summary>An effect at a place.</summary>
public sealed class S2CCreateEffectAtPosition : CustomMessageBase
{
    public string prefabName = "";
    public Vector3 position, rotation;
    public float size;
    public bool setColor;
    public Vector4 color;
    /// <summary>
    /// Also found in S2CDestroyEffect, which carries no other field of its own to say which effect
    /// ends.
    /// </summary>
    public uint effectUID;
    /// <summary>
    /// On the sender a moment on its own clock, after reading the age in seconds: created at 12.0
    /// and written at 12.5, it arrives as 0.5. Code that handles a received message must not
    /// subtract it from the clock again.
    /// </summary>
    public float createTime;

    public override short msgType => MessageType.S2CCreateEffectAtPosition;

    /// <summary>
    /// The colour travels even if setColor is false, so the fields behind it keep their place; its
    /// four floats have to be finite in that case too.
    /// </summary>
    protected override void Fields(MessageFields fields) => fields
        .Ascii(ref prefabName).Vector(ref position).Vector(ref rotation).Float(ref size).Bool(ref setColor).Colour(ref color).UInt(ref effectUID).Age(ref createTime);
}

/// <summary>Somebody burns, freezes or fades.</summary>
public sealed class S2CChangePlayerFx : CustomMessageBase
{
    public uint stateEnum;
    public bool showFx;
    public string extraParam = "";
    /// <summary>
    /// Becomes an age on reading, so a receiver can tell how far the state has already run.
    /// </summary>
    public float createTime;

    public override short msgType => MessageType.S2CChangePlayerFx;

    protected override void Fields(MessageFields fields) => fields.UInt(ref stateEnum).Bool(ref showFx).Ascii(ref extraParam).Age(ref createTime);
}

/// <summary>Developers' drawing of a box.</summary>
public sealed class S2CDrawCubeGizmo : CustomMessageBase
{
    public Vector3 Center, Axis0, Axis1, Axis2, Extents;
    public Vector4 color;
    public float lifeTime;

    public override short msgType => MessageType.S2CDrawCubeGizmo;

    /// <summary>
    /// Five vectors, a colour and the lifetime make twenty floats in a row. The axes are told apart
    /// by their position only.
    /// </summary>
    protected override void Fields(MessageFields fields) => fields
        .Vector(ref Center).Vector(ref Axis0).Vector(ref Axis1).Vector(ref Axis2).Vector(ref Extents).Colour(ref color).Float(ref lifeTime);
}

/// <summary>Developers' drawing of a ball.</summary>
public sealed class S2CDrawSphereGizmo : CustomMessageBase
{
    public Vector3 position;
    public float radius;
    public Vector4 color;
    public float lifeTime;

    public override short msgType => MessageType.S2CDrawSphereGizmo;

    protected override void Fields(MessageFields fields) => fields.Vector(ref position).Float(ref radius).Colour(ref color).Float(ref lifeTime);
}

/// <summary>Something hangs on somebody's body.</summary>
public sealed class S2CPlayerSkillFxPrefabChange : CustomMessageBase
{
    public string fxPrefabName = "", bindTarget = "";
    public bool isShow;
    /// <summary>
    /// A length of time is the same on every clock and travels unchanged, unlike createTime, which
    /// is turned into an age.
    /// </summary>
    public float showTime;
    public float createTime;

    public override short msgType => MessageType.S2CPlayerSkillFxPrefabChange;

    protected override void Fields(MessageFields fields) => fields
        .Ascii(ref fxPrefabName).Ascii(ref bindTarget).Bool(ref isShow).Float(ref showTime).Age(ref createTime);
}

/// <summary>A sound; from the puppet of the player whom the head names.</summary>
public sealed class S2CPostSoundEvent : CustomMessageBase
{
    public string soundEventName = "";

    public override short msgType => MessageType.S2CPostSoundEvent;

    protected override void Fields(MessageFields fields) => fields.Ascii(ref soundEventName);
}

/// <summary>An effect ends.</summary>
public sealed class S2CDestroyEffect : CustomMessageBase
{
    public uint effectUID;

    public override short msgType => MessageType.S2CDestroyEffect;

    protected override void Fields(MessageFields fields) => fields.UInt(ref effectUID);
}

/// <summary>Lightning from one puppet to another.</summary>
public sealed class S2CCreateLightningBoltEffect : CustomMessageBase
{
    /// <summary>
    /// The head has room for one short player number, but a bolt has two ends, so both are named by
    /// their full identifiers.
    /// </summary>
    public string startPlayerUID = "", endPlayerUID = "";
    public float duration;
    public bool isCaster;

    public override short msgType => MessageType.S2CCreateLightningBoltEffect;

    protected override void Fields(MessageFields fields) => fields
        .Ascii(ref startPlayerUID).Ascii(ref endPlayerUID).Float(ref duration).Bool(ref isCaster);
}

/// <summary>An effect on a part of somebody's body.</summary>
public sealed class S2CCreateSkillTaskEffect : CustomMessageBase
{
    public string prefabName = "", playerUID = "", bindMuscleName = "";
    /// <summary>
    /// Travels whether or not setParent is set; the message itself doesn't say which space it is
    /// measured in.
    /// </summary>
    public Vector3 position;
    public bool setParent;
    public uint effectUID;

    public override short msgType => MessageType.S2CCreateSkillTaskEffect;

    protected override void Fields(MessageFields fields) => fields
        .Ascii(ref prefabName).Ascii(ref playerUID).Ascii(ref bindMuscleName).Vector(ref position).Bool(ref setParent).UInt(ref effectUID);
}

/// <summary>A part of an effect goes on or off.</summary>
public sealed class S2CSetFxPrefabChildEnability : CustomMessageBase
{
    public string actorID = "", effectID = "", childName = "";
    public bool enability;

    public override short msgType => MessageType.S2CSetFxPrefabChildEnability;

    protected override void Fields(MessageFields fields) => fields.Ascii(ref actorID).Ascii(ref effectID).Ascii(ref childName).Bool(ref enability);
}

/// <summary>All effects of somebody end.</summary>
public sealed class S2CClearEffect : CustomMessageBase
{
    public string uid = "";
    public uint gameGroupID;

    public override short msgType => MessageType.S2CClearEffect;

    /// <summary>
    /// The uid is packed as UTF-8 here, while the other identifiers in these effect messages go as
    /// ASCII. Reader and writer would disagree if only one end were changed.
    /// </summary>
    protected override void Fields(MessageFields fields) => fields.Utf8(ref uid).UInt(ref gameGroupID);
}
