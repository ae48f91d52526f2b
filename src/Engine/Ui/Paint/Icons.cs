namespace Knockabout.Engine.Ui;

/// <summary>Icons by the names that templates use: Coin, emoji/Laugh, heads/Rusk, props/bomb. Rendered pictures go before drawings.</summary>
public static class Icons
{
    static readonly Icon nothing = _ => { };
    static readonly string[] rendered = ["heads/", "bodies/", "tops/", "bottoms/", "outfits/", "things/", "props/"];

    public static Icon? Find(string? name)
    {
        if (string.IsNullOrEmpty(name)) return null;
        if (IsRendered(name) && UIPictures.Find(name) is { } picture) return pen => pen.Picture(picture);
        return Assets.Assets.Load<Icon>(name);
    }

    public static bool Exists(string name) => Find(name) is not null;

    /// <summary>One that the kit itself needs.</summary>
    public static Icon Of(string name) => Find(name) ?? nothing;

    internal static Portrait Portrait(string name)
    {
        var path = name.Contains('/') ? name : "heads/" + name;
        return new(UIPictures.Find(path), Assets.Assets.Load<Icon>(path) ?? nothing);
    }

    static bool IsRendered(string name) => Array.Exists(rendered, folder => name.StartsWith(folder, StringComparison.Ordinal));
}
