using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Toybox.Sounds;
using Knockabout.Toybox;

namespace Knockabout.Bench;

/// <summary>How loud a fight is for whoever plays it, and whether its blows stand out from the music.</summary>
static class SoundBench
{
    const double CountDown = 8, Listening = 40;

    public static void Run(BenchTable table)
    {
        Toys.Register();
        var desk = Audio.Open();
        Hear(desk, 50, 50);         // the first time everything has to be made
        Thread.Sleep(3000);
        var all = Hear(desk, 50, 50);
        float effects = Loudness.Whole(Hear(desk, effects: 50, music: 0)), music = Loudness.Whole(Hear(desk, effects: 0, music: 50));

        table.Between("a fight", Loudness.Whole(all), -23, -19, "LUFS");
        table.AtLeast("effects above the music", effects - music, 5, "dB");
        table.AtMost("loudest moment", 20 * Math.Log10(all.Max(side => side.Max(MathF.Abs))), -1, "dB");
        Loop.Reset();
    }

    /// <summary>The left and the right of one and the same match.</summary>
    static float[][] Hear(MixingDesk desk, float effects, float music)
    {
        Loop.Reset();
        Chance.Seed(1);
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
