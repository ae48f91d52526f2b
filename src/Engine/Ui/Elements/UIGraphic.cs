using System.Globalization;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>
/// What an element shows: its words, icon, tone and state, and whatever else its template says. It is painted by the kind
/// of element that it is, and painted again only when one of these has changed.
/// </summary>
public abstract partial class UIGraphic : Component
{
    [Cloned] Dictionary<string, string> attributes = [];
    [Cloned] string words = "";
    [Cloned] float? value;
    [Cloned] bool on;
    [Cloned] Colour? colour;

    RectTransform? rect;
    UIControl? control;

    public RectTransform Rect => rect ??= Get<RectTransform>()!;

    /// <summary>The name of its element in templates.</summary>
    public string Tag => Rect.Kind.Name;

    /// <summary>Its template has a place for words, even if nothing stands there yet.</summary>
    public bool HasLabel => attributes.ContainsKey("text");

    /// <summary>Its writing, with tags for colour, size and little pictures.</summary>
    public string Words { get => words; set => Change(ref words, value, mayResize: true); }

    /// <summary>The name of a drawn icon or the path of a rendered picture; empty for none.</summary>
    public string Picture { get => this["icon"] ?? ""; set => this["icon"] = value; }

    /// <summary>How full, how far or how ready, from 0 to 1.</summary>
    public float Value { get => value ?? 1; set => Change(ref this.value, value, mayResize: false); }

    /// <summary>Chosen, ticked or lit.</summary>
    public bool On { get => on; set => Change(ref on, value, mayResize: false); }

    /// <summary>The colour of the writing, or what a picture is tinted with; null is as the surface below wants it.</summary>
    public Colour? Colour { get => colour; set => Change(ref colour, value, mayResize: false); }

    /// <summary>Anything else that this kind of element understands, by the names that templates use.</summary>
    public string? this[string name]
    {
        get => attributes.GetValueOrDefault(name);
        set
        {
            if (this[name] == value) return;
            // Clones share what they were made with until they differ.
            attributes = new(attributes);
            if (value is null) attributes.Remove(name);
            else attributes[name] = value;
            Repaint();
            Rect.Touch();
            // Writing takes the colour that reads well on what lies below.
            if (name == "tone") RepaintTexts();
        }
    }

    internal string Style => this["style"] ?? "";
    internal Tone? Tone => this["tone"] is { } name ? Tones.Of(name) : null;
    internal Icon? Icon => Icons.Find(this["icon"]);
    internal UIGraphic? Parent => Around(Rect);
    internal Look Look => (control ??= Get<UIControl>())?.Look ?? Look.Normal;
    internal bool Has(string name) => attributes.ContainsKey(name);
    internal bool Is(string name) => this[name] == "true";

    internal void Give(Dictionary<string, string> given)
    {
        attributes = given;
        words = given.GetValueOrDefault("text", "");
        on = given.GetValueOrDefault("on") == "true";
        value = given.ContainsKey("value") ? Number("value", 0) : null;
    }

    internal bool HasValue => value is not null;

    internal float ValueOr(float otherwise) => value ?? otherwise;

    internal float Number(string name, float otherwise) => this[name] is { } text ? Numbers(text)[0] : otherwise;

    /// <summary>One or two numbers, of which a single one counts for both directions.</summary>
    internal (float X, float Y) Pair(string name, float x, float y)
    {
        if (this[name] is not { } text) return (x, y);
        var numbers = Numbers(text);
        return (numbers[0], numbers[^1]);
    }

    internal virtual SKSize? Measure(SKSize room) => Rect.Kind.Fit?.Invoke(this, room);

    void Change<T>(ref T field, T next, bool mayResize)
    {
        if (EqualityComparer<T>.Default.Equals(field, next)) return;
        field = next;
        Repaint();
        if (mayResize) Rect.Touch();
    }

    /// <summary>The nearest element upwards that is painted.</summary>
    static UIGraphic? Around(RectTransform rect)
    {
        for (var around = rect.Parent; around is not null; around = around.Parent)
            if (around.Graphic is { } graphic) return graphic;
        return null;
    }

    void RepaintTexts()
    {
        foreach (var text in Owner.GetAllInChildren<UIText>()) text.Repaint();
    }

    static float[] Numbers(string text) =>
        [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(part => float.TryParse(part, CultureInfo.InvariantCulture, out var number) ? number : 0).DefaultIfEmpty()];
}
