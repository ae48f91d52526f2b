namespace Knockabout.Toybox.Puppets;

/// <summary>Where a thing is worn or held.</summary>
public enum Slot { Hat, WholeHead, Eyes, Nose, Back, Hand, Foot }

/// <summary>
/// Something to wear or to hold. It is made for a head that is 0.68 m wide, with its origin on top of the head, between
/// the eyes, over the mouth, on the back or in the hand, and +y up when the forearm points ahead.
/// </summary>
public sealed record Thing(string Name, Slot Slot, Model Body)
{
    public Thing(string name, Slot slot, Action<MeshBuilder> build) : this(name, slot, new Carving(build, name)) { }

    /// <summary>By how many degrees it leans away from whoever holds it, so that it leaves the face free.</summary>
    public float Lean { get; init; } = 40;
}
