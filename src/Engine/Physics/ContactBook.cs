/*
 * Turns the solver's contacts of a tick into enter, stay and exit calls on the colliders'
 * listeners. Read advances the tick, then stamps and fills the record of each contact that has
 * points, making one where the pair is new. Tell then walks the records in key order: one with the
 * current stamp is told as enter or stay and kept, one with an older stamp is told as exit and
 * goes to the spare stack for reuse.
 */
using System.Numerics;
using Jitter2.Dynamics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Physics;

/// <summary>Remembers who touches whom, so that each collider hears of a touch's beginning, of every tick of it, and of its end.</summary>
sealed class ContactBook
{
    readonly Dictionary<ArbiterKey, Touch> known = [];
    /// <summary>
    /// The same records as in known, in the order of telling.
    /// </summary>
    readonly List<Touch> touches = [];
    readonly Stack<Touch> spare = new();
    long tick;
    /// <summary>
    /// Dropping records keeps the order, so only a new one calls for a sort.
    /// </summary>
    bool isUnsorted;

    sealed class Touch
    {
        public ArbiterKey Key;
        public Collider One = null!, Two = null!;
        /// <summary>
        /// ForOne is what One is told, so its Collider is Two.
        /// </summary>
        public readonly Collision ForOne = new(), ForTwo = new();
        public long LastTick;
        public bool IsNew;
    }

    public void Clear()
    {
        known.Clear();
        touches.Clear();
    }

    public void Read(Span<ContactData> contacts)
    {
        tick++;
        foreach (ref var contact in contacts)
        {
            // A contact without points gets no stamp, so its touch ends in the next Tell.
            if (contact.UsageMask == 0 || Find(contact.Key) is not { } touch) continue;
            touch.LastTick = tick;
            Fill(touch, ref contact);
        }
    }

    /// <summary>In the order in which the shapes were made, so that a match can be played again.</summary>
    public void Tell()
    {
        if (isUnsorted) touches.Sort(static (a, b) => a.Key.Key1 != b.Key.Key1 ? a.Key.Key1.CompareTo(b.Key.Key1) : a.Key.Key2.CompareTo(b.Key.Key2));
        isUnsorted = false;
        int count = touches.Count, kept = 0;
        for (int i = 0; i < count; i++)
        {
            var touch = touches[i];
            Tell(touch);
            // Kept records close up towards the front: of A, B and C with B over, C moves to index
            // 1 and one entry is cut off the end.
            if (touch.LastTick == tick) touches[kept++] = touch;
            else Forget(touch);
        }
        touches.RemoveRange(kept, count - kept);
    }

    /// <summary>Whoever fails while it listens must not keep the others from hearing.</summary>
    void Tell(Touch touch)
    {
        try
        {
            TellBoth(touch);
        }
        catch (Exception e) when (!Loop.IsStrict)
        {
            Log.Failure($"{touch.One.Owner} and {touch.Two.Owner}", e);
        }
    }

    void TellBoth(Touch touch)
    {
        Tell(touch, touch.One, touch.Two, touch.ForOne);
        Tell(touch, touch.Two, touch.One, touch.ForTwo);
        touch.IsNew = false;
    }

    void Tell(Touch touch, Collider receiver, Collider other, Collision collision)
    {
        if (!receiver.Exists()) return;
        bool isOver = touch.LastTick != tick;
        // An exit is told even if the other is gone; enter and stay need both.
        if (!isOver && !other.Exists()) return;
        foreach (var listener in receiver.CollisionReceivers)
        {
            if (listener is Component { IsOn: false }) continue;
            if (isOver) listener.OnCollisionExit(other);
            else if (touch.IsNew) listener.OnCollisionEnter(collision);
            else listener.OnCollisionStay(collision);
        }
    }

    Touch? Find(ArbiterKey key)
    {
        if (known.TryGetValue(key, out var touch)) return touch;
        // Only a new touch needs both shapes registered; a known one was found above and keeps its
        // colliders until it is forgotten.
        if (!PhysicsWorld.Shapes.TryGetValue(key.Key1, out var one) || !PhysicsWorld.Shapes.TryGetValue(key.Key2, out var two)) return null;
        touch = spare.TryPop(out var used) ? used : new Touch();
        (touch.Key, touch.One, touch.Two, touch.IsNew) = (key, one, two, true);
        (touch.ForOne.Collider, touch.ForTwo.Collider) = (two, one);
        known.Add(key, touch);
        touches.Add(touch);
        isUnsorted = true;
        return touch;
    }

    /// <summary>Keeps the record for the next touch, but not those who touched: they may be gone by then.</summary>
    void Forget(Touch touch)
    {
        known.Remove(touch.Key);
        (touch.One, touch.Two) = (touch.ForOne.Collider, touch.ForTwo.Collider) = (null!, null!);
        spare.Push(touch);
    }

    static void Fill(Touch touch, ref ContactData contact)
    {
        // Each Collision has room for four points, so those of the last tick must go first.
        touch.ForOne.Clear();
        touch.ForTwo.Clear();
        // Folds the upper bits onto the lower four, so a point flagged in either half counts: 0x20
        // becomes 0x22.
        uint used = contact.UsageMask | contact.UsageMask >> 4;
        Vector3 one = contact.Body1.Data.Position.ToPlain();
        if ((used & ContactData.MaskContact0) != 0) Add(touch, one, contact.Contact0);
        if ((used & ContactData.MaskContact1) != 0) Add(touch, one, contact.Contact1);
        if ((used & ContactData.MaskContact2) != 0) Add(touch, one, contact.Contact2);
        if ((used & ContactData.MaskContact3) != 0) Add(touch, one, contact.Contact3);
        var (a, b) = (touch.One.Body, touch.Two.Body);
        // A collider without a body counts as at rest. With One at 3 and Two at -1 along an axis,
        // ForOne gets -4 and ForTwo 4.
        SetSpeeds(touch, (b?.SpeedBeforeSolve ?? default) - (a?.SpeedBeforeSolve ?? default), (b?.SpeedBeforePushes ?? default) - (a?.SpeedBeforePushes ?? default));
    }

    static void SetSpeeds(Touch touch, Vector3 relative, Vector3 arrival)
    {
        (touch.ForOne.RelativeVelocity, touch.ForOne.ArrivalVelocity) = (relative, arrival);
        (touch.ForTwo.RelativeVelocity, touch.ForTwo.ArrivalVelocity) = (-relative, -arrival);
    }

    /// <summary>The solver's normal leads from the first body into the second.</summary>
    static void Add(Touch touch, Vector3 middleOfOne, in ContactData.Contact contact)
    {
        var (point, normal) = (middleOfOne + contact.RelativePosition1.ToPlain(), contact.Normal.ToPlain());
        // One is told the normal that leads from Two towards itself, hence the minus.
        touch.ForOne.Add(new Contact(point, -normal));
        touch.ForTwo.Add(new Contact(point, normal));
    }
}
