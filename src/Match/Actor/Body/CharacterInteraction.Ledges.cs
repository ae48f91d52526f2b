using System.Numerics;
using Knockabout.Engine.Physics;

namespace Knockabout.Match.Actor;

/// <summary>Hands that reach into the air look for an edge to hang on.</summary>
public partial class CharacterInteraction
{
    /// <summary>From the chest: how far away an edge may be, and how far above or below.</summary>
    const float FarthestEdge = 0.9f, HighestEdge = 0.55f, HighestWhileHanging = 0.75f, LowestEdge = 0.1f;

    const float HandsApart = 0.2f, UnderTheTop = 0.06f, LipOfEdge = 0.07f;

    /// <summary>The lip of the nearest ledge ahead that the hands could reach, where the hand of that side belongs.</summary>
    public (Collider Collider, Vector3 Lip)? EdgeFor(bool isLeft)
    {
        float highest = GripOf(!isLeft).Joint is null ? HighestEdge : HighestWhileHanging;
        var ahead = (inputDirection != default ? inputDirection : GetBodyFront().Flat).Unit;
        var shoulder = spine.Position + Vector3.Cross(Vector3.UnitY, ahead) * (isLeft ? -HandsApart : HandsApart);
        for (float distance = 0.3f; distance <= FarthestEdge; distance += 0.2f)
        {
            var above = shoulder + ahead * distance + new Vector3(0, highest, 0);
            if (!PhysicsQueries.Ray(above, -Vector3.UnitY, highest - LowestEdge, groundMask, out var top) || !IsStaticObject(top.Collider) || top.Normal.Y < 0.8f) continue;
            var below = shoulder with { Y = top.Point.Y - UnderTheTop };
            if (PhysicsQueries.Ray(below, ahead, distance, groundMask, out var face)) return (top.Collider, face.Point with { Y = top.Point.Y });
        }
        return null;
    }
}
