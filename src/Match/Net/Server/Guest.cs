using System.Numerics;
using Knockabout.Engine.Multiplayer;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Net;

/// <summary>Somebody who is connected to the match, to play or to watch.</summary>
sealed class Guest(NetworkConnection line, GameMultiSesssionModel.CurrentPlayer? player)
{
    public NetworkConnection Line { get; } = line;

    /// <summary>None for those who only watch.</summary>
    public GameMultiSesssionModel.CurrentPlayer? Player { get; set; } = player;

    /// <summary>Of their puppet; none while they have none.</summary>
    public Vector3? Place { get; set; }

    /// <summary>The arena stands there: now they hear of all that is in it.</summary>
    public bool HasMap { get; set; }

    /// <summary>They know how the puppets stand.</summary>
    public bool HasPoses { get; set; }

    /// <summary>They see everything and can begin.</summary>
    public bool IsReady { get; set; }
}
