using System.Globalization;
using System.Numerics;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>The caret, what is selected, and what keys do with both.</summary>
public sealed partial class UIInput
{
    /// <summary>Seconds between the clicks of a double click.</summary>
    const float DoubleClick = 0.5f;

    int caret, mark;
    double lastClick;

    /// <summary>What stands here isn't a mere proposal: the player has clicked or typed since the writing began, or goes on with a line.</summary>
    bool isTouched;

    public string Selection => Text[Math.Min(caret, mark)..Math.Max(caret, mark)];

    static bool IsShiftDown => Devices.IsDown(Key.LeftShift) || Devices.IsDown(Key.RightShift);

    /// <summary>Where a letter follows in the same tick, Control had come up before that key was pressed.</summary>
    internal static bool IsWithControl(Key key) => (Devices.IsDown(Key.LeftControl) || Devices.IsDown(Key.RightControl))
        && !Devices.Events.SkipWhile(next => next != new KeyEvent(key, true)).Any(next => next is TextEvent);

    public override void OnPointerDown(PointerData pointer)
    {
        base.OnPointerDown(pointer);
        if (!CanBeUsed) return;
        Begin();
        // What stands there at first may be a proposal: nobody wants to write into the middle of it.
        bool isWhole = !isMultiline && (!isTouched || Clock.RealTime - lastClick < DoubleClick);
        caret = isWhole ? Text.Length : IndexAt(Local(pointer.Position));
        mark = isWhole ? 0 : caret;
        (isTouched, lastClick) = (true, Clock.RealTime);
        Refresh();
    }

    public void OnDragBegin(PointerData pointer) => mark = IndexAt(Local(pointer.Position));

    public void OnDrag(PointerData pointer)
    {
        if (!isEditing) return;
        caret = IndexAt(Local(pointer.Position));
        Refresh();
    }

    /// <summary>In place of what is selected. Letters that the field doesn't take change nothing.</summary>
    public void Insert(string typed)
    {
        if (!isMultiline) typed = typed.Trim('\r', '\n').ReplaceLineEndings(" "); // or the last word of a copied line grows into the next
        typed = new string([.. typed.Where(letter => (letter == '\n' ? isMultiline : !char.IsControl(letter)) && (allowed == "" || allowed.Contains(letter)))]);
        var (from, to) = (Math.Min(caret, mark), Math.Max(caret, mark));
        int room = characterLimit == 0 ? int.MaxValue : Math.Max(0, characterLimit - Text.Length + to - from);
        if (typed.Length > room) typed = typed[..(room > 0 && char.IsHighSurrogate(typed[room - 1]) ? room - 1 : room)];
        if (typed != "") Replace(from, to, typed);
    }

    void Replace(int from, int to, string by)
    {
        var text = Text[..from] + by + Text[to..];
        caret = mark = from + by.Length;
        (isTouched, lastClick) = (true, double.NegativeInfinity);
        Text = text;
    }

    bool Press(Key key)
    {
        if (IsWithControl(key) && key is Key.A or Key.C or Key.X or Key.V) return PressWithControl(key);
        switch (key)
        {
            case Key.Left: Go(Step(-1)); break;
            case Key.Right: Go(Step(1)); break;
            case Key.Up when isMultiline || Beside(-1) != caret: Go(Beside(-1)); break;
            case Key.Down when isMultiline || Beside(1) != caret: Go(Beside(1)); break;
            case Key.Home: Go(isMultiline ? Lines()[LineOf(caret)].From : 0); break;
            case Key.End: Go(isMultiline ? Lines()[LineOf(caret)].To : Text.Length); break;
            case Key.Backspace: Remove(-1); break;
            case Key.Delete: Remove(1); break;
            case Key.Enter when isMultiline: Insert("\n"); break;
            case Key.Enter or Key.PadEnter: Finish(); break;
            case Key.Escape: return Cancel();
            case Key.Tab or Key.Up or Key.Down: return false;
        }
        return true;
    }

    void MarkAll()
    {
        (mark, isTouched) = (0, false);
        Refresh();
    }

    void Finish()
    {
        isDraft = isTouched = false;
        End();
        entered?.Invoke();
    }

    bool PressWithControl(Key key)
    {
        switch (key)
        {
            case Key.A: (mark, caret) = (0, Text.Length); break;
            case Key.C: Copy(); break;
            case Key.X:
                Copy();
                RemoveSelection();
                break;
            case Key.V: Insert(UIClipboard.Read()); break;
        }
        Refresh();
        return true;
    }

    void Copy()
    {
        if (Selection != "") UIClipboard.Write(Selection);
    }

    void Remove(int step)
    {
        if (caret == mark) mark = Step(step);
        RemoveSelection();
    }

    void RemoveSelection()
    {
        if (caret != mark) Replace(Math.Min(caret, mark), Math.Max(caret, mark), "");
    }

    /// <summary>Gives back what stood there before.</summary>
    /// <returns>Whether there was anything to take back: if not, nobody would see what the key has done, and it leads on.</returns>
    bool Cancel()
    {
        bool isChanged = Text != textAtStart;
        Text = textAtStart;
        End();
        return isChanged;
    }

    void Go(int place)
    {
        caret = place;
        if (!IsShiftDown) mark = place;
        Refresh();
    }

    /// <summary>What is seen as one letter is passed at once, such as a heart and the sign that makes it red.</summary>
    int Step(int by) => by > 0 ? caret + StringInfo.GetNextTextElementLength(Text, caret) : Before(caret);

    int Before(int index)
    {
        int place = 0;
        for (int next = 0; next < index; next += StringInfo.GetNextTextElementLength(Text, next)) place = next;
        return place;
    }

    int Beside(int lines)
    {
        var all = Lines();
        int line = LineOf(caret);
        if (line + lines < 0 || line + lines >= all.Count) return caret;
        int place = IndexIn(all[line + lines], Lettering.Width(Text[all[line].From..caret], TypeSize));
        return LineOf(place) == line + lines ? place : Before(place); // behind its last letter the next line begins
    }

    Vector2 Local(Vector2 pixels)
    {
        var rect = Get<RectTransform>()!;
        var place = Owner.ToLocal(UIScreen.ToWorld(pixels));
        return new(place.X + rect.Pivot.X * rect.Size.X, (1 - rect.Pivot.Y) * rect.Size.Y - place.Y);
    }
}
