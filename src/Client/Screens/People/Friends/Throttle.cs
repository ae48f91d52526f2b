using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Screens;

/// <summary>Ten reasons to ask in one moment make two questions: one at once, and one when the pause is over.</summary>
/// <param name="ask">Whether the question is on its way. Without a connection it is tried again.</param>
sealed class Throttle(Component owner, Func<bool> ask)
{
    const float Pause = 0.1f, Retry = 1;

    double last = double.NegativeInfinity;
    Routine? waiting;

    public void Ask()
    {
        if (waiting is { IsOver: false }) return;
        double left = last + Pause - Clock.Time;
        if (left > 0) waiting = owner.CallAfter((float)left, Send);
        else Send();
    }

    void Send()
    {
        last = Clock.Time;
        if (!ask()) waiting = owner.CallAfter(Retry, Send);
    }
}
