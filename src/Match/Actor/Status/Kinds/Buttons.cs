using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>A button does something else for a while.</summary>
abstract class ChangedButtonStatus : HeldStatus
{
    public override void Begin() => Change(Held.statusParam ?? "");

    public override void End() => Change("");

    protected virtual void Change(string keyMap)
    {
        Human.ChangeBtnImage(Held.targetStatus, keyMap);
        Human.PrepareChangeKeyMapDic(Held.targetStatus, keyMap);
    }
}

sealed class ChangeKeyMapButtonJumpStatus : ChangedButtonStatus;

sealed class ChangeKeyMapButtonGrabStatus : ChangedButtonStatus;

/// <summary>A skill that is aimed brings the stick for it.</summary>
sealed class ChangeKeyMapButtonMainStatus : ChangedButtonStatus
{
    public override void End()
    {
        Human.Counters.ForceOutOfDateForAllShowBtnID(SkillCounter.Ammunition);
        base.End();
        if (Human.ContainStatus(ssHoldHammer)) Human.ShowMainButton(); // it was taken with a pack of mines on the back
    }

    protected override void Change(string keyMap)
    {
        if (Human.ContainStatus(bsPrepareThrowProp)) // the bomb keeps the button until it is gone
        {
            Human.PrepareChangeKeyMapDic(Held.targetStatus, keyMap);
            return;
        }
        base.Change(keyMap);
        if (Human.GetAlternativeSkillInfo(Held.targetStatus) is not { } skill) Human.SetIsShowingItemAnalogStick(false, false);
        else if (skill.catchBtnEvent >= 0) Human.SetIsShowingItemAnalogStick(true, skill.catchBtnEvent == 2, skill.indicatorString);
    }
}

sealed class ControlBallStatus : HeldStatus
{
    public override void Begin() => Human.ChangeBtnImage(ssChangeKeyMapButtonMain, HumanController.KickBallButton);

    public override void End()
    {
        Human.SetIsShowingItemAnalogStick(false);
        Human.ChangeBtnImage(ssChangeKeyMapButtonMain, "");
    }
}
