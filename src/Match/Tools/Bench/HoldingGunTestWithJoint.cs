/*
 * Waits until the yard has the wanted puppet, then prepares both hands and joins the object to
 * them. The routine Hold does this once; from then on OnUpdate asks the puppet for its gun-holding
 * pose in each frame.
 */
using System.Collections;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Tools;

/// <summary>Hangs its object on both hands of somebody in the yard, by a joint each.</summary>
public sealed class HoldingGunTestWithJoint : Component
{
    const float HandMass = 5;

    /// <summary>His number in the yard.</summary>
    public int puppet;

    /// <summary>Where each hand holds it.</summary>
    public Vector3 rightHold, leftHold;

    CharacterInteraction? characterInteraction;

    protected override void OnStart() => StartRoutine(Hold());

    protected override void OnUpdate() => characterInteraction?.HoldingGun();

    IEnumerator Hold()
    {
        // The yard or its puppet may not be there yet, so this asks again each frame.
        CharacterInteraction? hands;
        while ((hands = SceneTree.FindAny<Yard>()?.Find(puppet)?._interactionSystem) is null) yield return null;
        foreach (var hand in (Muscle[])[hands.leftHand, hands.rightHand])
        {
            hand.body.Mass = HandMass;
            // Object and hands overlap while held, and their collisions would work against the
            // joints.
            foreach (var part in Owner.GetAllInChildren<Collider>()) part.IgnoreCollision(hand.collider);
        }
        // Brought to the hand first, so that the joints don't begin with the whole distance to
        // close.
        Position = hands.rightHand.Position;
        Connect(hands.rightHand, rightHold);
        Connect(hands.leftHand, leftHold);
        // Set last: until then OnUpdate does nothing.
        characterInteraction = hands;
    }

    void Connect(Muscle hand, Vector3 hold) => Owner.Add<ConfigurableJoint>(joint =>
        (joint.connectedBody, joint.held, joint.anchor, joint.angularMotion) = (hand.body, Vector3.Zero, hold, JointMotion.Free));
}
