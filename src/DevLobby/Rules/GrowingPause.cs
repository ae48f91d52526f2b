using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

/// <summary>Lasts twice as long each further time: nobody does all evening what it follows upon.</summary>
/// <param name="first">Seconds.</param>
sealed class GrowingPause(double first, double longest)
{
    double end;

    /// <summary>Since the lobby opened, or since it was forgotten.</summary>
    public int Times { get; private set; }

    public bool Lasts => end > Clock.RealTime;

    public void Begin() => end = Clock.RealTime + Math.Min(longest, first * Math.Pow(2, Times++));

    public void Forget() => (end, Times) = (0, 0);
}
