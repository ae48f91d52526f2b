using System.Collections.Frozen;
using System.Numerics;
using System.Text.Json;
using Knockabout.Data.Helpers;
using Knockabout.Engine;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Puppet;

/// <summary>
/// A pose of a puppet: rows that turn parts of the body towards something, or push them. They stand in
/// content/Puppets/Moves.json; <see cref="PoseRow"/> tells how a row reads.
/// </summary>
public sealed class Pose
{
    const string File = "Puppets/Moves";

    static readonly FrozenDictionary<string, Pose> all = Read();

    readonly PoseRow[] rows;

    Pose(IEnumerable<PoseRow> rows) => this.rows = [.. rows];

    public static IEnumerable<string> Names => all.Keys;

    /// <summary>One that the file lacks moves nothing.</summary>
    public static Pose Named(string name)
    {
        if (all.TryGetValue(name, out var pose)) return pose;
        Log.ErrorOnce($"{File}.json has no pose {name}");
        return new Pose([]);
    }

    /// <summary>Holds the pose for this frame.</summary>
    /// <param name="ahead">What the rows call "ahead".</param>
    /// <param name="aim">What the rows call "aim".</param>
    /// <param name="weight">A share of the pose, for blending.</param>
    /// <param name="vigour">Makes all turns faster or slower.</param>
    public void Hold(CharacterInteraction body, Vector3 ahead = default, Vector3 aim = default, float weight = 1, float vigour = 1)
    {
        var frame = new PoseFrame(body, ahead, aim, weight, vigour);
        foreach (ref readonly var row in rows.AsSpan()) row.Apply(frame);
    }

    /// <summary>Only with the limbs of one side.</summary>
    public void HoldSide(CharacterInteraction body, bool isLeft, Vector3 ahead = default, Vector3 aim = default, float weight = 1, float vigour = 1)
    {
        var frame = new PoseFrame(body, ahead, aim, weight, vigour);
        foreach (ref readonly var row in rows.AsSpan())
            if (row.Part.IsLeft == isLeft) row.Apply(frame);
    }

    static FrozenDictionary<string, Pose> Read()
    {
        var poses = Util.ReadContent<Dictionary<string, string[]>>(File, new JsonSerializerOptions { ReadCommentHandling = JsonCommentHandling.Skip });
        return poses.ToFrozenDictionary(p => p.Key, p => new Pose(p.Value.SelectMany(PoseRow.Read)));
    }
}

/// <summary>What the rows of a pose need to know.</summary>
readonly record struct PoseFrame(CharacterInteraction Body, Vector3 Ahead, Vector3 Aim, float Weight, float Vigour);
