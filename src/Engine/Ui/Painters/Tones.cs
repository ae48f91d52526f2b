/*
 * Maps the tone names of templates to colour sets and picks the colour for writing. Ink tries an
 * element's own colour, then its ink, then its tone; for the tone it asks OnDark and OnColour,
 * which climb the parents to judge the surface below.
 */
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>Colours by the names that templates use.</summary>
public static class Tones
{
    public static readonly Dictionary<string, Tone> All = new()
    {
        ["sun"] = Style.Sun, ["coral"] = Style.Coral, ["mint"] = Style.Mint, ["sky"] = Style.Sky, ["grape"] = Style.Grape, ["rose"] = Style.Rose,
        ["cream"] = Style.Cream, ["sand"] = Style.Sand, ["wood"] = Style.Wood, ["cloud"] = Style.Cloud, ["night"] = Style.Night,
        ["bronze"] = Tone.Of("#F0B98A", "#C98250", "#8A4D2A"), ["silver"] = Tone.Of("#F4F6FF", "#C3C9E0", "#7F87A8"), ["gold"] = Tone.Of("#FFF0A8", "#FFD24A", "#C98A12"),
        ["crystal"] = Tone.Of("#D6FBFF", "#7FE3F2", "#2F9FC4"), ["legend"] = Tone.Of("#FFC2F1", "#E86BD6", "#8C2FB0"),
        ["primary"] = Style.Primary, ["secondary"] = Style.Secondary, ["danger"] = Style.Danger,
    };

    public static Tone Of(string name) => All.GetValueOrDefault(name, Style.Cream);

    /// <summary>The colour of writing: its own, else what reads well on the surface below.</summary>
    internal static SKColor Ink(UIGraphic it) => it is UIText && it.Colour is { } own ? new(own.R, own.G, own.B, own.A) : it["ink"] is { } ink ? SKColor.Parse(ink) : it["tone"] switch
    {
        null or "plum" => OnDark(it) ? Style.Cream.Light : Style.Plum,
        "soft" => OnDark(it) ? Style.Cloud.Base : OnColour(it) ? Style.Plum.WithAlpha(205) : Style.PlumSoft,
        "light" => Style.Cream.Light,
        var name => OnDark(it) ? Of(name).Light : Of(name).Dark,
    };

    /// <summary>
    /// The nearest parent with a tone decides, and any tone but cream counts as colour. A parent
    /// without one counts if its style is primary or danger, else the question passes upwards; past
    /// the root it is false.
    /// </summary>
    static bool OnColour(UIGraphic it) => it.Parent is { } surface && (surface["tone"] is { } tone ? tone != "cream" : surface.Style is "primary" or "danger" || OnColour(surface));

    static bool OnDark(UIGraphic it)
    {
        for (var surface = it.Parent; surface != null; surface = surface.Parent)
        {
            // Night is tested before the tag, so a night card is dark, while a plain card inside
            // glass ends the climb as light.
            if (surface.Tag == "glass" || surface["tone"] == "night") return true;
            if (surface.Tag is "panel" or "dialog" or "card" or "button") return false;
        }
        return false;
    }
}
