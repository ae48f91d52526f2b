using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Drawing;

/// <summary>Looks along its object's z. The one that was switched on last makes the picture.</summary>
public sealed class Camera : Component
{
    const float NarrowestAspect = 4f / 3;

    /// <summary>Width to height of what a usual camera sees within its <see cref="angle"/>: the window's, but for narrow ones.</summary>
    public static float Aspect => MathF.Max(Input.Devices.ScreenSize.X / MathF.Max(Input.Devices.ScreenSize.Y, 1), NarrowestAspect);

    /// <summary>Degrees between the picture's upper and lower edge.</summary>
    public float angle = 29;

    /// <summary>Narrower windows, by their width to height, see more above and below instead of less to the sides.</summary>
    public float narrowest = NarrowestAspect;

    public View View(float blend)
    {
        var place = Owner.DrawnMatrix(blend);
        return new View(place.Translation, place.Translation + new Vector3(place.M31, place.M32, place.M33), FittingAngle());
    }

    protected override void OnEnable() => Stage.Enter(this);

    protected override void OnDisable() => Stage.Leave(this);

    float FittingAngle()
    {
        var screen = Input.Devices.ScreenSize;
        float widening = MathF.Max(narrowest * screen.Y / screen.X, 1);
        return widening == 1 ? angle : MathF.Atan(MathF.Tan(angle * MathF.PI / 360) * widening) * 360 / MathF.PI;
    }
}
