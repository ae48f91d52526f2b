using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>
/// A picture or any other painted thing. As the named part of another element it stands for that one's icon, or for its light:
/// the element is lit while this part is on.
/// </summary>
public sealed class UIImage : UIGraphic
{
    /// <summary>Set where this part is a light.</summary>
    [Cloned] internal bool IsLight;

    /// <summary>The name of an icon or the path of a picture; empty shows nothing.</summary>
    public string Sprite
    {
        get => Painter.Picture;
        set => Painter.Picture = value;
    }

    /// <summary>How much of a ring or pie is shown, from 0 to 1.</summary>
    public float FillAmount { get => Painter.Value; set => Painter.Value = value; }

    /// <summary>Makes the rectangle as large as the picture.</summary>
    public void SetNativeSize()
    {
        if (Icons.Picture(Sprite) is { } picture) Rect.Size = new(picture.Width, picture.Height);
    }

    protected override void OnEnable()
    {
        if (IsLight && Parent is { } lit) lit.On = true;
    }

    protected override void OnDisable()
    {
        if (IsLight && Parent is { } lit) lit.On = false;
    }

    UIGraphic Painter => Rect.Kind.IsPart && Parent is { } whole ? whole : this;
}
