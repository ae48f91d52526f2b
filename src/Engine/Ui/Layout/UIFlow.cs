using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>How children stand: by their anchors, or one after another.</summary>
public enum Flow { Free, Row, Column, Grid }

/// <summary>Places the children of its object.</summary>
[Supplied(typeof(RectTransform))]
public sealed class UIFlow : Component
{
    [Cloned] Flow flow;
    [Cloned] Vector2 gap;
    [Cloned] Vector2 cell;
    [Cloned] int columns;

    /// <summary>Room between the edge and the children: left and right, top and bottom.</summary>
    [Cloned] internal Vector2 Pad;

    /// <summary>What the frame itself takes above and below the children.</summary>
    [Cloned] internal float Head, Foot;

    /// <summary>Where children stand across the line, from 0 to 1; null where the line decides.</summary>
    [Cloned] internal float? Align;

    /// <summary>Where the whole line stands: "center", "end" or "between". In a grid with "fill" the last one takes what is left of its line.</summary>
    [Cloned] internal string Pack = "";

    public Flow Flow { get => flow; set => Set(ref flow, value); }

    public Vector2 Spacing { get => gap; set => Set(ref gap, value); }

    /// <summary>The size of all cells of a grid; 0 is as large as the columns and the contents allow.</summary>
    public Vector2 CellSize { get => cell; set => Set(ref cell, value); }

    /// <summary>0 is as many as fit.</summary>
    public int Columns { get => columns; set => Set(ref columns, value); }

    internal float Gap(bool isRow) => isRow ? gap.X : gap.Y;

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        Get<RectTransform>()?.Touch();
    }
}
