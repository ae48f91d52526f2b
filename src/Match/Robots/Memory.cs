using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Robots;

/// <summary>What a robot knows whatever it is up to. It ends when the robot begins anew, or goes.</summary>
sealed class Memory
{
    /// <summary>Who is alive, of them the others on its side and those on other sides, and when it looked.</summary>
    public readonly List<HumanController> Players = [], Friends = [], Rivals = [];
    public double SeenAt = double.NaN, SomebodySleptAt;

    /// <summary>Whom or what it could be after, for the choice among them.</summary>
    public readonly List<(SceneObject Thing, Vector3 Place, float Effort)> Candidates = [];

    public readonly Dictionary<SceneObject, double> GivenUpUntil = [];

    /// <summary>The box that it has been trying to get at, and how far it was from it at best.</summary>
    public SceneObject? Sought;
    public double SoughtSince, SoughtLast;
    public float LeftToGo;

    /// <summary>Where it stood last, and where it has got nowhere since.</summary>
    public Vector3 Footing, StuckAt;
    public float StuckFor;

    /// <summary>Its own.</summary>
    public Vector3 Mine;
    public double MinedUntil;

    public double ClimbsAgainFrom, FliesAgainFrom, SteadyFrom, HoppedAt, LastRunUp = double.NegativeInfinity;
}
