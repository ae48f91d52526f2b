using Knockabout.Engine.Assets;
using Knockabout.Engine.Ui;

namespace Knockabout.Toybox.Icons;

/// <summary>Finds drawn icons: Coin, Rank gold, emoji/Laugh, and stand-ins for the rendered heads/Rusk and props/bomb.</summary>
public static class IconBook
{
    static readonly Dictionary<string, Icon> icons = IconList.All.Concat(IconList.More)
        .Concat(Emoticons.All.Select(entry => (Name: "emoji/" + entry.Name, entry.Icon)))
        .ToDictionary(entry => Plain(entry.Name), entry => entry.Icon);

    public static void Register() => Assets.Register("", Find);

    public static Icon? Find(string name)
    {
        if (icons.TryGetValue(Plain(name), out var icon)) return icon;
        var (folder, thing) = name.Split('/') is [.., var before, var last] ? (before, last) : ("", name);
        return folder.ToLowerInvariant() switch
        {
            "" => null,
            "heads" or "bodies" => PuppetIcons.Of(thing),
            "props" => icons.GetValueOrDefault(Plain(thing)) ?? PrizeIcons.Chest,
            _ => MoreIcons.Gift,
        };
    }

    static string Plain(string name) => name.Replace(" ", "").Replace("-", "").ToLowerInvariant();
}
