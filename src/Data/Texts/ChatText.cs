using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

namespace Knockabout.Data.Texts;

/// <summary>What players write to one another: plain text in which emoji stand as &lt;quad emoji=Laugh/&gt;.</summary>
public static partial class ChatText
{
    /// <summary>What a message may have, with each emoji as one letter.</summary>
    public const int Longest = 40;

    /// <summary>What a trumpet may have, where Chinese letters count double and an emoji is one.</summary>
    public const int WidestTrumpet = 100;

    /// <summary>Room for a trumpet full of emoji. The rest of anything longer isn't worth the time to lay it out.</summary>
    const int MostShown = 2200;

    const string Folder = "emoji/";

    static readonly Lazy<HashSet<string>> known = new(() => [.. EmoticonStaticData.EmoticonList.Select(row => row.emoticonPath)]);

    /// <summary>As it may stand on a label that knows tags: emoji stay, whatever else would be a tag is shown as it was typed.</summary>
    public static string Show(string? content) => AnyTag().Replace(Clean(content), tag => IsKnown(tag) ? tag.Value : "‹" + tag.Value[1..]);

    /// <summary>With the emoji of a shown text at a size of their own.</summary>
    public static string Resize(string shown, float size) => Emoji().Replace(shown, tag => $"<size={(int)size}>{tag.Value}</size>");

    /// <summary>A name, a signature or a place, safe to stand in a text with tags.</summary>
    public static string Plain(string? text) => Clean(text).Replace('<', '‹').Replace('>', '›');

    /// <summary>Nothing but gaps and signs that nobody sees.</summary>
    public static bool IsEmpty(string text) => text.EnumerateRunes().All(letter => Rune.IsWhiteSpace(letter) || IsUnseen(letter));

    public static int Length(string text) => Brief(text).EnumerateRunes().Count();

    /// <summary>With Chinese letters as two.</summary>
    public static int Width(string text) => Brief(text).Sum(letter => Util.IsChinese(letter) ? 2 : 1);

    /// <summary>From what was edited, with a picture letter for each emoji, to what is sent.</summary>
    public static string AsTags(string edited) => PictureLetters.Replace(edited, icon => Tag(icon[Folder.Length..]));

    /// <summary>The way back, for the player's own words.</summary>
    public static string AsLetters(string sent) => Emoji().Replace(sent, tag => IsKnown(tag) ? $"{AsLetter(tag.Groups[1].Value)}" : tag.Value);

    /// <summary>The picture letter of an emoji.</summary>
    public static char AsLetter(string emoji) => PictureLetters.Of(Folder + emoji);

    public static string Tag(string emoji) => $"<quad emoji={emoji}/>";

    /// <summary>
    /// Without line breaks and signs that nobody sees, which can turn the direction of whole lines, and without the rude words
    /// that another lobby may have let pass.
    /// </summary>
    static string Clean(string? text)
    {
        var made = new StringBuilder();
        foreach (var letter in (text ?? "").AsSpan(0, Math.Min(text?.Length ?? 0, MostShown)).EnumerateRunes())
            if (letter.Value is '\n' or '\t') made.Append(' ');
            else if (!IsUnseen(letter)) made.Append(letter);
        var clean = $"{made}";
        SensitiveWordsStaticData.InternalCheckSensitiveWords(ref clean);
        return clean;
    }

    static bool IsUnseen(Rune letter) => Rune.GetUnicodeCategory(letter)
        is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.PrivateUse or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator;

    /// <summary>With each emoji as one letter.</summary>
    static string Brief(string text) => Emoji().Replace(text, tag => IsKnown(tag) ? "*" : tag.Value);

    static bool IsKnown(Match tag) => known.Value.Contains(Folder + tag.Groups[1].Value);

    [GeneratedRegex("<quad emoji=([A-Za-z]+)/>")]
    private static partial Regex Emoji();

    // An emoji, or the bracket of what would be read as a tag.
    [GeneratedRegex("<quad emoji=([A-Za-z]+)/>|<(?=[A-Za-z/])")]
    private static partial Regex AnyTag();
}
