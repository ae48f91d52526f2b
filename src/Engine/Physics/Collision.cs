using System.Numerics;

namespace Knockabout.Engine.Physics;

/// <summary>A touch as one of the two sees it. It is filled anew each tick: keep numbers, not the object.</summary>
public sealed class Collision
{
    readonly Contact[] contacts = new Contact[4];
    int count;

    internal Collision() { }

    public Collision(Collider other, Vector3 relativeVelocity, params ReadOnlySpan<Contact> contacts)
    {
        (Collider, RelativeVelocity, ArrivalVelocity) = (other, relativeVelocity, relativeVelocity);
        foreach (var contact in contacts) Add(contact);
    }

    /// <summary>The other's.</summary>
    public Collider Collider { get; internal set; } = null!;

    /// <summary>The other's; scenery has none.</summary>
    public Body? Body => Collider.Body;

    /// <summary>The other's speed less the own one as they met, before the solver stopped them.</summary>
    public Vector3 RelativeVelocity { get; internal set; }

    /// <summary>The same without the pushes of this tick, which press a standing foot to the ground.</summary>
    public Vector3 ArrivalVelocity { get; internal set; }

    public ReadOnlySpan<Contact> Contacts => contacts.AsSpan(0, count);

    internal void Clear() => count = 0;

    internal void Add(Contact contact) => contacts[count++] = contact;
}
