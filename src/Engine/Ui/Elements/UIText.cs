namespace Knockabout.Engine.Ui;

/// <summary>Writing. As the named part of another element, such as the label of a button, it writes there.</summary>
public sealed class UIText : UIGraphic
{
    public string Text
    {
        get => Writer.Words;
        set => Writer.Words = value;
    }

    /// <summary>How wide the text is when it stands on one line.</summary>
    public float PreferredWidth => Labels.TextSize(Writer, new(float.MaxValue, float.MaxValue)).Width;

    public float TypeSize => Labels.TypeSize(Writer);

    /// <summary>How many lines other words would take here.</summary>
    public int LinesOf(string words, float room) => new Paragraph(words, TypeSize, default, room).LineCount;

    UIGraphic Writer => Rect.Kind.IsPart && Parent is { } whole ? whole : this;
}
