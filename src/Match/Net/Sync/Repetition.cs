using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Net;

/// <summary>
/// Decides when to tell how something stands. The newest news travels on a line that loses some, so what has come to rest
/// is told a few times more, and then now and then.
/// </summary>
sealed class Repetition
{
    const int TimesAtRest = 3;
    const double PauseAtRest = 0.5;

    int told;
    double lastTold = double.NegativeInfinity;

    public bool IsDue(bool hasChanged)
    {
        if (hasChanged) told = 0;
        else if (told >= TimesAtRest && Clock.RealTime - lastTold < PauseAtRest) return false;

        told++;
        lastTold = Clock.RealTime;
        return true;
    }
}
