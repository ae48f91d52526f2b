using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Drawing;

/// <summary>Looks along its object's z. The one that was switched on last makes the picture.</summary>
public sealed class Camera : Component
{
    /// <summary>Degrees between the picture's upper and lower edge.</summary>
    public float angle = 29;

    public View View(float blend)
    {
        var place = Owner.DrawnMatrix(blend);
        return new View(place.Translation, place.Translation + new Vector3(place.M31, place.M32, place.M33), angle);
    }

    protected override void OnEnable() => Stage.Enter(this);

    protected override void OnDisable() => Stage.Leave(this);
}
