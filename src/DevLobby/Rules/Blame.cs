using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

/// <summary>
/// For matches that were found and let go, by accident or not: it keeps others from playing. Each further time it lasts twice as
/// long, up to an hour: nobody does it all evening.
/// </summary>
sealed class Blame
{
    const double First = 120, Longest = 3600;

    double end;

    /// <summary>Since the lobby opened.</summary>
    public int Times { get; private set; }

    public bool Lasts => end > Clock.RealTime;

    public void Add() => end = Clock.RealTime + Math.Min(Longest, First * Math.Pow(2, Times++));
}
