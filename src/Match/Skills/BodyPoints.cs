using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Skills;

/// <summary>Where a character's parts are and where it turns, in the words of skills.</summary>
static class BodyPoints
{
    public static Vector3 SpinePoint(this HumanController human) => human._interactionSystem.spine.Position;
    public static Vector3 HipsPoint(this HumanController human) => human._interactionSystem.hips.Position;
    public static Vector3 BallPoint(this HumanController human) => human._interactionSystem.ball.Position;
    public static Vector3 HeadPoint(this HumanController human) => human._interactionSystem.head.Position;

    /// <summary>Where the face looks, level with the ground.</summary>
    public static Vector3 HeadFront(this HumanController human) =>
        Vector3.Transform(Vector3.UnitY, human._interactionSystem.head.Rotation).Flat.Unit;

    public static Body FirstBody(this HumanController human) => human._interactionSystem.hips.ActingBody;
    public static Vector3 BodyFront(this HumanController human) => human._interactionSystem.GetBodyFront();
    public static Vector3 BodyUp(this HumanController human) => human._interactionSystem.GetBodyUp();
    public static Vector3 MoveDirection(this HumanController human) => human._interactionSystem.direction;
    public static Vector3 LookDirection(this HumanController human) => human._interactionSystem.lookDirection;
    public static Vector3 SkillDirection(this HumanController human) => human._interactionSystem.skillDirection;
    public static Vector3 SmallSkillDirection(this HumanController human) => human._interactionSystem.smallSkillDirection;

    /// <summary>Zero unless the player aims a prop.</summary>
    public static Vector3 PropAim(this HumanController human) => human._interactionSystem.propDirection;

    /// <summary>The bodies that a shape can reach; one alone while the puppet is frozen.</summary>
    public static IEnumerable<Body> MuscleBodies(this HumanController human) =>
        human._puppet.frozenBody is { } frozen ? [frozen] : human._puppet.muscles.Select(m => m.body);

    /// <summary>Changes the speed of the whole body at once; who is immune feels nothing.</summary>
    public static void Throw(this HumanController human, Vector3 velocity) =>
        human.AddForceOnAllRigidbody(velocity, ForceMode.VelocityChange, onlyOnce: true, immunityStatus: false);
}
