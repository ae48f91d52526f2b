using Jitter2.Dynamics;

namespace Knockabout.Engine.Physics;

/// <summary>Friction belongs to colliders here and may change at any time, so each contact gets it before every solve.</summary>
static class Friction
{
    /// <summary>Of a contact's normal: what a ball can roll over still lies a little below it.</summary>
    const float Upright = 0.05f;

    /// <summary>The same for what is behind a rolling ball, such as the rim of a board that has tipped.</summary>
    const float Steep = 0.5f;

    public static void Combine(Span<ContactData> contacts)
    {
        foreach (ref var contact in contacts)
            if (PhysicsWorld.Shapes.TryGetValue(contact.Key.Key1, out var a) && PhysicsWorld.Shapes.TryGetValue(contact.Key.Key2, out var b))
                contact.Friction = (a.rolls || b.rolls) && IsWall(ref contact, a.rolls) ? 0 : Combine(a, b);
    }

    /// <summary>Any of the four places may hold the one touch of a ball.</summary>
    static bool IsWall(ref ContactData contact, bool isFirstTheBall)
    {
        uint used = contact.UsageMask;
        var spin = (isFirstTheBall ? contact.Body1 : contact.Body2).Data.AngularVelocity;
        return ((used & ContactData.MaskContact0) == 0 || Jams(contact.Contact0))
            && ((used & ContactData.MaskContact1) == 0 || Jams(contact.Contact1))
            && ((used & ContactData.MaskContact2) == 0 || Jams(contact.Contact2))
            && ((used & ContactData.MaskContact3) == 0 || Jams(contact.Contact3));

        bool Jams(in ContactData.Contact touch)
        {
            float slope = MathF.Abs(touch.Normal.Y);
            var arm = isFirstTheBall ? touch.RelativePosition1 : touch.RelativePosition2;
            bool isBehind = spin.Z * arm.X - spin.X * arm.Z > 0; // where its surface rises
            return slope < Upright || slope < Steep && isBehind;
        }
    }

    static float Combine(Collider a, Collider b) => (FrictionCombine)Math.Max((int)a.combine, (int)b.combine) switch
    {
        FrictionCombine.Minimum => MathF.Min(a.friction, b.friction),
        FrictionCombine.Multiply => a.friction * b.friction,
        FrictionCombine.Maximum => MathF.Max(a.friction, b.friction),
        _ => (a.friction + b.friction) / 2,
    };
}
