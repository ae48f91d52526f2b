using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Robots;

/// <summary>Lets some time of the game pass.</summary>
sealed class Pause<T>(Func<T, float> milliseconds) : Node<T>
{
    double end = double.NaN;

    public override TreeStatus Run(T agent)
    {
        if (double.IsNaN(end)) end = Clock.Time + milliseconds(agent) / 1000;
        if (Clock.Time < end - Clock.Step / 4) return TreeStatus.Running; // sums of ticks miss round numbers by a hair
        Reset();
        return TreeStatus.Success;
    }

    public override void Reset() => end = double.NaN;
}
