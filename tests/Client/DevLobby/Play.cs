using System.Runtime.CompilerServices;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>Lets time pass for a game and its lobby.</summary>
static class Play
{
    public static void For(double seconds)
    {
        for (double end = Clock.RealTime + seconds; Clock.RealTime < end;) Loop.Tick();
    }

    /// <summary>
    /// Lets the game run until something has happened. Its seconds pass faster than those of the machine, whose lines and threads may
    /// be late: before it gives up it slows down for them.
    /// </summary>
    public static void Until(Func<bool> condition, double seconds = 30, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        double end = Clock.RealTime + seconds, slow = end - Math.Min(5, seconds / 3);
        while (!condition())
        {
            if (Clock.RealTime > end) Assert.Fail($"Waited {seconds} s in vain for {what}");
            if (Clock.RealTime > slow) Thread.Sleep(2);
            Loop.Tick();
        }
    }
}
