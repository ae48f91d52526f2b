using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Game.Actor;
using Knockabout.Game.Core;
using Knockabout.Game.Puppet;

namespace Knockabout.Game.Match;

public abstract partial class PropControllerBaseNew
{
    /// <summary>The skill that the prop's row names.</summary>
    protected int OwnSkill => PropStaticData.GetProp(PropID)?.skillID ?? 0;

    /// <summary>Leaves the rest to a skill, right where the prop is.</summary>
    /// <param name="removed">Goes when the skill begins to work.</param>
    /// <param name="extraParam">What the skill's steps want to know, such as whom it sticks to.</param>
    protected void GoOff(int skillID, SceneObject? removed = null, string extraParam = "") => PushSkill(skillID, removed, extraParam);

    partial void PushSkill(int skillID, SceneObject? removed, string extraParam);

    /// <summary>Whose body part that is; none for anything else.</summary>
    protected static HumanController? PuppetOf(Collider touched) => touched.Body?.Get<Muscle>()?.puppet.humanControl;
}
