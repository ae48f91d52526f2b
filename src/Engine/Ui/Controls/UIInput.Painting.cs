/*
 * Breaks the text into lines, paints them with caret and selection, and finds the index in the
 * text that belongs to a pointer's place. Lines are pairs of indices into Text, worked out anew at
 * each call, so they follow each edit. While somebody writes, Slide and Rise shift the text to
 * keep the caret in sight: painting subtracts them and IndexAt adds them back, so both sides must
 * change together.
 */
using System.Globalization;
using System.Numerics;
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>Lines, caret and selection as they stand in the field.</summary>
public sealed partial class UIInput
{
    /// <summary>
    /// Frames that the caret stays lit, and then dark. WhileSelected repaints at each multiple of
    /// it, just when the caret changes.
    /// </summary>
    const int BlinkTicks = 25;
    const float Side = 20, IconRoom = 38, Top = 14, Foot = 8;

    UIGraphic Face => Get<UIGraphic>()!;

    float TypeSize => Face.Style == "title" ? Style.Title : Style.Body;

    float Left => Side + (Face.Icon is null ? 0 : IconRoom);

    float Room => Get<RectTransform>()!.CurrentSize.X - Left - Side;

    /// <summary>A long line moves so that the caret stays in sight.</summary>
    float Slide => HasLines || !isEditing ? 0 : Math.Max(0, Lettering.Width(Text[..caret], TypeSize) - Room);

    /// <summary>And so do many lines.</summary>
    float Rise => !HasLines || !isEditing ? 0 : Math.Max(0, Top + TypeSize * Paragraph.LineHeight * (LineOf(caret) + 1) + Foot - Get<RectTransform>()!.CurrentSize.Y);

    internal void Paint(SKCanvas canvas, SKRect box)
    {
        var face = Face;
        InputField.Frame(canvas, box, isEditing || face.Look == Look.Focused, face.Icon);
        canvas.Save();
        // Text that has slid would run over the icon and the frame. The 6 at the right leaves room
        // for a caret 3 wide behind the last letter.
        canvas.ClipRect(new(box.Left + Left - 4, box.Top + 2, box.Right - Side + 6, box.Bottom - 2));
        if (Text == "" && !isEditing) Lettering.Draw(canvas, face["hint"] ?? "", box.Left + Left, Middle(box, 0), TypeSize, Style.PlumSoft);
        var lines = Lines();
        for (int i = 0; i < lines.Count; i++) PaintLine(canvas, box, lines[i], Middle(box, i));
        canvas.Restore();
    }

    void PaintLine(SKCanvas canvas, SKRect box, (int From, int To) line, float y)
    {
        float start = box.Left + Left - Slide;
        // Clamped to this line, so a selection over several fills its part of each: 3 to 12 over
        // lines (0, 8) and (8, 15) paints 3 to 8, then 8 to 12.
        float At(int index) => start + Lettering.Width(Text[line.From..Math.Clamp(index, line.From, line.To)], TypeSize);
        var (from, to) = (Math.Min(caret, mark), Math.Max(caret, mark));
        if (isEditing && from < to && from <= line.To && to >= line.From)
            canvas.Round(new(At(from), y - TypeSize * 0.65f, At(to), y + TypeSize * 0.65f), 4, Style.Sky.Light);
        Lettering.Draw(canvas, Text[line.From..line.To], start, y, TypeSize, Style.Plum);
        bool isLit = Scenes.Clock.Frame / BlinkTicks % 2 == 0;
        if (isEditing && isLit && Lines()[LineOf(caret)] == line) canvas.Round(Brush.Box(At(caret), y - TypeSize * 0.65f, 3, TypeSize * 1.35f), 1.5f, Style.Sky.Dark);
    }

    float Middle(SKRect box, int line) => HasLines ? box.Top + Top + TypeSize * Paragraph.LineHeight * (line + 0.5f) - Rise : box.MidY + 1;

    /// <summary>Where each line starts and ends. Long ones break after a blank, or wherever the room ends.</summary>
    List<(int From, int To)> Lines()
    {
        if (!HasLines) return [(0, Text.Length)];
        var lines = new List<(int, int)>();
        int from = 0, blank = -1;
        for (int i = 0; i < Text.Length; i++)
        {
            if (Text[i] == '\n')
            {
                // The line break belongs to neither line: "ab\ncd" gives (0, 2) and (3, 5), and a
                // break at the very end leaves an empty last line for the caret.
                lines.Add((from, i));
                (from, blank) = (i + 1, -1);
                continue;
            }
            // A line keeps at least one character, even where the room is narrower than that.
            if (Lettering.Width(Text[from..(i + 1)], TypeSize) > Room && i > from)
            {
                // The blank stays on the upper line: "one two" with room for five equal letters
                // gives (0, 4) and (4, 7).
                int end = blank >= 0 ? blank + 1 : i;
                lines.Add((from, end));
                (from, blank) = (end, -1);
            }
            if (Text[i] == ' ') blank = i;
        }
        lines.Add((from, Text.Length));
        return lines;
    }

    int LineOf(int index) => Math.Max(0, Lines().FindLastIndex(line => line.From <= index));

    int IndexAt(Vector2 place)
    {
        var lines = Lines();
        // Above the first line or below the last, the nearest one counts.
        int line = HasLines ? Math.Clamp((int)((place.Y - Top + Rise) / (TypeSize * Paragraph.LineHeight)), 0, lines.Count - 1) : 0;
        return IndexIn(lines[line], place.X - Left + Slide);
    }

    /// <summary>The gap between two letters that lies nearest to x.</summary>
    int IndexIn((int From, int To) line, float x)
    {
        float before = 0;
        for (int i = line.From, next; i < line.To; i = next)
        {
            next = i + StringInfo.GetNextTextElementLength(Text, i);
            float after = Lettering.Width(Text[line.From..next], TypeSize);
            // The middle of a letter decides: with letters 10 wide, x = 14 gives index 1 and x =
            // 16 gives 2. Whole text elements are stepped over, so the caret doesn't land inside
            // an emoji.
            if (x < (before + after) / 2) return i;
            before = after;
        }
        return line.To;
    }
}
