using Knockabout.Engine.Drawing;

namespace Knockabout.Match.Actor;

/// <summary>Lies red on the ground where a skill is about to go, so that everybody can step aside, and goes by itself.</summary>
public sealed class RangeMark : Visual
{
    const uint Red = 0xFF5454;
    const float Width = 0.8f;

    /// <summary>An arrow ahead; otherwise a circle around.</summary>
    public bool isLine;

    /// <summary>Stays below whom it warns of.</summary>
    public bool follows;

    /// <summary>Metres, where the object has its natural size.</summary>
    public float size = 3;
    public float seconds = 1.5f;

    protected override void OnStart() => Owner.Destroy(seconds);

    protected override void AddTo(DrawList list, float blend)
    {
        var above = Owner.DrawnMatrix(blend).Translation;
        float length = size * Owner.LocalScale.Z;
        if (GroundShape.GroundBelow(above) is { } feet) (isLine ? GroundShape.Arrow(Width, length) : GroundShape.Circle(length)).Lay(list, Red, feet, Owner.Forward);
    }
}
