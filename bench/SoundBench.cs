using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Match.Setup;
using Knockabout.Toybox.Sounds;
using Knockabout.Toybox;

namespace Knockabout.Bench;

/// <summary>How loud a fight is for whoever plays it, and whether its blows stand out from the music.</summary>
static class SoundBench
{
    const double CountDown = 8, Listening = 40;

    /// <summary>Some are wilder than others, and some have an overtime, whose music is louder.</summary>
    const int Fights = 3;

    const int Slice = Samples.Rate / 10;

    public static void Run(BenchTable table)
    {
        Toys.Register();
        var desk = Audio.Open();
        Hear(desk, 50, 50);         // the first time everything has to be made
        Thread.Sleep(3000);
        var all = Hear(desk, 50, 50);
        float effectsOverMusic = Enumerable.Range(1, Fights).Min(fight => Loudness.Whole(Hear(desk, effects: 50, music: 0, fight)) - Loudness.Whole(Hear(desk, effects: 0, music: 50, fight)));

        table.Between("a fight", Loudness.Whole(all), -23, -19, "LUFS");
        table.AtLeast("effects above the music, at least", effectsOverMusic, 5, "dB");
        table.AtMost("loudest moment", 20 * Math.Log10(all.Max(side => side.Max(MathF.Abs))), -1, "dB");
        Loop.Reset();

        foreach (var bomb in new[] { "Fuse", "Fizz" })
        {
            Alone(desk, "Play_" + bomb); // the first time it has to be made
            Thread.Sleep(1000);
            var burning = Alone(desk, "Play_" + bomb);
            table.AtLeast($"a bomb's {bomb.ToLowerInvariant()} above a fight, in its best octave", octaves.Max(octave => Level(burning, octave) - Level(all[0], octave)), 6, "dB");
        }
        foreach (var blow in new[] { "Soft", "Hard" }) Alone(desk, $"Play_PunchHit_{blow}_1P");
        Thread.Sleep(1000);
        table.AtLeast("own hits, from a tap to a wallop", Loudness.Loudest(Alone(desk, "Play_PunchHit_Hard_1P")) - Loudness.Loudest(Alone(desk, "Play_PunchHit_Soft_1P")), 8, "dB");
    }

    static readonly float[] octaves = [250, 500, 1000, 2000, 4000, 8000];

    /// <summary>Two seconds of one sound from close by.</summary>
    static float[] Alone(MixingDesk desk, string sound)
    {
        Audio.StopAll();
        Audio.SetParameter("PLAYER1", 50);
        var frames = new float[Samples.Rate * 2];
        desk.Fill(frames); // what was ending
        var heard = new float[Samples.Rate * 2 * 2];
        Audio.Post(sound);
        desk.Fill(heard);
        return [.. heard.Where((_, i) => i % 2 == 0)];
    }

    /// <summary>How much of a sound lies within an octave most of the time, in dB: a bomb is heard between the blows.</summary>
    static double Level(float[] sound, float octave)
    {
        double turn = Math.Tau * octave / Samples.Rate, width = Math.Sin(turn) / 2 / Math.Sqrt(2), scale = 1 + width;
        double a1 = -2 * Math.Cos(turn) / scale, a2 = (1 - width) / scale, x1 = 0, x2 = 0, y1 = 0, y2 = 0;
        var slices = new double[sound.Length / Slice + 1];
        for (int i = 0; i < sound.Length; i++)
        {
            float x = sound[i];
            double y = width / scale * (x - x2) - a1 * y1 - a2 * y2;
            (x2, x1, y2, y1) = (x1, x, y1, y);
            slices[i / Slice] += y * y / Slice;
        }
        return 10 * Math.Log10(slices.Order().ElementAt(slices.Length / 2) + 1e-12);
    }

    /// <summary>The left and the right of a match, which is the same each time.</summary>
    static float[][] Hear(MixingDesk desk, float effects, float music, int fight = 1)
    {
        Loop.Reset();
        Chance.Seed(fight);
        SceneTree.Load("match");
        var tick = new float[(int)(Samples.Rate * Clock.Step) * 2];
        List<float> left = [], right = [];
        for (double time = 0; time < CountDown + Listening; time += Clock.Step)
        {
            Loop.Tick();
            foreach (var fader in (string[])["PLAYER1", "PLAYER3"]) Audio.SetParameter(fader, effects);
            Audio.SetParameter("BGM_001_VOL", music);
            desk.Fill(tick);
            if (time < CountDown) continue;
            for (int i = 0; i < tick.Length; i += 2)
            {
                left.Add(tick[i]);
                right.Add(tick[i + 1]);
            }
        }
        Audio.StopAll();
        return [[.. left], [.. right]];
    }
}
