using System.Text;

namespace Knockabout.Engine.Ui;

/// <summary>Icons that stand in a text as one letter each, so that writers pass and delete them like any other letter.</summary>
public static class PictureLetters
{
    // A range that Unicode leaves to programs.
    const char First = '\uE000', Last = '\uF8FF';

    static readonly List<string> icons = [];

    /// <summary>The letter that shows an icon. Each new one takes a letter for good, so names that strangers send don't belong here.</summary>
    public static char Of(string icon)
    {
        int index = icons.IndexOf(icon);
        if (index < 0) icons.Add(icon);
        return (char)(First + (index < 0 ? icons.Count - 1 : index));
    }

    /// <summary>Nothing for an ordinary letter.</summary>
    public static string? IconOf(char letter) => letter is >= First and <= Last ? icons.ElementAtOrDefault(letter - First) : null;

    /// <summary>The text with something else in the place of each picture.</summary>
    public static string Replace(string text, Func<string, string> inPlaceOf)
    {
        var made = new StringBuilder();
        foreach (char letter in text)
            if (IconOf(letter) is { } icon) made.Append(inPlaceOf(icon));
            else made.Append(letter);
        return $"{made}";
    }

    internal static int IndexIn(string text) => text.AsSpan().IndexOfAnyInRange(First, Last);
}
