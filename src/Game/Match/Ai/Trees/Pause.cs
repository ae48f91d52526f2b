/*
 * Fixes an end time at the first Run, reports Running until the clock reaches it, then resets
 * itself and reports Success.
 */
using Knockabout.Engine.Scenes;

namespace Knockabout.Game.Match;

/// <summary>Lets some seconds of the game pass.</summary>
sealed class Pause<T>(Func<T, float> seconds) : Node<T>
{
    /// <summary>
    /// NaN means that no pause is under way.
    /// </summary>
    double end = double.NaN;

    public override TreeStatus Run(T agent)
    {
        if (double.IsNaN(end)) end = Clock.Time + seconds(agent);
        if (Clock.Time < end) return TreeStatus.Running;
        Reset();
        return TreeStatus.Success;
    }

    public override void Reset() => end = double.NaN;
}
