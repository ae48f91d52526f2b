using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>What can be said of an element. All else has to be a field of its class. Who teaches an element a new word or style writes it down here.</summary>
sealed partial class ScreenDialect
{
    static readonly HashSet<string> words =
    [
        "active", "again", "align", "alpha", "anchor", "at", "bar", "cell", "change", "click", "close", "columns", "component", "copies", "count", "end", "fill",
        "first", "flow", "gamepad", "gap", "height", "hint", "icon", "iconName", "ink", "key", "leaves", "lines", "look", "name", "of", "on",
        "onName", "order", "outline", "pack", "pad", "page", "place", "press", "preview", "radius", "rarity", "release", "repeat", "sample", "shows",
        "size", "spin", "state", "style", "tail", "text", "textName", "title", "tone", "turn", "value", "was", "width", "zoom"
    ];

    static readonly HashSet<string> styles =
    [
        "", "big", "both", "choice", "clear", "closed", "danger", "dot", "fill", "health", "hero", "label", "letter", "lit", "mine", "primary", "rays", "said", "score",
        "shout", "small", "stand", "tick", "tile", "title", "whole"
    ];

    /// <summary>A misspelt attribute would only leave something out.</summary>
    static void NameSlips(SceneObject thing, UINode node)
    {
        if (node["tone"] is { } tone && tone is not ("plum" or "soft" or "light") && !Tones.All.ContainsKey(tone)) node.Fault($"no tone is called {tone}");
        if (node["style"] is { } style && !styles.Contains(style)) node.Fault($"no style is called {style}");
        foreach (var word in node.Attributes.Keys)
            if (!words.Contains(word) && !thing.Components.Any(component => Fields.Of(component.GetType()).Find(aliases.GetValueOrDefault(word, word)) is not null))
                node.Fault($"nothing reads {word}=\"{node[word]}\"");
    }
}
