using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>
/// Text broken into lines. Colours and sizes stand in tags, &lt;color=coral&gt;…&lt;/color&gt; (or #RRGGBB) and &lt;size=28&gt;…&lt;/size&gt;,
/// and so do pictures: &lt;icon=Coin&gt;, or &lt;quad emoji=Laugh/&gt; in what players write.
/// </summary>
sealed partial class Paragraph
{
    readonly record struct Piece(string Letters, float Size, SKColor Colour, Icon? Icon)
    {
        public float Width => Icon != null ? Size * 1.3f : Lettering.Width(Letters, Size);
    }

    /// <summary>From line to line, in sizes of the type.</summary>
    public const float LineHeight = 1.32f;

    readonly List<List<Piece>> lines = [[]];
    readonly float size;
    readonly SKColor ink;

    public Paragraph(string text, float size, SKColor colour, float room)
    {
        this.size = size;
        ink = colour;
        var width = 0f;
        foreach (var piece in Pieces(text, size, colour))
        {
            var end = piece with { Letters = piece.Letters.TrimEnd() };
            if (piece.Letters == "\n" || width > 0 && width + end.Width > room + 0.5f)
            {
                lines.Add([]);
                width = 0;
            }
            if (piece.Letters == "\n") continue;
            lines[^1].Add(piece);
            width += piece.Width;
        }
        Size = new(lines.Max(Width), lines.Count * size * LineHeight);
    }

    public SKSize Size { get; }

    public void Draw(SKCanvas canvas, SKRect box, float align, Tone? display)
    {
        var y = box.MidY - Size.Height / 2 + size * LineHeight / 2;
        foreach (var line in lines)
        {
            var x = box.Left + (box.Width - Width(line)) * align;
            foreach (var piece in Joined(line))
            {
                if (piece.Icon != null) IconPen.Paint(canvas, piece.Icon, Brush.Box(x + piece.Size * 0.05f, y - piece.Size * 0.6f, piece.Size * 1.2f, piece.Size * 1.2f));
                else if (display is { } tone) Lettering.Display(canvas, piece.Letters, x, y, piece.Size, piece.Colour == ink ? tone : tone with { Light = piece.Colour, Base = piece.Colour }, 0);
                else Lettering.Draw(canvas, piece.Letters, x, y, piece.Size, piece.Colour);
                x += piece.Width;
            }
            y += size * LineHeight;
        }
    }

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

    static IEnumerable<Piece> Pieces(string text, float size, SKColor colour)
    {
        var (sizes, colours) = (new Stack<float>([size]), new Stack<SKColor>([colour]));
        foreach (Match match in Parts().Matches(text))
        {
            var (tag, value) = (match.Groups[1].Value, match.Groups[2].Value);
            switch (tag)
            {
                case "color": colours.Push(value.StartsWith('#') ? SKColor.Parse(value[..7]) : colour.Green > 128 ? Tones.Of(value).Base : Tones.Of(value).Dark); break;
                case "size": sizes.Push(float.Parse(value, CultureInfo.InvariantCulture)); break;
                case "/color" when colours.Count > 1: colours.Pop(); break;
                case "/size" when sizes.Count > 1: sizes.Pop(); break;
                case "icon": yield return new("", sizes.Peek(), default, Icons.Find(value)); break;
                case "quad": yield return new("", sizes.Peek(), default, Icons.Find("emoji/" + value.Replace("emoji=", "").Trim(' ', '/', '"'))); break;
                case "": yield return new(match.Value, sizes.Peek(), colours.Peek(), null); break;
            }
        }
    }

    // A tag, a line break, a Chinese letter with the marks that may not begin a line, or a word with the spaces after it.
    [GeneratedRegex(@"<(/?\w+)=?([^>]*)>|\n|[\u2E80-\uFFEF][，。！？：；、）”」》]*|[^\s<\u2E80-\uFFEF]+[ \t]*[，。！？：；、）”」》]*|[ \t]+|<")]
    private static partial Regex Parts();
}
