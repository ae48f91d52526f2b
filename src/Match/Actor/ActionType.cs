namespace Knockabout.Match.Actor;

/// <summary>What a character can be asked to do at a press. The number is that of the button which usually asks.</summary>
public enum ActionType
{
    Action1_JetPackBoosting,
    Action1_Jump,
    Action1_QuickJump,
    Action2_Grab,
    Action2_ReleaseGrab,
    Action2_Lift,
    Action2_ReleaseProp,
    Action3_Headbutt,
    Action4_Dance,
    ActionMain_SpinHammer,
    ActionMain_ReleaseGrab,
    ActionMain_Punch,
    ActionMain_ThrowProp,
    ActionMain_KickBall,
    Action6_ItemSlot1,
    Action7_ItemSlot2,
    Action8,
    Action9_SmallSkill,
}
