namespace Knockabout.Engine.Scenes;

/// <summary>What routines yield. A plain null waits for the next tick.</summary>
public sealed class Wait : IWait
{
    /// <summary>Sums of ticks miss a round number of seconds by a hair.</summary>
    const double Tolerance = Clock.Step / 4;

    readonly Func<bool> isOver;

    Wait(Func<bool> isOver, Segment segment = Segment.Default) => (this.isOver, Segment) = (isOver, segment);

    /// <summary>Goes on when the tick is complete.</summary>
    public static Wait TickEnd { get; } = new(() => true, Segment.End);

    public bool IsOver => isOver();

    internal Segment Segment { get; }

    /// <summary>In game time.</summary>
    public static Wait Seconds(float seconds)
    {
        double end = Clock.Time + seconds - Tolerance;
        return new Wait(() => Clock.Time >= end);
    }

    /// <summary>Goes on even while the game is paused.</summary>
    public static Wait RealSeconds(float seconds)
    {
        double end = Clock.RealTime + seconds - Tolerance;
        return new Wait(() => Clock.RealTime >= end);
    }

    public static Wait Until(Func<bool> condition) => new(condition);
}
