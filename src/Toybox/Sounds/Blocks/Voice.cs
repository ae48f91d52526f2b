namespace Knockabout.Toybox.Sounds;

/// <summary>
/// A throat and a mouth: a buzz with breath runs through three resonances that glide between vowels ("say a>o").
/// A small "size" makes a small head, "rough" a croak, "nose" a quack, "puff" an h before the vowel;
/// "bend" moves the pitch in semitones.
/// </summary>
static class Voice
{
    static (float, float, float) Mouth(char vowel) => vowel switch
    {
        'a' => (800, 1250, 2700),
        'e' => (450, 1900, 2550),
        'i' => (300, 2250, 3000),
        'o' => (480, 850, 2600),
        'u' => (330, 750, 2400),
        'm' => (250, 1000, 2200), // closed lips
        _ => (550, 1450, 2500),
    };

    public static void Add(float[] samples, Step step)
    {
        Curve pitch = step.Pitch("220"), bend = step.Curve("bend", "0");
        string vowels = (step.Line.Value("say") ?? "a").Replace(">", "");
        float size = step.Number("size", 1), rough = step.Number("rough", 0), croak = step.Number("croak", 28);
        float breath = step.Number("breath", .05f), nose = step.Number("nose", 0), puff = step.Number("puff", 0);
        Filter throat = new(), first = new(), second = new(), third = new();
        throat.Set(1800 / size, .7f);
        uint seed = (uint)step.Random.Next() | 1;
        float phase = 0, advance = 0, drift = 0, air = 0, buzz = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            if (i % 32 == 0)
            {
                float time = (float)i / Step.Rate;
                drift = .98f * drift + .06f * Noise.Next(ref seed); // nobody holds a note quite still
                advance = pitch.At(time) * MathF.Pow(2, (bend.At(time) + drift) / 12) / Step.Rate;
                air = puff * MathF.Exp(-time * 45);
                buzz = (1 - air) * (1 - rough * Shape.Smooth(time * croak % 1)); // a rattling throat lets it through in puffs
                (float f1, float f2, float f3) = Between(vowels, time / step.Length);
                first.Set(f1 / size, 3 - nose);
                second.Set(f2 / size * (1 + .2f * nose), 6);
                third.Set(f3 / size, 8);
            }
            if ((phase += advance) >= 1) phase--;
            float source = throat.Low(Tone.Saw(phase, advance) * buzz + (breath + air) * 3 * Noise.Next(ref seed));
            samples[i] += first.Band(source) * (1 - .5f * nose) + second.Band(source) * (.7f + nose) + third.Band(source) * (.3f + .3f * nose);
        }
    }

    static (float, float, float) Between(string vowels, float way)
    {
        float place = Math.Clamp(way, 0, .999f) * (vowels.Length - 1);
        int index = (int)place;
        (float a1, float a2, float a3) = Mouth(vowels[index]);
        (float b1, float b2, float b3) = Mouth(vowels[Math.Min(index + 1, vowels.Length - 1)]);
        float part = Shape.Smooth(place - index);
        return (a1 + (b1 - a1) * part, a2 + (b2 - a2) * part, a3 + (b3 - a3) * part);
    }
}
