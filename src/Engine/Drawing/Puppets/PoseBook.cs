using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;
using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Engine.Drawing;

/// <summary>Made-up poses by name, from content/Puppets/Poses.json: moments of a brawl, and how each puppet likes to stand.</summary>
public static class PoseBook
{
    static readonly JsonSerializerOptions options = new(JsonSerializerDefaults.Web) { Converters = { new JsonStringEnumConverter() } };

    static readonly Lazy<Dictionary<string, Row>> rows = new(() =>
        (AssetFiles.Json<Row[]>("Puppets/Poses", options) ?? []).ToDictionary(row => row.Pose));

    /// <param name="Bend">Yaw, pitch and roll of trunk and head.</param>
    /// <param name="LeftArm">Where the upper and the lower part point; the lower one follows unless told.</param>
    sealed record Row(string Pose, Dictionary<Bone, float[]>? Bend, float[][]? LeftArm, float[][]? RightArm, float[][]? LeftLeg, float[][]? RightLeg);

    public static PoseMaker Find(string name)
    {
        var pose = new PoseMaker();
        if (!rows.Value.TryGetValue(name, out var row))
        {
            Log.ErrorOnce($"No pose is called {name}");
            return pose;
        }
        foreach (var (bone, turn) in row.Bend ?? []) pose.Bend(bone, turn[0], turn[1], turn[2]);
        if (row.LeftArm is { } left) pose.Arm(true, new(left[0]), Lower(left));
        if (row.RightArm is { } right) pose.Arm(false, new(right[0]), Lower(right));
        if (row.LeftLeg is { } leftLeg) pose.Leg(true, new(leftLeg[0]), Lower(leftLeg));
        if (row.RightLeg is { } rightLeg) pose.Leg(false, new(rightLeg[0]), Lower(rightLeg));
        return pose;
    }

    static Vector3? Lower(float[][] limb) => limb.Length > 1 ? new(limb[1]) : null;
}
