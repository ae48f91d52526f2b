using Knockabout.Engine.Assets;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Tools;

/// <summary>One of the things that the game has loaded or made, and its bytes.</summary>
public readonly record struct UsageAsset(string Name, long MemoryUsage)
{
    /// <summary>Meshes, sounds and pictures, the largest first.</summary>
    public static List<UsageAsset> All =>
    [
        .. Perishable.Made.Select(thing => new UsageAsset(thing.Name, thing.Size))
            .Concat(UIPictures.Cache.Things.Select(picture => new UsageAsset(picture.Path, picture.Thing.Info.BytesSize64)))
            .OrderByDescending(asset => asset.MemoryUsage),
    ];
}
