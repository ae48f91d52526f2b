/*
 * Finds by overlap tests what lies in each trigger and tells both sides when it enters, stays or
 * leaves. The physics step calls Read after the solver has moved the bodies, and Tell follows in
 * the contacts phase. Read advances the tick and Note stamps each pair found with it; Tell takes a
 * pair with an older stamp as ended. So each Read needs its Tell before the next one.
 */
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Physics;

/// <summary>Watches what is inside the triggers. Scenery in a trigger of the scenery is nobody's business.</summary>
sealed class TriggerBook
{
    readonly Dictionary<(Collider, Collider), Entry> known = [];
    readonly List<Entry> entries = [];
    readonly List<IDynamicTreeProxy> near = [];
    long tick;

    sealed class Entry(Collider trigger, Collider other)
    {
        public readonly Collider Trigger = trigger, Other = other;
        /// <summary>
        /// The shapes at the time of entering; a later comparison shows whether either collider has
        /// since got another one.
        /// </summary>
        public readonly RigidBodyShape? TriggerShape = trigger.Shape, OtherShape = other.Shape;
        public long LastTick;
        public bool IsNew = true;

        /// <summary>Switched off and on again, it enters anew.</summary>
        public bool IsSame => TriggerShape == Trigger.Shape && OtherShape == Other.Shape;
    }

    public void Read()
    {
        tick++;
        var triggers = PhysicsWorld.Triggers;
        for (int i = 0; i < triggers.Count; i++)
        {
            var trigger = triggers[i];
            var (turn, middle) = trigger.ShapePlace;
            trigger.Shape!.CalculateBoundingBox(turn.ToJitter(), middle.ToJitter(), out var box);
            // Kept for the triggers further on in the list, which test their own box against it
            // below.
            trigger.Box = box;
            if (!trigger.ignoresSolids) ReadSolid(trigger, turn.ToJitter(), middle.ToJitter());
            // Only earlier triggers, so that each pair is tested once: the third meets the first
            // and the second.
            for (int j = 0; j < i; j++) ReadTrigger(trigger, triggers[j], turn.ToJitter(), middle.ToJitter());
        }
    }

    public void Tell()
    {
        int count = entries.Count, kept = 0;
        for (int i = 0; i < count; i++)
        {
            var entry = entries[i];
            Tell(entry);
            // Closes the gaps while it walks, which keeps the order of entering.
            if (entry.LastTick == tick) entries[kept++] = entry;
            else if (known.GetValueOrDefault((entry.Trigger, entry.Other)) == entry) known.Remove((entry.Trigger, entry.Other));
        }
        entries.RemoveRange(kept, count - kept);
    }

    /// <summary>Whoever fails while it listens must not keep the others from hearing.</summary>
    void Tell(Entry entry)
    {
        try
        {
            TellBoth(entry);
        }
        catch (Exception e) when (!Loop.IsStrict)
        {
            Log.Failure($"{entry.Trigger.Owner} and {entry.Other.Owner}", e);
        }
    }

    void TellBoth(Entry entry)
    {
        Tell(entry, entry.Trigger, entry.Other);
        Tell(entry, entry.Other, entry.Trigger);
        entry.IsNew = false;
    }

    void Tell(Entry entry, Collider receiver, Collider other)
    {
        if (!receiver.Exists()) return;
        bool isOver = entry.LastTick != tick;
        // An exit is told even when the other is destroyed; enter and stay need both alive.
        if (!isOver && !other.Exists()) return;
        foreach (var listener in receiver.TriggerReceivers)
        {
            if (listener is Component { IsOn: false }) continue;
            if (isOver) listener.OnTriggerExit(other);
            else if (entry.IsNew) listener.OnTriggerEnter(other);
            else listener.OnTriggerStay(other);
        }
    }

    void ReadSolid(Collider trigger, JQuaternion turn, JVector middle)
    {
        near.Clear();
        PhysicsWorld.Jitter.DynamicTree.Query(near, trigger.Box);
        foreach (var proxy in near)
        {
            // The tree compares only boxes, so the exact overlap test follows for what passes
            // here.
            if (proxy is not RigidBodyShape shape || !PhysicsWorld.Shapes.TryGetValue(shape.ShapeId, out var other) || !MayMeet(trigger, other)) continue;
            var rigid = shape.RigidBody!;
            if (NarrowPhase.Overlap(trigger.Shape!, shape, turn, rigid.Orientation, middle, rigid.Position)) Note(trigger, other);
        }
    }

    void ReadTrigger(Collider trigger, Collider other, JQuaternion turn, JVector middle)
    {
        if (JBoundingBox.Disjoint(trigger.Box, other.Box) || !MayMeet(trigger, other)) return;
        var (otherTurn, otherMiddle) = other.ShapePlace;
        if (NarrowPhase.Overlap(trigger.Shape!, other.Shape!, turn, otherTurn.ToJitter(), middle, otherMiddle.ToJitter())) Note(trigger, other);
    }

    static bool MayMeet(Collider trigger, Collider other)
    {
        if (trigger.Body is null && other.Body is null) return false;
        // Parts of one body don't trigger each other, nor do bodies that share a Kin. Two bodies
        // without any Kin still meet.
        if (trigger.Body is not null && (trigger.Body == other.Body || trigger.Body.Kin is { } kin && kin == other.Body?.Kin)) return false;
        return trigger.Touches(other);
    }

    void Note(Collider trigger, Collider other)
    {
        var key = (trigger, other);
        // With a changed shape the old entry gets no new stamp, so Tell reports its exit first and
        // then the new entry's enter.
        if (!known.TryGetValue(key, out var entry) || !entry.IsSame)
        {
            known[key] = entry = new Entry(trigger, other);
            entries.Add(entry);
        }
        entry.LastTick = tick;
    }
}
