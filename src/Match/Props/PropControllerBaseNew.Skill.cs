using System.Globalization;
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Puppet;
using Knockabout.Match.Skills;

namespace Knockabout.Match.Props;

public abstract partial class PropControllerBaseNew
{
    static readonly int scenery = Layers.Mask("Dynamic", "Ground", "Wall", "Static", "StaticGrab");

    /// <summary>The skill that the prop's row names.</summary>
    protected int OwnSkill => PropStaticData.GetProp(PropID)?.skillID ?? 0;

    /// <summary>Leaves the rest to a skill, right where the prop is.</summary>
    /// <param name="removed">Goes when the skill begins to work.</param>
    /// <param name="extraParam">What the skill's steps want to know, such as whom it sticks to.</param>
    protected void GoOff(int skillID, SceneObject? removed = null, string extraParam = "", Vector3 direction = default)
    {
        if (!SkillManager.Exists || Identity is not { } identity) return;
        var cast = new PushSkillParameter(identity.GroupID, identity.PlayerUID, (uint)skillID, isBSkill: false, Root.Position, direction,
            PushSkillParameter.PropHit, identity.PropID.ToString(CultureInfo.InvariantCulture));
        SkillManager.Instance.PushSkill(cast with { gameObjectToDestroy = removed, extraParam = extraParam });
    }

    /// <summary>Whose body part that is, also in ice or stone; none for anything else.</summary>
    protected static HumanController? PuppetOf(Collider touched) => touched.Owner.GetInParents<PuppetRig>()?.humanControl;

    protected static bool IsScenery(Collider touched) => !touched.trigger && (scenery >> touched.Owner.Layer & 1) != 0;
}
