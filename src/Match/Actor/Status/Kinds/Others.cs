using Knockabout.Data.Tables;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

/// <summary>
/// For as long as somebody is big or small, which is ssEnlarge; nsEnlarge lasts only while he grows. A growth knows its own
/// end; only whoever loses the status early shrinks early.
/// </summary>
sealed class EnlargeStatus : HeldStatus
{
    public override void End()
    {
        if (Held.targetStatus == BaseStatus.ssEnlarge && !Held.IsOver) Human.DelayedRestoreToNormalSize();
    }
}

sealed class ChangeFrictionStatus : HeldStatus
{
    public override void End() => Human.CancelChangeFriction();
}

sealed class SkillDanceStatus : HeldStatus
{
    public override void End()
    {
        Human._extraSkillDanceDamage = 0;
        Human.DoStopSkillAnimationPose();
    }

    /// <summary>Whoever lay there joins in once they stand.</summary>
    public override void Pass(float seconds)
    {
        if (Human.ConditionStateCheck(BaseStatus.nsCastSkillAnimationDriven)) Human.DoAnimationSkillPose("ReWu", 1);
    }
}

sealed class BlindStatus : HeldStatus
{
    public override void End()
    {
        Human.CancelPlayerBlind();
        Human.DestroyAllStickyHats();
    }
}

/// <summary>Out of the ears, and in the way of whoever looks at it.</summary>
sealed class SmokeOnScreenStatus : HeldStatus
{
    const string Smoke = "FxPrefab/Fx_State_Smoke", Place = "Head";

    public override void Begin() => Human.OnSkillFxAdded(Smoke, Place, AddStatusObject.NoLimit);
    public override void End() => Human.OnSkillFxRemoved(Smoke, Place);
}

sealed class BubbleStatus : HeldStatus
{
    public override void End() => Human.CancelPlayerBubble();
}

/// <summary>Whoever has just come back can't be hurt.</summary>
sealed class ImmunityStatus : HeldStatus
{
    const string Glow = "FxPrefab/Fx_State_Birth", Place = "Spine";

    public override void Begin() => Human.OnSkillFxAdded(Glow, Place, PlayerConstSettings.IMMUNITY_TIME);

    public override void End() => Human.OnSkillFxRemoved(Glow, Place);
}
