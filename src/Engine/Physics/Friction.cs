using Jitter2.Dynamics;

namespace Knockabout.Engine.Physics;

/// <summary>Friction belongs to colliders here and may change at any time, so each contact gets it before every solve.</summary>
static class Friction
{
    /// <summary>Of a contact's normal: what a ball can roll over still lies a little below it.</summary>
    const float Upright = 0.05f;

    public static void Combine(Span<ContactData> contacts)
    {
        foreach (ref var contact in contacts)
            if (PhysicsWorld.Shapes.TryGetValue(contact.Key.Key1, out var a) && PhysicsWorld.Shapes.TryGetValue(contact.Key.Key2, out var b))
                contact.Friction = (a.rolls || b.rolls) && IsWall(ref contact) ? 0 : Combine(a, b);
    }

    static bool IsWall(ref ContactData contact) => (contact.UsageMask & ContactData.MaskContact0) != 0 && MathF.Abs(contact.Contact0.Normal.Y) < Upright;

    static float Combine(Collider a, Collider b) => (FrictionCombine)Math.Max((int)a.combine, (int)b.combine) switch
    {
        FrictionCombine.Minimum => MathF.Min(a.friction, b.friction),
        FrictionCombine.Multiply => a.friction * b.friction,
        FrictionCombine.Maximum => MathF.Max(a.friction, b.friction),
        _ => (a.friction + b.friction) / 2,
    };
}
