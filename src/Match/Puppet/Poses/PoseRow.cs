using Knockabout.Engine.Physics;

namespace Knockabout.Match.Puppet;

/// <summary>
/// One row of a pose. <c>"head.up > ahead : 0.1 4 body"</c> turns the head's up axis ahead, with that foresight and speed,
/// the speed weakened as the body is; <c>"spine += 4 up + aim : body"</c> changes its speed by metres in a second, and
/// <c>"leg push -24 up"</c> pushes it with newton seconds. A limb without a side stands for both: the row holds as written
/// for the left one and mirrored for the right one.
/// </summary>
readonly record struct PoseRow(DetailGroup Part, PoseSum Axis, PoseSum Target, float Stability, float Speed, PoseGain Gain, ForceMode? Push)
{
    public static IEnumerable<PoseRow> Read(string text)
    {
        ForceMode? push = text.Contains("+=") ? ForceMode.VelocityChange : text.Contains(" push ") ? ForceMode.Impulse : null;
        var (front, rest) = Split(text, push switch { null => ">", ForceMode.Impulse => " push ", _ => "+=" });
        var (sum, manner) = Split(rest, ":");
        var words = manner.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var gain = words.Length > 0 && Enum.TryParse<PoseGain>(words[^1], ignoreCase: true, out var named) && !char.IsDigit(words[^1][0]) ? named : PoseGain.Full;
        var part = PoseSum.PartOf(front);
        var row = push is null
            ? new PoseRow(part, PoseSum.Read(front), PoseSum.Read(sum), PoseSum.Number(words[0]), PoseSum.Number(words[1]), gain, null)
            : new PoseRow(part, new([]), PoseSum.Read(sum), 0, 0, gain, push);
        return PoseSum.HasSide(front) || part.Mirror == part ? [row] : [row, row.Mirrored];
    }

    public void Apply(in PoseFrame frame)
    {
        var part = frame.Body.BodyOf(Part);
        float gain = frame.Body.Strength(Gain);
        if (Push is { } mode) part.AddForce2(Target.In(frame) * (gain * frame.Weight), mode, onlyOnce: false);
        else part.AlignToVector(Axis.In(frame), Target.In(frame) * frame.Weight, Stability, Speed * gain * frame.Vigour, part.AngularVelocity);
    }

    PoseRow Mirrored => this with { Part = Part.Mirror, Axis = Axis.Mirrored, Target = Target.Mirrored };

    static (string, string) Split(string text, string mark)
    {
        int place = text.IndexOf(mark, StringComparison.Ordinal);
        return place < 0 ? (text.Trim(), "") : (text[..place].Trim(), text[(place + mark.Length)..].Trim());
    }
}

/// <summary>Which of the body's weaknesses slow a row down.</summary>
enum PoseGain
{
    /// <summary>None.</summary>
    Full,

    /// <summary>How awake the body is.</summary>
    Force,

    /// <summary>That, and what the last hit took.</summary>
    Body,

    /// <summary>The same for the head.</summary>
    Head,
}
