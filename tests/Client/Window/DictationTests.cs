using Knockabout.Engine.Sound;
using Knockabout.Window;

namespace Knockabout.Client.Tests.Window;

public sealed class DictationTests
{
    /// <summary>A setting that the library doesn't know makes it refuse everything, and only it can tell.</summary>
    [Fact]
    public void Somebody_who_says_hi_is_heard_and_silence_is_nothing()
    {
        if (Dictation.Find() is not { } dictation) return; // a machine without the library has no button for it
        for (int i = 0; i < 2; i++)
        {
            Assert.NotEqual("", dictation.Write(Hi()));
            Assert.Equal("", dictation.Write(new short[IMicrophone.Rate]));
        }
    }

    /// <summary>Half a second of a low voice, whose overtones pass a mouth that opens and then becomes wide, between two pauses.</summary>
    static short[] Hi()
    {
        const int Voice = 120, Overtones = 25, Pause = 4000, Length = IMicrophone.Rate / 2;
        var speech = new short[Length + 2 * Pause];
        for (int i = 0; i < Length; i++)
        {
            double part = (double)i / Length, swell = Math.Sin(Math.PI * part), sum = 0;
            for (int pitch = Voice; pitch < Voice * Overtones; pitch += Voice)
                sum += Math.Sin(Math.Tau * pitch * i / IMicrophone.Rate) * (Passes((pitch - 300 - 450 * swell) / 80) + Passes((pitch - 700 - 1600 * part) / 100) / 2);
            speech[Pause + i] = (short)(6000 * swell * sum);
        }
        return speech;

        static double Passes(double away) => 1 / (1 + away * away);
    }
}
