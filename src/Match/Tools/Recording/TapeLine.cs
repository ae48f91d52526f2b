using System.Globalization;

namespace Knockabout.Match.Tools;

/// <summary>What a line of a recording tells.</summary>
enum TapeAct
{
    /// <summary>The arena stood, and the match began.</summary>
    Curtain,

    /// <summary>The clock has jumped, since the machine was too slow.</summary>
    Clock,

    /// <summary>Where everybody's hips were, so that a replay can tell whether it still follows.</summary>
    Places,

    // What the player did
    Walk, Button, Aim, Reach, CallOff,

    // What a developer ordered
    Prop, Skill, Fall, Respawn,

    // What was changed in practice: the player's puppet and what it is given, the dummy's mind, and who begins again
    Puppet, Supply, Wake, Again,
}

/// <summary>Something that happened in a tick, counted from the match's first.</summary>
/// <param name="IsEarly">It came after the player's turn in that tick, so before the next: mostly a finger or the mouse.</param>
readonly record struct TapeLine(int Tick, bool IsEarly, TapeAct Act, double First = 0, double Second = 0, double Third = 0)
{
    /// <summary>Seconds of thirty years.</summary>
    const double Largest = 1e9;

    /// <summary>Five minutes: no arena takes that long to build, and a replay shows nothing before.</summary>
    const int LastCurtain = 15_000;

    public static TapeLine Read(string text)
    {
        var words = text.Split(' ');
        if (words.Length != 6) throw new FormatException("needs six words");
        var line = new TapeLine(int.Parse(words[0], CultureInfo.InvariantCulture), words[1] == "early", Enum.Parse<TapeAct>(words[2]), Number(words[3]), Number(words[4]), Number(words[5]));
        return line is { Act: TapeAct.Curtain, Tick: > LastCurtain } ? throw new FormatException("the match never begins") : line;
    }

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{Tick} {(IsEarly ? "early" : "late")} {Act} {First:R} {Second:R} {Third:R}");

    static double Number(string word) =>
        double.Parse(word, CultureInfo.InvariantCulture) is var number && Math.Abs(number) < Largest ? number : throw new FormatException($"{word} is no number of a match");
}
