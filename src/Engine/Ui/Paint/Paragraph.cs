using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>
/// Text broken into lines. Colours and sizes stand in tags, &lt;color=coral&gt;…&lt;/color&gt; (or #RRGGBB) and &lt;size=28&gt;…&lt;/size&gt;,
/// and so do pictures: &lt;icon=Coin&gt;, or &lt;quad emoji=Laugh/&gt; in what players write. A tag whose value makes no sense changes nothing.
/// </summary>
sealed partial class Paragraph
{
    readonly record struct Piece(string Letters, float Size, SKColor Colour, Icon? Icon)
    {
        public float Width => Icon != null ? Size * Lettering.PictureWidth : Lettering.Width(Letters, Size);
    }

    const float Smallest = 8, Largest = 200;

    /// <summary>Letters of a last line that looks like one, and not like a slip.</summary>
    const int Fewest = 4;

    const string ChineseMarks = "，。！？：；、”";

    /// <summary>In sizes of the type, two Chinese letters: a line that lacks more would look like the end of a paragraph.</summary>
    const float WidestGap = 2.2f;

    /// <summary>From line to line, in sizes of the type.</summary>
    public const float LineHeight = 1.32f;

    readonly List<List<Piece>> lines = [[]];
    readonly float size;
    readonly SKColor ink;

    /// <param name="isWhole">All lines will be seen, and none is to break where it looks odd.</param>
    public Paragraph(string text, float size, SKColor colour, float room, bool isWhole = true)
    {
        this.size = size;
        ink = colour;
        var width = 0f;
        int begin = 0;
        foreach (var piece in Pieces(text, size, colour).SelectMany(piece => Broken(piece, room)))
        {
            var end = piece with { Letters = piece.Letters.TrimEnd() };
            if (piece.Letters == "\n" && isWhole) Settle(begin, room);
            if (piece.Letters == "\n" || width > 0 && width + end.Width > room + 0.5f)
            {
                lines.Add([]);
                width = 0;
            }
            if (piece.Letters == "\n")
            {
                begin = lines.Count - 1;
                continue;
            }
            lines[^1].Add(piece);
            width += piece.Width;
        }
        if (isWhole) Settle(begin, room);
        Size = new(lines.Max(Width), lines.Count * size * LineHeight);
    }

    /// <summary>For names, which may be of any length: smaller if it has to be, and cut where even that is too wide.</summary>
    public static Paragraph OneLine(string text, float size, SKColor colour, float room)
    {
        const float smallest = 0.65f;
        var whole = new Paragraph(text, size, colour, float.MaxValue);
        if (whole.Size.Width <= room) return whole;
        size *= Math.Max(smallest, room / whole.Size.Width);
        var cut = new Paragraph(text, size, colour, room);
        if (cut.LineCount == 1) return cut;
        var end = new Piece("…", size, colour, null);
        cut = new Paragraph(text, size, colour, room - end.Width, isWhole: false);
        cut.lines.RemoveRange(1, cut.LineCount - 1);
        cut.lines[0].Add(end);
        cut.Size = new(Width(cut.lines[0]), size * LineHeight);
        return cut;
    }

    public SKSize Size { get; private set; }

    public int LineCount => lines.Count;

    public void Draw(SKCanvas canvas, SKRect box, float align, Tone? display)
    {
        var y = box.MidY - Size.Height / 2 + size * LineHeight / 2;
        foreach (var line in lines)
        {
            var x = box.Left + (box.Width - Width(line)) * align;
            foreach (var piece in Joined(line))
            {
                if (piece.Icon != null) Lettering.Picture(canvas, piece.Icon, x, y, piece.Size);
                else if (display is { } tone) Lettering.Display(canvas, piece.Letters, x, y, piece.Size, piece.Colour == ink ? tone : tone with { Light = piece.Colour, Base = piece.Colour }, 0);
                else Lettering.Draw(canvas, piece.Letters, x, y, piece.Size, piece.Colour);
                x += piece.Width;
            }
            y += size * LineHeight;
        }
    }

    /// <summary>All lines from there on, which are a paragraph of their own.</summary>
    void Settle(int begin, float room)
    {
        if (lines.Count - 1 > begin) FillLastLine(room);
        for (int line = lines.Count - 2; line >= begin; line--)
        {
            EndAtMark(line, room);
            FillFirstWord(line, room);
        }
    }

    void FillLastLine(float room)
    {
        var (before, last) = (lines[^2], lines[^1]);
        while (last.Sum(piece => piece.Letters.TrimEnd().Length) < Fewest && before.Count > last.Count + 1 && Width([before[^1], .. last]) <= room)
        {
            last.Insert(0, before[^1]);
            before.RemoveAt(before.Count - 1);
        }
    }

    /// <summary>Nothing shows where a Chinese word ends: a line breaks after a mark rather than within one, if the next has room for the rest.</summary>
    void EndAtMark(int line, float room)
    {
        var (before, after) = (lines[line], lines[line + 1]);
        int end = before.FindLastIndex(EndsWithMark) + 1;
        if (end == 0 || Width(before[end..]) > WidestGap * size || Width([.. before[end..], .. after]) > room) return;
        after.InsertRange(0, before[end..]);
        before.RemoveRange(end, before.Count - end);
    }

    /// <summary>A single letter before a mark is the end of a word, whose beginning comes along.</summary>
    void FillFirstWord(int line, float room)
    {
        var (before, after) = (lines[line], lines[line + 1]);
        if (before.Count < 2 || !EndsWithMark(after[0]) || !IsChinese(after[0]) || !IsChinese(before[^1]) || EndsWithMark(before[^1]) || Width([before[^1], .. after]) > room) return;
        after.Insert(0, before[^1]);
        before.RemoveAt(before.Count - 1);
    }

    static bool EndsWithMark(Piece piece) => piece.Letters.Length > 0 && ChineseMarks.Contains(piece.Letters[^1]);

    static bool IsChinese(Piece piece) => piece.Letters.Length > 0 && piece.Letters[0] >= '\u2E80';

    static float Width(List<Piece> line) => line.Count == 0 ? 0 : line.Sum(piece => piece.Width) - line[^1].Width + (line[^1] with { Letters = line[^1].Letters.TrimEnd() }).Width;

    /// <summary>Words that look alike are drawn at once.</summary>
    static IEnumerable<Piece> Joined(List<Piece> line)
    {
        for (var i = 0; i < line.Count;)
        {
            var piece = line[i++];
            while (i < line.Count && piece.Icon == null && line[i].Icon == null && line[i].Size == piece.Size && line[i].Colour == piece.Colour)
                piece = piece with { Letters = piece.Letters + line[i++].Letters };
            yield return piece;
        }
    }

    /// <summary>A word wider than its line goes on in the next.</summary>
    static IEnumerable<Piece> Broken(Piece word, float room)
    {
        while (word.Letters.Length > 1 && word.Width > room && Fitting(word, room) is var end && end < word.Letters.TrimEnd().Length)
        {
            yield return word with { Letters = word.Letters[..end] };
            word = word with { Letters = word.Letters[end..] };
        }
        yield return word;
    }

    /// <summary>How many letters fit, at least one.</summary>
    static int Fitting(Piece word, float room)
    {
        int fits = 1, tooMany = word.Letters.Length;
        while (tooMany - fits > 1)
        {
            int middle = (fits + tooMany) / 2;
            if (Lettering.Width(word.Letters[..middle], word.Size) <= room) fits = middle;
            else tooMany = middle;
        }
        return char.IsLowSurrogate(word.Letters[fits]) ? fits + 1 : fits;
    }

    static IEnumerable<Piece> Pieces(string text, float size, SKColor colour)
    {
        var (sizes, colours) = (new Stack<float>([size]), new Stack<SKColor>([colour]));
        foreach (Match match in Parts().Matches(text))
        {
            var (tag, value) = (match.Groups[1].Value, match.Groups[2].Value);
            switch (tag)
            {
                case "color": colours.Push(Colour(value, colour) ?? colours.Peek()); break;
                case "size": sizes.Push(float.TryParse(value, CultureInfo.InvariantCulture, out var wanted) && !float.IsNaN(wanted) ? Math.Clamp(wanted, Smallest, Largest) : sizes.Peek()); break;
                case "/color" when colours.Count > 1: colours.Pop(); break;
                case "/size" when sizes.Count > 1: sizes.Pop(); break;
                case "icon": yield return new("", sizes.Peek(), default, Icons.Find(value)); break;
                case "quad": yield return new("", sizes.Peek(), default, Icons.Find("emoji/" + value.Replace("emoji=", "").Trim(' ', '/', '"'))); break;
                case "": yield return new(match.Value, sizes.Peek(), colours.Peek(), null); break;
            }
        }
    }

    static SKColor? Colour(string name, SKColor ink)
    {
        if (name.StartsWith('#')) return SKColor.TryParse(name[..Math.Min(name.Length, "#RRGGBB".Length)], out var exact) ? exact : null;
        if (!Tones.All.TryGetValue(name, out var tone)) return null;
        return ink.Green > 128 ? tone.Base : tone.Dark;
    }

    // A tag, a line break, a Chinese letter with the quote that begins there, and the marks and endings (they, us, done, isn't it?) that may not begin a line, or a word with the spaces after it.
    // Letters beyond the first plane come in two halves, which stay together in a word.
    [GeneratedRegex(@"<(/?color|/?size|icon|quad)\b=?([^<>]*)>|\n|“?[\u2E80-\uD7FF\uE000-\uFFEF](?:[，。！？：；、）”」》们吗呢吧]|了(?!解))*|[^\s<\u2E80-\uD7FF\uE000-\uFFEF]+[ \t]*[，。！？：；、）”」》]*|[ \t]+|<")]
    private static partial Regex Parts();
}
