using Knockabout.Engine.Drawing;
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>Icons by the names that templates use: Coin, emoji/Laugh, heads/Rusk, props/bomb. Rendered pictures go before drawings.</summary>
public static class Icons
{
    static readonly Icon nothing = _ => { };

    public static Icon? Find(string? name)
    {
        if (string.IsNullOrEmpty(name)) return null;
        if (Picture(name) is { } picture) return pen => pen.Picture(picture);
        return Assets.Assets.Load<Icon>(name);
    }

    public static bool Exists(string name) => Find(name) is not null;

    /// <summary>One that the kit itself needs.</summary>
    public static Icon Of(string name) => Find(name) ?? nothing;

    internal static Face Face(string name)
    {
        var path = name.Contains('/') ? name : "heads/" + name;
        return new(Picture(path), Assets.Assets.Load<Icon>(path) ?? nothing, UIPictures.Cache.IsOnItsWay(path));
    }

    /// <summary>A folder alone, such as heads/, is what a template says before it knows whose.</summary>
    internal static SKImage? Picture(string name) => Assets.Assets.Makes<Portrait>(name) && !name.EndsWith('/') ? UIPictures.Find(name) : null;
}
