using System.Globalization;
using Knockabout.Data.Tables;

namespace Knockabout.Client.Screens;

/// <summary>Finds the picture behind the names that rules and tables use for what a button shows.</summary>
static class FightIcons
{
    /// <summary>The puppet's own moves have names from before there were pictures.</summary>
    static readonly Dictionary<string, string> moves = new() { ["ui3_zhandou_icon_big_quanji"] = "Fist", ["Zhuaqu"] = "Grab", ["Songshou"] = "Throw", ["KickBall"] = "Ball", ["Item130510"] = "props/bomb" };

    public static string Of(string name) =>
        moves.TryGetValue(name, out var icon) ? icon
        : name.StartsWith("Item", StringComparison.Ordinal) && int.TryParse(name[4..], CultureInfo.InvariantCulture, out int prop) ? OfProp(prop)
        : $"props/{name}";

    public static string OfProp(int propID) => PropStaticData.GetProp(propID) is { propIcon: not "" } prop ? $"props/{prop.propIcon}" : "Bag";
}
