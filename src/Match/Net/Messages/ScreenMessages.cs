/*
 * Messages about what a player's screen shows: buttons, item slots, ammunition, aiming, marks and
 * the camera. Each pairs a msgType number with a Fields method that passes the public fields by
 * ref, so one chain serves writing as well as reading. The order and the types in a chain are the
 * format, so both ends must change them together. The classes hold data only and don't call each
 * other.
 */
namespace Knockabout.Match.Net;

/// <summary>A button needs a pause.</summary>
public sealed class S2CStartBtnCoolDown : CustomMessageBase
{
    public int btnID;
    public float coolDown;

    public override short msgType => MessageType.S2CStartBtnCoolDown;

    /// <summary>
    /// The number goes before the time; if only one end swapped them, it would take the float for
    /// the int.
    /// </summary>
    protected override void Fields(MessageFields fields) => fields.Int(ref btnID).Float(ref coolDown);
}

/// <summary>What a pocket holds.</summary>
public sealed class S2CSetItemSlotData : CustomMessageBase
{
    public int itemSlotNum, propID;
    /// <summary>
    /// Starts as empty text, not null, so a message whose sender leaves it out still has a string
    /// to pass on.
    /// </summary>
    public string propUID = "";

    public override short msgType => MessageType.S2CSetItemSlotData;

    protected override void Fields(MessageFields fields) => fields.Int(ref itemSlotNum).Int(ref propID).Ascii(ref propUID);
}

/// <summary>A button looks otherwise.</summary>
public sealed class S2CSetBtnImage : CustomMessageBase
{
    public string changeKeyMapString = "";
    public int baseStatusInt;

    public override short msgType => MessageType.S2CSetBtnImage;

    protected override void Fields(MessageFields fields) => fields.Ascii(ref changeKeyMapString).Int(ref baseStatusInt);
}

/// <summary>A button counts something.</summary>
public sealed class S2CShowProgressBarOnBtn : CustomMessageBase
{
    public int btnID;
    /// <summary>
    /// Visibility and amount are separate messages that have only btnID in common: this one
    /// switches and carries no amount.
    /// </summary>
    public bool toShow;

    public override short msgType => MessageType.S2CShowProgressBarOnBtn;

    protected override void Fields(MessageFields fields) => fields.Int(ref btnID).Bool(ref toShow);
}

/// <summary>How far it has counted.</summary>
public sealed class S2CUpdateProgressBarOnBtn : CustomMessageBase
{
    public int btnID;
    /// <summary>
    /// Comes without toShow, so a receiver can't tell from this message alone whether the bar is to
    /// be seen.
    /// </summary>
    public float progress;

    public override short msgType => MessageType.S2CUpdateProgressBarOnBtn;

    protected override void Fields(MessageFields fields) => fields.Int(ref btnID).Float(ref progress);
}

/// <summary>What a button is ready for.</summary>
public sealed class S2CSetBtnState : CustomMessageBase
{
    /// <summary>
    /// There is no btnID here. The field this message shares with S2CSetBtnImage is baseStatusInt,
    /// and buttonState is a second number after it.
    /// </summary>
    public int baseStatusInt, buttonState;
    public float duration;

    public override short msgType => MessageType.S2CSetBtnState;

    protected override void Fields(MessageFields fields) => fields.Int(ref baseStatusInt).Int(ref buttonState).Float(ref duration);
}

/// <summary>There is something to aim with.</summary>
public sealed class S2CShowItemAnalogStick : CustomMessageBase
{
    public bool state, showCancelArea;
    public string indicatorString = "";

    public override short msgType => MessageType.S2CShowItemAnalogStick;

    /// <summary>
    /// The chain has no conditions: with state false, showCancelArea and indicatorString go all the
    /// same, and a reader has to take all three.
    /// </summary>
    protected override void Fields(MessageFields fields) => fields.Bool(ref state).Bool(ref showCancelArea).Ascii(ref indicatorString);
}

/// <summary>Shots left.</summary>
public sealed class S2CSetPlayerAmmuNum : CustomMessageBase
{
    /// <summary>
    /// Both numbers go together, so a receiver can show 3 of 10 without remembering an earlier
    /// message.
    /// </summary>
    public int ammuNum, maxAmmuNum;

    public override short msgType => MessageType.S2CSetPlayerAmmuNum;

    protected override void Fields(MessageFields fields) => fields.Int(ref ammuNum).Int(ref maxAmmuNum);
}

/// <summary>An empty pocket fills by itself.</summary>
public sealed class S2CSetItemSlotRefreshCoolDown : CustomMessageBase
{
    /// <summary>
    /// A short, though the field of the same name in S2CSetItemSlotData is an int. Fields must
    /// therefore use Short, and 32767 is the highest number that fits.
    /// </summary>
    public short itemSlotNum;
    public bool showCoolDown;
    public float coolDownTime;

    public override short msgType => MessageType.S2CSetItemSlotRefreshCoolDown;

    protected override void Fields(MessageFields fields) => fields.Short(ref itemSlotNum).Bool(ref showCoolDown).Float(ref coolDownTime);
}

/// <summary>The player should hammer the keys.</summary>
public sealed class S2CSetWakeUpWarningVisibility : CustomMessageBase
{
    public bool showWarningGameObject;

    public override short msgType => MessageType.S2CSetWakeUpWarningVisibility;

    protected override void Fields(MessageFields fields) => fields.Bool(ref showWarningGameObject);
}

/// <summary>With whom the player has to do.</summary>
public sealed class S2CSetPlayerPunchGrabTargetMark : CustomMessageBase
{
    /// <summary>
    /// A byte each, so only 0 to 255 can be told.
    /// </summary>
    public byte targetPlayerSessionID, targetMarkState;

    public override short msgType => MessageType.S2CSetPlayerPunchGrabTargetMark;

    protected override void Fields(MessageFields fields) => fields.Byte(ref targetPlayerSessionID).Byte(ref targetMarkState);
}

/// <summary>The ring below the player's puppet.</summary>
public sealed class S2CSetPlayerDirectionIndicator : CustomMessageBase
{
    public bool showIndicator;

    public override short msgType => MessageType.S2CSetPlayerDirectionIndicator;

    protected override void Fields(MessageFields fields) => fields.Bool(ref showIndicator);
}

/// <summary>The ground trembles.</summary>
public sealed class S2CShakeCamera : CustomMessageBase
{
    public float duration;

    public override short msgType => MessageType.S2CShakeCamera;

    protected override void Fields(MessageFields fields) => fields.Float(ref duration);
}

/// <summary>The camera steps back.</summary>
public sealed class S2CCameraOffset : CustomMessageBase
{
    /// <summary>
    /// A single number: the message gives no direction and no time for the move.
    /// </summary>
    public float cameraOffset;

    public override short msgType => MessageType.S2CCameraOffset;

    protected override void Fields(MessageFields fields) => fields.Float(ref cameraOffset);
}

/// <summary>The camera looks at somebody.</summary>
public sealed class S2CCameraFocusOnTargetPlayer : CustomMessageBase
{
    /// <summary>
    /// The only thing that says where to look; no uniqueID or netID goes with it.
    /// </summary>
    public uint goalSide;

    public override short msgType => MessageType.S2CCameraFocusOnTargetPlayer;

    protected override void Fields(MessageFields fields) => fields.UInt(ref goalSide);
}
