using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Props;

/// <summary>Anything that the right hand points at rivals: guns, launchers, pans and shields. What it does is its skill's affair.</summary>
public sealed class FrozenGunPropController : HeldWeapon
{
    /// <summary>Rockets beside the one in the barrel.</summary>
    public SceneObject[] rocketGO = [];

    /// <summary>Degrees by which it leans to the holder's side, so that his face stays free.</summary>
    public float lean;

    /// <summary>A launcher shows how many rockets are left.</summary>
    public override void SetPropState(float remaining)
    {
        for (int i = 0; i < rocketGO.Length; i++) rocketGO[i].Active = remaining > i + 1;
        if (Root.Get<ToyView>() is { } view) view.loaded = remaining > 0;
    }

    public override void ReleaseProp()
    {
        base.ReleaseProp();
        if (Identity is { } identity) ActorEvents.OnFrozenGunDestroy?.Invoke(identity.PlayerUID);
    }

    protected override (Vector3 Place, Quaternion Turn) InHands(HumanController holder)
    {
        var driver = holder._interactionSystem;
        var aim = AimOf(holder, driver);
        if (aim == default) aim = driver.GetBodyFront();
        return (driver.rightHand.Position, Turns.Look(aim) * Turns.FromAngles(0, 0, lean));
    }

    /// <summary>Where the match is played elsewhere, only the face tells: it looks along the arm.</summary>
    static Vector3 AimOf(HumanController holder, CharacterInteraction driver) =>
        !UIFightData.IsServerOrLocalGame ? driver.head.Up.Flat
        : holder.IsUsingItemAnalogStick && driver.propDirection != default ? driver.propDirection : driver.lookDirection;

    protected override void FreeArms(HumanController holder) => holder._interactionSystem.ChangeRightArmAngularVelocity(false);
}
