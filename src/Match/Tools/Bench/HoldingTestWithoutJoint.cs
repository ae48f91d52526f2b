/*
 * Waits for the wanted puppet in the yard, then hangs the object under its right hand in the scene
 * tree, so that it follows without a joint of its own. Both hands get new masses, the right one
 * three times that of the left.
 */
using System.Collections;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Tools;

/// <summary>Makes its object a part of somebody's right hand, which becomes heavier for it.</summary>
public sealed class HoldingTestWithoutJoint : Component
{
    const float LeftMass = 20, RightMass = 60;

    /// <summary>His number in the yard.</summary>
    public int puppet;

    protected override void OnStart() => StartRoutine(Hold());

    IEnumerator Hold()
    {
        CharacterInteraction? hands;
        while ((hands = SceneTree.FindAny<Yard>()?.Find(puppet)?._interactionSystem) is null) yield return null;
        hands.rightHand.joint.AngularMotion = JointMotion.Limited;
        // Ignored for both hands, since the left one may touch the object too.
        foreach (var part in Owner.GetAllInChildren<Collider>())
            foreach (var hand in (Muscle[])[hands.leftHand, hands.rightHand]) part.IgnoreCollision(hand.collider);
        // The parent comes first, because the local place and rotation set next are relative to
        // it.
        Owner.SetParent(hands.rightHand.Owner);
        (Owner.LocalPosition, Owner.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        (hands.leftHand.body.Mass, hands.rightHand.body.Mass) = (LeftMass, RightMass);
    }
}
