using Knockabout.Engine.Drawing;
using SkiaSharp;

namespace Knockabout.Engine.Ui;

/// <summary>What all elements of one name share: how they are painted, how large they are by themselves and how their children stand.</summary>
sealed record UIKind(string Name)
{
    public static readonly UIKind Plain = new("layer");

    /// <summary>What another element paints for it: its label, its icon, its light.</summary>
    public static readonly UIKind Part = new("part") { IsPart = true };

    public Flow Flow { get; init; }

    /// <summary>Room between the edge and the children, and between the children.</summary>
    public float PadX { get; init; }
    public float PadY { get; init; }
    public float Gap { get; init; } = 16;

    /// <summary>What the frame itself takes above and below the children.</summary>
    public float Head { get; init; }
    public float Foot { get; init; }

    public float? Align { get; init; }

    /// <summary>Takes the whole width of a column unless told otherwise.</summary>
    public bool IsWide { get; init; }

    /// <summary>Covers the whole screen unless told otherwise.</summary>
    public bool IsBehind { get; init; }

    /// <summary>Takes the room that others leave along the line.</summary>
    public bool IsSpacer { get; init; }

    /// <summary>Sits on the corner of what it belongs to, over its neighbours.</summary>
    public bool Rides { get; init; }

    public bool IsPart { get; init; }

    /// <summary>Holds its children in a window that scrolls.</summary>
    public bool Scrolls { get; init; }

    /// <summary>A surface: what lies below it gets no pointer.</summary>
    public bool Catches { get; init; }

    /// <summary>Paints itself in another way while it has the focus.</summary>
    public bool ShowsFocus { get; init; }

    /// <summary>Pressed in a fight without looking, as fast as one can; keys and gamepads have a way of their own there.</summary>
    public bool IsForPlay { get; init; }

    /// <summary>Writing, rather than a picture or a thing.</summary>
    public bool IsText { get; init; }

    /// <summary>The size that suits its contents, in the given room.</summary>
    public Func<UIGraphic, SKSize, SKSize>? Fit { get; init; }

    public Action<UIGraphic, SKCanvas>? Paint { get; init; }

    /// <summary>Puts it together from small pictures for every frame: for what moves within itself.</summary>
    public Action<UIGraphic, UIPainter, float>? Show { get; init; }

    /// <summary>How far outlines, shadows and tails reach over the edge.</summary>
    public float Margin { get; init; } = 26;

    /// <summary>Painted pixels for one of the window's: soft backgrounds need fewer.</summary>
    public float Sharpness { get; init; } = 1;

    /// <summary>One colour all over, which needs no painting.</summary>
    public Colour? PlainColour { get; init; }

    public bool IsSeen => Paint is not null || Show is not null || PlainColour is not null;

    /// <summary>Makes the component that handles it.</summary>
    public Func<UIControl>? Control { get; init; }
}
