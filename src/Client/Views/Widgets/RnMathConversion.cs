using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Views;

public static class RnMathConversion
{
    /// <summary>Degrees from straight ahead, positive towards the object's right.</summary>
    public static float GetAngleFromForward(Vector3 worldDirection, SceneObject transform)
    {
        var local = transform.DirectionToLocal(worldDirection);
        return MathF.Atan2(local.X, local.Z) * 180 / MathF.PI;
    }
}
