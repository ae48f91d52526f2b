using Knockabout.Engine.Sound;

namespace Knockabout.Toybox.Sounds;

/// <summary>Plays scores on instruments made from recipes. A loop flows from its end into its start.</summary>
sealed class Band
{
    const float Loud = -23, Tail = 1.5f, MostSeconds = 600; // LUFS, seconds for the last echo, seconds of a piece

    /// <summary>Seconds of all notes together, which lie over each other. The game's own pieces have up to 1,000.</summary>
    const int MostPlayed = 4000;

    readonly Instruments instruments = new();

    public Samples Play(Score score)
    {
        float[][] mix = Mix(score);
        float level = Curve.Number(score.Head.Value("level") ?? "0");
        Mixer.Scale(Mixer.Decibel(Loud + level - Loudness.Whole(mix)), mix);
        Limiter.Apply(Mixer.Ceiling, mix);
        return Mixer.Press(mix);
    }

    /// <summary>Left and right, not yet brought to their final loudness.</summary>
    float[][] Mix(Score score)
    {
        var conductor = new Conductor(score);
        if (!(conductor.Length < MostSeconds)) throw new FormatException($"no piece lasts {conductor.Length} s");
        float tail = score.Head.Value("loop") == "yes" ? 0 : Tail;
        int length = (int)((conductor.Length + tail) * Step.Rate);
        float[] left = new float[length], right = new float[length], room = new float[length];
        double seconds = 0;
        foreach (IGrouping<Line, PlayedNote> part in conductor.Play().GroupBy(played => played.Part))
        {
            int turn = 0;
            foreach (PlayedNote played in part)
            {
                float[] note = instruments.Note(played, turn++);
                if ((seconds += (double)note.Length / Step.Rate) > MostPlayed) throw new FormatException("its notes last too long");
                Lay(played, note, left, right, room);
            }
            instruments.Rest();
        }
        Reverberate(room, left, right);
        return [left, right];
    }

    /// <summary>Notes that ring past the end of a piece go on at its start.</summary>
    static void Lay(PlayedNote played, float[] note, float[] left, float[] right, float[] room)
    {
        var part = new Step(played.Part, new Take(Random.Shared), 0);
        float gain = Mixer.Decibel(part.Number("gain", 0)) * MathF.Pow(played.Force, 1.4f), send = gain * part.Number("room", .15f);
        (float toRight, float toLeft) = MathF.SinCos(MathF.PI / 4 * (1 + part.Number("pan", 0)));
        toLeft *= gain;
        toRight *= gain;
        int at = (int)(played.Start * Step.Rate) % left.Length;
        foreach (float sample in note)
        {
            left[at] += sample * toLeft;
            right[at] += sample * toRight;
            room[at] += sample * send;
            if (++at == left.Length) at = 0;
        }
    }

    /// <summary>The room hears the last seconds first: a loop begins with the echo of its end.</summary>
    static void Reverberate(float[] send, float[] left, float[] right)
    {
        var room = new Room(.7f, 1.1f);
        for (int i = -Math.Min(send.Length, 2 * Step.Rate); i < send.Length; i++)
        {
            room.Next(send[i < 0 ? i + send.Length : i], out float toLeft, out float toRight);
            if (i < 0) continue;
            left[i] += toLeft;
            right[i] += toRight;
        }
    }
}
