using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>A thing's picture in the colour of its quality; a patch in the corner says that it is only a piece.</summary>
[Supplied(typeof(UIImage))]
public sealed class UISpecialIcon : Component
{
    const string PropPath = "props/";

    static readonly (string Rarity, string Tone)[] qualities =
        [("common", "cloud"), ("common", "cloud"), ("uncommon", "mint"), ("rare", "sky"), ("epic", "grape"), ("legendary", "sun")];

    UIImage Image => Get<UIImage>()!;

    /// <summary>The colour by which players know how rare something is.</summary>
    public static string ToneOf(int quality) => Look(quality).Tone;

    /// <summary>The same as the word that paints it around a thing.</summary>
    public static string RarityOf(int quality) => Look(quality).Rarity;

    /// <param name="quality">0 to 5.</param>
    public void SetIcon(int quality, string? iconPath, bool isPiece)
    {
        var (rarity, tone) = Look(quality);
        Image["rarity"] = rarity;
        if (Frame is { } frame) frame["tone"] = tone;
        (Image.Sprite, Image.Enabled) = (iconPath ?? "", !string.IsNullOrEmpty(iconPath));
        Image["piece"] = isPiece ? "true" : null;
    }

    public void SetSkinIcon(int quality, string? iconPath, bool isPiece) => SetIcon(quality, iconPath, isPiece);

    public void SetPropIcon(int quality, string? iconPath) => SetIcon(quality, iconPath, isPiece: false);

    /// <summary>The picture of a prop by the name that its table row gives.</summary>
    public static string PropIcon(string propIcon) => propIcon == "" ? "" : PropPath + propIcon;

    public void SetIconSize(float x, float y) => Image.Rect.Size = new Vector2(x, y);

    static (string Rarity, string Tone) Look(int quality) => qualities[Math.Clamp(quality, 0, qualities.Length - 1)];

    /// <summary>The little window in which the picture lies, if it lies in one.</summary>
    UIGraphic? Frame => Owner.Parent?.Get<UIGraphic>() is { Tag: "frame" } frame ? frame : null;
}
