using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    SceneObject? bubble;

    /// <summary>Legs carry nobody there, but whoever leans somewhere drifts that way.</summary>
    bool IsAwakeInBubble => ContainStatus(BaseStatus.ssBubble) && !ContainStatus(BaseStatus.bsUnconcious) && !IsStiff;

    /// <summary>Sits in the middle of it until it bursts. A new bubble takes the place of the old one.</summary>
    public void SetPlayerBubble(SceneObject inputBubble)
    {
        _interactionSystem.ForceAllGrabberToReleaseGrab();
        if (bubble.Exists()) bubble.Destroy();
        bubble = inputBubble;
        JoinBubble();
    }

    /// <summary>From outside one touches nothing but the bubble.</summary>
    internal bool SitsIn(Collider skin) => bubble.Exists() && skin.Body?.Owner == bubble;

    internal void JoinBubble()
    {
        if (!bubble.Exists()) return;
        var middle = (_puppet.isFrozen ? _puppet.muscles[0] : _interactionSystem.spine).ActingBody;
        bubble.Get<ConfigurableJoint>()?.Destroy();
        bubble.Position = middle.Position;
        bubble.Add<ConfigurableJoint>(j => (j.connectedBody, j.angularMotion) = (middle, JointMotion.Free));
        _puppet.SetPlayerInBubble();
        foreach (var skin in bubble.GetAllInChildren<Collider>(includeInactive: true)) _puppet.IgnoreCollisionsForAllRigidbody(skin, true);
    }

    internal void CancelPlayerBubble()
    {
        if (bubble.Exists())
        {
            EffectEvents.onCreateEffectAtPopsition?.Invoke(GetActorGroupID(), GetActorUID(), new SkillParticleInfo
            {
                prefabName = "BubblePops", size = 1, position = bubble.Position, effectUID = HumanData.EffectUID,
            });
            bubble.Destroy();
        }
        bubble = null;
        _puppet.CancelPlayerInBubble();
    }
}
