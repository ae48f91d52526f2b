using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Props;

/// <summary>Sticks to the first puppet that it touches, and works on that one, which wears it as long as it sees nothing.</summary>
public sealed class StickyHatPropController : StickyPropController
{
    /// <summary>From the middle of the head to the brim, so that the eyes are under it, and from hat to hat.</summary>
    static readonly Vector3 overTheEyes = new(0, 0.02f, 0.05f), onTop = new(0, 0.25f, 0);

    HumanController? wearer;

    public override bool OnSticked(HumanController puppet)
    {
        if (wearer is not null) return false;
        wearer = puppet;
        return true;
    }

    /// <summary>Off whoever can't be blinded any more it falls at once: nothing else would end it.</summary>
    protected override void Explosion()
    {
        if (!wearer.Exists() || !wearer.AllowCastingCommand(BaseStatus.ssBlind))
        {
            Root.Destroy();
            return;
        }
        PutOnHead(wearer);
        wearer.StickHat(Root);
        GoOff(OwnSkill, extraParam: wearer.GetActorUID());
    }

    /// <summary>Until now it hung where it had hit.</summary>
    void PutOnHead(HumanController puppet)
    {
        var head = puppet._interactionSystem.head;
        var upright = head.Rotation * Quaternion.Inverse(Muscle.AxesOf(head.detailGroup));
        foreach (var joint in Root.GetAllInChildren<ConfigurableJoint>()) joint.Destroy();
        Root.LocalScale = head.Owner.Scale;
        Root.SetPlace(head.Position + Vector3.Transform((overTheEyes + onTop * puppet.StickyHats) * head.Owner.Scale, upright), upright);
        Root.Add<ConfigurableJoint>(j => (j.connectedBody, j.angularMotion) = (head.ActingBody, JointMotion.Locked));
    }
}
