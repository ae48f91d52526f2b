/*
 * Gives physics tests their ground, boxes and closeness check. Solid makes a collider without a
 * body on the Ground layer, which stays put, and Floor is a wide one with its top at y = 0. Box
 * makes a body under gravity, and Floating builds on it but switches gravity off.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Tests.Physics;

/// <summary>Floors, boxes and balls for tests of forces.</summary>
public abstract class Playground : FreshGame
{
    protected static BoxCollider Floor(float friction = 0.6f) => Solid(new(0, -0.5f, 0), new(100, 1, 100), friction);

    protected static BoxCollider Solid(Vector3 middle, Vector3 size, float friction = 0.6f)
    {
        var thing = SceneTree.Create("solid");
        thing.Layer = Layers.Ground;
        thing.Position = middle;
        return thing.Add<BoxCollider>(b => (b.size, b.friction) = (size, friction));
    }

    protected static Body Box(Vector3 middle, float size = 1, float mass = 1, Action<Body>? setUp = null)
    {
        var thing = SceneTree.Create("box");
        thing.Position = middle;
        thing.Add<BoxCollider>(b => b.size = new(size));
        // Drag is set to 0 so that expected speeds are plain arithmetic. setUp comes after these
        // values and so can replace them, as it can the gravity that Floating switches off.
        return thing.Add<Body>(b =>
        {
            (b.mass, b.drag, b.angularDrag) = (mass, 0, 0);
            setUp?.Invoke(b);
        });
    }

    protected static Body Floating(Vector3 middle, float mass = 1, Action<Body>? setUp = null) =>
        Box(middle, 1, mass, b =>
        {
            b.gravity = false;
            setUp?.Invoke(b);
        });

    protected static void Near(Vector3 expected, Vector3 actual, float tolerance = 0.001f) =>
        Assert.True(Vector3.Distance(expected, actual) <= tolerance, $"{actual} is not near {expected}");
}
