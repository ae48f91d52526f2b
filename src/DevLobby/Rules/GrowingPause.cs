using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

/// <summary>Lasts twice as long each further time: nobody does all evening what it follows upon. After the longest time without one all is forgotten.</summary>
/// <param name="first">Seconds.</param>
sealed class GrowingPause(double first, double longest)
{
    double end;
    int times;

    public int Times => Clock.RealTime > end + longest ? 0 : times;

    public bool Lasts => end > Clock.RealTime;

    public void Begin() => (times, end) = (Times + 1, Clock.RealTime + Math.Min(longest, first * Math.Pow(2, Times)));

    public void Forget() => (end, times) = (0, 0);
}
