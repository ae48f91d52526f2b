using System.Globalization;

namespace Knockabout.Engine.Ui;

/// <summary>How wide or high an element wants to be.</summary>
enum UISizing { Unsaid, Pixels, Percent, Fill, Fit }

/// <summary>A length as templates write it: 300, 50%, fill or fit.</summary>
readonly record struct UILength(UISizing Sizing, float Value = 0)
{
    public static UILength Read(string? text) => text switch
    {
        null => default,
        "fill" => new(UISizing.Fill),
        "fit" => new(UISizing.Fit),
        _ when text.EndsWith('%') => new(UISizing.Percent, Number(text[..^1])),
        _ => new(UISizing.Pixels, Number(text)),
    };

    public bool FitsContents => Sizing is UISizing.Unsaid or UISizing.Fit;

    /// <summary>Null where the contents or the room decide.</summary>
    public float? In(float room) => Sizing switch
    {
        UISizing.Pixels => Value,
        UISizing.Percent => room * Value / 100,
        _ => null,
    };

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
