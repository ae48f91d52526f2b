/*
 * Turns the short sums in pose rows into directions. PoseRow has Read split a text into terms
 * once, and calls In whenever the row is applied, so that axes of the body follow how it is turned
 * at that moment. PartOf and HasSide read the name at the front of a row, and Mirrored gives the
 * sum for the opposite limb. An unknown part or direction throws a FormatException while the poses
 * are being read.
 */
using System.Globalization;
using System.Numerics;

namespace Knockabout.Match.Puppet;

/// <summary>A direction as a sum such as "spine.forward - 0.5 up": numbers times axes of the body, of the world, or what the caller gives.</summary>
readonly record struct PoseSum(PoseSum.Term[] Terms)
{
    /// <summary>
    /// Up is the world's, PartUp the part's own. Direction reads whatever it doesn't list as
    /// Forward, so a new source needs its own arm there.
    /// </summary>
    public enum Source { Up, Ahead, Aim, Right, PartUp, Forward }

    /// <param name="Part">Whose axis it is; the world and the caller have none.</param>
    public readonly record struct Term(float Factor, Source Source, DetailGroup Part);

    /// <summary>Limbs without a side read as the left ones.</summary>
    static readonly Dictionary<string, DetailGroup> parts = new()
    {
        ["ball"] = DetailGroup.Ball, ["hips"] = DetailGroup.Hips, ["belly"] = DetailGroup.Spine, ["spine"] = DetailGroup.Spine2, ["head"] = DetailGroup.Head,
        ["upperArm"] = DetailGroup.LeftUpperArm, ["foreArm"] = DetailGroup.LeftLowerArm, ["hand"] = DetailGroup.LeftHand,
        ["thigh"] = DetailGroup.LeftUpperLeg, ["leg"] = DetailGroup.LeftLowerLeg, ["foot"] = DetailGroup.LeftFoot,
    };

    /// <summary>The puppet's left is its right's opposite, and so are the axes that point there.</summary>
    public PoseSum Mirrored => new([.. Terms.Select(t => t with { Part = t.Part.Mirror, Factor = t.Source == Source.Forward ? -t.Factor : t.Factor })]);

    /// <summary>
    /// The sum isn't normalised, because a push takes its strength from the length: "-24 up" gives
    /// (0, -24, 0). No terms give zero.
    /// </summary>
    public Vector3 In(in PoseFrame frame)
    {
        var sum = Vector3.Zero;
        foreach (var term in Terms) sum += term.Factor * Direction(term, frame);
        return sum;
    }

    public static PoseSum Read(string text)
    {
        var terms = new List<Term>();
        float factor = 1;
        // Spaces around the signs make "-24" and "- 24" read alike, but also rule out exponents
        // such as 1e-3.
        foreach (var word in text.Replace("-", " - ").Replace("+", " + ").Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // Signs and numbers gather in the factor until a direction uses it up: for "- 0.5 up"
            // it goes from 1 to -1 to -0.5.
            if (word == "-") factor = -factor;
            else if (word == "+") factor = 1;
            else if (char.IsDigit(word[0])) factor *= Number(word);
            else
            {
                terms.Add(ReadTerm(word, factor));
                factor = 1;
            }
        }
        return new([.. terms]);
    }

    public static bool HasSide(string text) => NameIn(text) is var name && (name.StartsWith("left") || name.StartsWith("right"));

    public static DetailGroup PartOf(string text)
    {
        string name = NameIn(text);
        bool isRight = name.StartsWith("right");
        // "rightHand" becomes "hand", which finds the left hand, whose mirror is returned below.
        if (isRight || name.StartsWith("left")) name = char.ToLowerInvariant(name[isRight ? 5 : 4]) + name[(isRight ? 6 : 5)..];
        if (!parts.TryGetValue(name, out var part)) throw new FormatException($"A puppet has no {name}");
        return isRight ? part.Mirror : part;
    }

    public static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);

    /// <summary>
    /// Only the first name counts, without a leading minus: "-head.up" gives "head".
    /// </summary>
    static string NameIn(string text) => text.Trim('-', ' ').Split('.')[0];

    static Term ReadTerm(string word, float factor) => word switch
    {
        "up" => new(factor, Source.Up, default),
        "ahead" => new(factor, Source.Ahead, default),
        "aim" => new(factor, Source.Aim, default),
        _ when word.EndsWith(".right") => new(factor, Source.Right, PartOf(word)),
        _ when word.EndsWith(".up") => new(factor, Source.PartUp, PartOf(word)),
        _ when word.EndsWith(".forward") => new(factor, Source.Forward, PartOf(word)),
        _ => throw new FormatException($"{word} is no direction"),
    };

    static Vector3 Direction(Term term, in PoseFrame frame) => term.Source switch
    {
        Source.Up => Vector3.UnitY,
        Source.Ahead => frame.Ahead,
        Source.Aim => frame.Aim,
        Source.Right => frame.Body.BodyOf(term.Part).Owner.Right,
        Source.PartUp => frame.Body.BodyOf(term.Part).Owner.Up,
        _ => frame.Body.BodyOf(term.Part).Owner.Forward,
    };
}
