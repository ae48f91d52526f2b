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

    UIGraphic Writer => Rect.Kind.IsPart && Parent is { } whole ? whole : this;
}
