using Knockabout.Engine.Assets;
using Knockabout.Engine.Ui;

namespace Knockabout.Toybox.Icons;

/// <summary>Finds drawn icons: Coin, Rank gold, emoji/Laugh, and stand-ins for the rendered heads/Rusk and props/bomb.</summary>
public static class IconBook
{
    static readonly Dictionary<string, Icon> icons = IconList.All.Concat(IconList.More)
        .Concat(Emoticons.All.Select(entry => (Name: "emoji/" + entry.Name, entry.Icon)))
        .ToDictionary(entry => Plain(entry.Name), entry => entry.Icon);

    /// <summary>What has no drawing of its own is better missed for a moment, while it is rendered, than taken for something else.</summary>
    static readonly Icon notYet = _ => { };

    public static void Register() => Assets.Register("", Find);

    public static Icon? Find(string name)
    {
        if (icons.TryGetValue(Plain(name), out var icon)) return icon;
        var (folder, thing) = name.Split('/') is [.., var before, var last] ? (before, last) : ("", name);
        return folder.ToLowerInvariant() switch
        {
            "heads" or "bodies" => thing.EndsWith("-dyed", StringComparison.Ordinal) ? notYet : PuppetIcons.Of(thing),
            "props" => icons.GetValueOrDefault(Plain(thing)) ?? (thing.EndsWith("chest", StringComparison.Ordinal) ? PrizeIcons.Chest : notYet),
            "badges" => Badge(thing),
            "frames" => pen => pen.Add(Shapes.Tube("M50 9 A41 41 0 0 1 50 91 A41 41 0 0 1 50 9", 14), Tones.Of(thing)),
            "tones" => pen => pen.Mark(Shapes.Block(0, 0, 100, 100, 0), Tones.Of(thing).Light),
            _ => Assets.Makes<Portrait>(name) ? notYet : null,
        };
    }

    /// <summary>A picture sewn on a patch, whose colour tells its grade from 1 to 5: "Fist 3".</summary>
    static Icon Badge(string name)
    {
        var (picture, grade) = (name[..^2], name[^1] - '1');
        Tone[] grades = [Style.Cloud, Style.Mint, Style.Sky, Style.Grape, Style.Sun];
        var sign = icons.GetValueOrDefault(Plain(picture), PrizeIcons.Star);
        return pen =>
        {
            pen.Add(Shapes.Circle(50, 50, 44), grades[Math.Clamp(grade, 0, 4)]);
            pen.Part(sign, size: 0.62f);
        };
    }

    static string Plain(string name) => name.Replace(" ", "").Replace("-", "").ToLowerInvariant();
}
