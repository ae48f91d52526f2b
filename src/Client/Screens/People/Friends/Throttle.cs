using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Screens;

/// <summary>Ten reasons to ask in one moment make two questions: one at once, and one when the pause is over.</summary>
sealed class Throttle(Component owner, Action ask)
{
    const float Pause = 0.1f;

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
        ask();
    }
}
