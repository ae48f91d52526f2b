using Knockabout.Data.Helpers;
using Knockabout.Engine.Assets;

namespace Knockabout.Data.Tables;

/// <summary>The game's version, as the login shows it.</summary>
public static class VersionStaticData
{
    static readonly Lazy<VersionData?> data = new(() => Util.ToObject<VersionData>(Assets.Text("StaticData/Version")));

    /// <summary>Missing when the file is.</summary>
    public static VersionData? GetData() => data.Value;

    public sealed record VersionData(string Version, int VersionID);
}
