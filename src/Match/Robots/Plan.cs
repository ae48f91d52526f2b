using System.Numerics;
using Knockabout.Engine.Navigation;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Arenas;

namespace Knockabout.Match.Robots;

/// <summary>
/// What a robot is up to: whom or what it is after, the way there, its aim, and how long it has been at each step. Whoever gives up a
/// plan makes a new one, so nobody has to clear anything: what belongs to a plan is a field here.
/// </summary>
sealed class Plan
{
    /// <summary>What it does, step by step. A new plan begins at the top.</summary>
    public readonly Node<FirstAgent>? Tree = TreeReader<FirstAgent>.Load("Ai/NavTestBT");

    /// <summary>Whom or what it is after, of which kind of the tree's list, and how that one is.</summary>
    public SceneObject? Target;
    public int TargetType;
    public FirstAgent.TargetStatus TargetStatus;
    public float DistanceToTarget;
    public int GrabTarget;

    /// <summary>Where the target can be reached, and where it was when the way there was found.</summary>
    public Vector3 Goal, SeenIn;
    public readonly List<Corner> Path = [];
    public float MovingFor, ClosingInFor, LeapSpeed;

    /// <summary>Where the tree wants to go, and where the stick points.</summary>
    public Vector3 Wish, Stick;
    public bool IsBoosting, IsPassing, IsDodging;

    /// <summary>What it runs against, and the way round it.</summary>
    public Vector3 HeldUpAt, WayOut;
    public float HeldUpFor, RoundBy, RoundFor;
    public double RoundUntil;

    /// <summary>The speed of what rolls below while it is in the air.</summary>
    public Vector3 HopsOver;

    public Vector3 Retreat;
    public float RetreatingFor;

    public Climb Climb;

    /// <summary>What it holds on to when it falls, and the ground beyond.</summary>
    public Vector3 Edge, Inland;
    public bool IsCatching;

    /// <summary>Until then the hands are for edges.</summary>
    public double WantsNobodyUntil;

    public float AimingFor, RunningUpFor;
    public double PointsUntil;

    public Throw Throw;
    public float DistanceToThrowPoint, DraggingFor;

    /// <summary>Of dances, laps and all that is for fun, and on which side it goes round a rival.</summary>
    public float PlayingFor;
    public int CirclingSide = 1;

    public Football? Ball;
    public float PlayingBallFor;
}

/// <summary>Up a ledge.</summary>
struct Climb
{
    public float For, HangingFor;
    public bool HasJumped;
}

/// <summary>Of whoever is in the hands: where to, and whether they stay on the map.</summary>
struct Throw
{
    public AIThrowPoint? Point;
    public Vector3 Way;
    public float For;
    public bool IsToss;
}
