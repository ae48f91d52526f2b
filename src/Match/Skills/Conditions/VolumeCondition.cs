using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;

namespace Knockabout.Match.Skills;

/// <summary>A condition that reaches whoever is inside a shape.</summary>
public abstract class VolumeCondition : ICondition
{
    protected float[] Params { get; private set; } = [];

    protected override void PostInit() => Params = SkillText.Numbers(Row.detectParams);

    protected static Found Reach(IEnumerable<HumanController> humans, IEnumerable<Body> things) =>
        new([.. humans.Select(h => h.GetActorUID())], [.. things]);

    static IEnumerable<Body> Balls => ArenaStage.Current is { Plan.Goals.Count: > 0 } ? SceneTree.FindAll<Football>().Select(ball => ball.Get<Body>()!) : [];

    /// <summary>The match's loose things: its props, each by its own body or the one that carries it, and the ball.</summary>
    protected IEnumerable<Body> PropsWhere(Func<Vector3, bool> isInside) =>
        (GameEvents.GetAllPropControllerBasesInTargetGroup?.Invoke(groupID) ?? [])
            .Where(p => p.Exists() && isInside(p.Position))
            .Select(p => p.Root.Get<Body>() ?? p.Get<Body>()).OfType<Body>()
            .Concat(Balls.Where(ball => isInside(ball.Position)));

    /// <summary>What is heavier than this no skill moves.</summary>
    protected IEnumerable<Body> LightPropsWhere(Func<Vector3, bool> isInside) =>
        PropsWhere(isInside).Where(b => b.Mass < PhysicsCollisionSetting.MAX_DYNAMIC_MASS_INFLUENCE);

    protected bool IsNear(Vector3 point, float radius) => Vector3.Distance(point, executePosition) < radius;
}
