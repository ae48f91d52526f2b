using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Skills;

namespace Knockabout.Match.Net;

/// <summary>Where skills look for somebody, a developer's host knows, and the devices of its players draw.</summary>
sealed class ToldVolumes : DetectTypeGizmo
{
    const double SecondsBetween = 0.5;

    readonly Dictionary<Colour, double> told = [];

    public override void DrawSphere(Vector3 centre, float radius, Colour colour) =>
        Tell(colour, ink => new S2CDrawSphereGizmo { position = centre, radius = radius, color = ink, lifeTime = SecondsToLook });

    public override void DrawCube(Vector3 centre, Vector3 x, Vector3 y, Vector3 z, Colour colour) => Tell(colour, ink => new S2CDrawCubeGizmo
    {
        Center = centre, Axis0 = x.Unit, Axis1 = y.Unit, Axis2 = z.Unit, Extents = new(x.Length(), y.Length(), z.Length()), color = ink, lifeTime = SecondsToLook,
    });

    /// <summary>As far as it reaches: no message has a cone.</summary>
    public override void DrawCone(Vector3 tip, Vector3 axis, float angle, Colour colour) => DrawSphere(tip, axis.Length(), colour);

    /// <summary>Some look in every tick, and are seen for longer than that.</summary>
    void Tell(Colour colour, Func<Vector4, CustomMessageBase> message)
    {
        if (Clock.RealTime - told.GetValueOrDefault(colour, double.NegativeInfinity) < SecondsBetween) return;
        told[colour] = Clock.RealTime;
        Get<MatchServer>()!.ToGroup(message(new Vector4(colour.R, colour.G, colour.B, colour.A) / 255));
    }
}
