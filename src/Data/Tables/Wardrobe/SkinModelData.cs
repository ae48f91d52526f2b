using System.Numerics;
using System.Text.Json;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;

namespace Knockabout.Data.Tables;

/// <summary>Where hats, glasses and what is carried sit on each puppet, by skin and then by role.</summary>
public static class SkinModelData
{
    static readonly JsonSerializerOptions vectors = new() { IncludeFields = true, PropertyNameCaseInsensitive = true };
    static readonly Kept<Dictionary<int, Dictionary<int, OffsetInfo>>> all = new(Read);

    /// <summary>None for what has no place of its own on that puppet.</summary>
    public static OffsetInfo? GetOffsetInfo(int roleID, int skinID) => all.Value.GetValueOrDefault(skinID)?.GetValueOrDefault(roleID);

    /// <summary>What packs bring to wear stands beside what the game has.</summary>
    static Dictionary<int, Dictionary<int, OffsetInfo>> Read()
    {
        var found = new Dictionary<int, Dictionary<int, OffsetInfo>>();
        foreach (var (skin, places) in Assets.Jsons<Dictionary<int, Dictionary<int, OffsetInfo>>>("StaticData/SkinModelData", vectors).SelectMany(file => file)) found[skin] = places;
        return found;
    }

    /// <param name="pos">From the middle of the bone.</param>
    /// <param name="eulerAngle">Degrees.</param>
    /// <param name="pBone">10 head, 18 right hand, 54 upper trunk.</param>
    /// <param name="other">It presses down what hangs loose there, such as a tuft.</param>
    public sealed record OffsetInfo(Vector3 pos, Vector3 eulerAngle, Vector3? scale, int pBone, bool other = true)
    {
        public Bone Bone => pBone switch { 10 => Bone.Head, 18 => Bone.HandRight, 54 => Bone.UpperTrunk, _ => Bone.Hips };

        public Matrix4x4 Matrix =>
            Matrix4x4.CreateScale(scale ?? Vector3.One) * Place.Turn(eulerAngle.Y, eulerAngle.Z, eulerAngle.X) * Matrix4x4.CreateTranslation(pos);
    }
}
