/*
 * Clears up when a weapon's status ends: the props are released, then the skill given to the
 * constructor is cast with its prop.
 */
namespace Knockabout.Match.Actor;

/// <summary>The last skill of a weapon clears up behind it.</summary>
abstract class WeaponStatus(int lastSkill, int prop) : HeldStatus
{
    public override void End()
    {
        Human.ReleaseAllPropControllerBaseNew();
        Human.CastPropSkill(lastSkill, default, prop);
    }
}

sealed class HoldGunStatus() : WeaponStatus(11402, 30400);

sealed class HoldRocketStatus() : WeaponStatus(11903, 30600);

sealed class HoldHammerStatus() : WeaponStatus(10603, 30100)
{
    public override void Begin() => Human.ShowMainButton();

    public override void End()
    {
        // The hammer is released before its spin stops and the main button is shown anew.
        base.End();
        Human.SpinHammer(false);
        Human.ShowMainButton();
    }
}
