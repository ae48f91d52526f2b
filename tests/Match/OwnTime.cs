using System.Runtime.InteropServices;

namespace Knockabout.Match.Tests;

/// <summary>How long this thread has worked, and not waited for a processor: tests run side by side, on busy machines, too.</summary>
static class OwnTime
{
    const int ThreadClock = 3;

    public static double Milliseconds
    {
        get
        {
            var time = new long[2];
            Assert.Equal(0, clock_gettime(ThreadClock, time));
            return time[0] * 1e3 + time[1] / 1e6;
        }
    }

    [DllImport("libc")]
    static extern int clock_gettime(int clock, [Out] long[] secondsAndNanoseconds);
}
