/*
 * Mixes cues of a constant value on a MixingDesk and reads the loudness from the last frame of the
 * buffer. Time passes only as samples are filled, so Hear both moves the desk on and measures, and
 * the order and length of its calls are the clock of each test. Steady makes the cues and Made
 * waits until their samples exist. Changes to objects in the scene are handed to the desk with
 * Place.
 */
using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;

namespace Knockabout.Engine.Tests.Sound;

public class MixingTests : FreshGame
{
    const float Tick = 0.02f;

    readonly MixingDesk desk = new();

    [Fact]
    public void The_next_piece_enters_when_the_bar_is_full()
    {
        desk.Add(Steady(RecordingKind.Music, .1f), null);
        Hear(.7f);
        desk.Add(Steady(RecordingKind.Music, .5f), null);

        // 0.7 and 0.28 make 0.98 s, just before the bar ends. After another 0.4 s the change must
        // be complete.
        Assert.Equal(.1f, Hear(.28f), .01f); // bars last half a second: the new piece waits until 1.0
        Hear(.4f);
        Assert.Equal(.5f, Hear(Tick), .01f); // and the old one has gone
    }

    [Fact]
    public void A_jingle_silences_the_music_which_starts_over_behind_it()
    {
        desk.Add(Steady(RecordingKind.Music, .1f), null);
        Hear(.7f);
        desk.Add(Steady(RecordingKind.Jingle, .3f), null);

        Hear(.4f);
        Assert.Equal(.3f, Hear(Tick), .01f);
        // The jingle lasts 2 s and 0.42 s of it have been heard, so this passes its end and leaves
        // time for the music to come back.
        Hear(2);
        Assert.Equal(.1f, Hear(Tick), .01f);
    }

    [Fact]
    public void Asking_for_the_piece_that_plays_does_not_start_it_again()
    {
        var music = Steady(RecordingKind.Music, .1f);
        desk.Add(music, null);
        Hear(.7f);
        desk.Add(music, null);
        Assert.Equal(.1f, Hear(1), .01f);

        desk.Stop(music.Recording, null);
        // Gives the stopped piece half a second to fall silent; only then is exact zero expected.
        Hear(.5f);
        Assert.Equal(0, Hear(Tick));
    }

    [Fact]
    public void A_loop_ends_with_its_object()
    {
        var fuse = SceneTree.Create("bomb");
        desk.Add(Steady(RecordingKind.Loop, .2f), fuse);
        Hear(.2f);
        Assert.Equal(.2f, Hear(Tick), .01f);

        fuse.Destroy();
        desk.Place(null);
        Hear(.1f);
        Assert.Equal(0, Hear(Tick));
    }

    [Fact]
    public void A_hum_follows_what_drives_it()
    {
        desk.Add(Steady(RecordingKind.Loop, .2f, follows: "BIKE"), null);
        // As long as nothing has set BIKE, the hum is silent.
        Assert.Equal(0, Hear(.2f));
        desk.Set("BIKE", 25);
        // At 25 the hum reaches half of its own level of 0.2.
        Assert.Equal(.1f, Hear(Tick), .01f);
    }

    [Fact]
    public void Sounds_come_from_where_their_object_is()
    {
        var camera = SceneTree.Create("camera").Add<SoundListener>();
        var door = SceneTree.Create("door");
        door.Position = new Vector3(20, 0, 10);
        desk.Add(Steady(RecordingKind.Loop, .2f) with { HasPlace = true }, door);
        desk.Place(camera);
        Hear(.2f);

        (float left, float right) = Sides(Tick);
        Assert.True(right > left * 2, $"{left} {right}");

        // Ten times as far in the same direction, so the loss comes from distance alone.
        door.Position = new Vector3(200, 0, 100);
        desk.Place(camera);
        // One tick is mixed and not measured, so that the next has only the new place in it.
        Hear(Tick);
        Assert.True(Sides(Tick).Right < right / 5);
    }

    [Fact]
    public void Suspended_sound_goes_on_where_it_was()
    {
        desk.Add(Steady(RecordingKind.Effect, .2f), null);
        Hear(1.5f);
        desk.IsSuspended = true;
        Assert.Equal(0, Hear(5));
        desk.IsSuspended = false;
        // 1.5 and 0.4 make 1.9 s of a sound of 2 s, so it is still heard, and 0.2 s later it is
        // over. The 5 s of suspension must not count.
        Assert.Equal(.2f, Hear(.4f), .01f);
        Hear(.2f);
        Assert.Equal(0, Hear(Tick));
    }

    /// <summary>Or all clicks of a long talk would come at its end.</summary>
    [Fact]
    public void What_happens_in_silence_isnt_heard_later()
    {
        desk.IsSuspended = true;
        desk.Add(Steady(RecordingKind.Effect, .2f), null);
        desk.Add(Steady(RecordingKind.Loop, .1f), null);
        desk.IsSuspended = false;
        // The loop alone gives 0.1; had the effect been kept, there would be 0.3.
        Assert.Equal(.1f, Hear(.4f), .01f);
    }

    /// <summary>When the system's sound has broken down, nobody takes it any more. Each blow would keep its puppet, and so the whole match.</summary>
    [Fact]
    public void What_nobody_can_hear_is_forgotten()
    {
        var blow = Steady(RecordingKind.Effect, .2f);
        // A function of its own, so that no local variable of the test keeps a puppet alive. It
        // isn't put into the scene tree either, which leaves the desk as the one to hold it.
        WeakReference Strike()
        {
            var puppet = new SceneObject("puppet");
            desk.Add(blow, puppet);
            return new(puppet);
        }

        var puppets = Enumerable.Range(0, 100).Select(_ => Strike()).ToList();
        GC.Collect();
        // Nothing was filled meanwhile, so the desk must let go by itself. A few may still be
        // waiting.
        Assert.InRange(puppets.Count(puppet => puppet.IsAlive), 0, 10);
    }

    [Fact]
    public void A_sound_that_fails_is_named_and_silent()
    {
        var lines = new List<string>();
        void Keep(string line, bool isError) => lines.Add(line);
        Log.Written += Keep;
        // The recording is made inside Made, so the log must be listened to by now. Its exception
        // has to end as a log line, or Wait would throw here.
        desk.Add(Made(new Recording("Moo", RecordingKind.Loop, 1, _ => throw new FormatException("there is no cow"))), null);
        Log.Written -= Keep;
        Assert.Equal(0, Hear(2));
        Assert.Contains("no cow", Assert.Single(lines));
    }

    [Fact]
    public void However_much_happens_at_once_nothing_distorts()
    {
        // Added up, these would reach 12, far above the full scale of 1.
        for (int i = 0; i < 20; i++) desk.Add(Steady(RecordingKind.Effect, .6f), null);
        var buffer = new float[4800];
        desk.Fill(buffer);
        Assert.InRange(buffer.Max(), .5f, 1);
    }

    /// <summary>Two seconds of an unchanging value, in bars of half a second. Heard at that value with the fader in the middle.</summary>
    static Cue Steady(RecordingKind kind, float level, string follows = "")
    {
        // The fader takes 0.7 of the value, which is divided out here: 0.1 becomes 4681 of 32767.
        // A level above 0.7 would not fit into a short.
        short value = (short)(level / .7f * short.MaxValue);
        var samples = new Samples([.. Enumerable.Repeat(value, 2 * Samples.Rate)], 1);
        return Made(new Recording($"{kind} {level}", kind, 1, _ => samples) { Bar = .5f, Follows = follows });
    }

    static Cue Made(Recording recording)
    {
        recording.Next().Wait();
        return new Cue(recording);
    }

    /// <summary>Plays on, and gives the loudness at the end.</summary>
    float Hear(float seconds) => Sides(seconds).Left;

    (float Left, float Right) Sides(float seconds)
    {
        // Two floats make a frame, left before right. The time must be long enough for one frame,
        // or there is no end to read.
        var buffer = new float[(int)(seconds * Samples.Rate) * 2];
        desk.Fill(buffer);
        return (buffer[^2], buffer[^1]);
    }
}
