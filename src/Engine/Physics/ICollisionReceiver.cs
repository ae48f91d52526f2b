namespace Knockabout.Engine.Physics;

/// <summary>
/// A component that hears what touches its object's colliders or its body. It is told after the solve, in a fixed order;
/// objects and joints may be made and destroyed there.
/// </summary>
public interface ICollisionReceiver
{
    void OnCollisionEnter(Collision collision) { }

    /// <summary>In every further tick, also while both rest.</summary>
    void OnCollisionStay(Collision collision) { }

    /// <summary>Also when the other was destroyed or switched off.</summary>
    void OnCollisionExit(Collider other) { }
}
