using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Props;

/// <summary>Both hands hold it far out, so that it sweeps round when its holder spins.</summary>
public sealed class SwingHammerPropController : HeldWeapon
{
    /// <summary>How far the head is above the hands, as a share of its distance.</summary>
    const float Rise = 0.15f;

    protected override (Vector3 Place, Quaternion Turn) InHands(HumanController holder)
    {
        var driver = holder._interactionSystem;
        var hands = (driver.leftHand.Position + driver.rightHand.Position) / 2;
        var away = (hands - driver.spine.Position) with { Y = 0 };
        if (away.LengthSquared() < 0.01f) away = driver.GetBodyFront() with { Y = 0 };
        var handle = Vector3.Normalize(Vector3.Normalize(away) + new Vector3(0, Rise, 0));
        return (hands, Turns.Look(Vector3.Cross(Vector3.UnitY, handle), handle));
    }

    /// <summary>Whoever shivers still needs the room.</summary>
    protected override void FreeArms(HumanController holder) => holder._interactionSystem.HoldHammerJointLimitChange(holder.ContainStatus(BaseStatus.ssCold));
}
