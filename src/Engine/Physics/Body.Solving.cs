using System.Numerics;
using Jitter2.LinearMath;

namespace Knockabout.Engine.Physics;

/// <summary>The body's way into the solver and back to its object.</summary>
public sealed partial class Body
{
    /// <summary>Only bodies that are this fast pay for the search of what they would fly through.</summary>
    const float FastFrom = 6, FastUntil = 3;

    /// <summary>Metres a second sideways up to which a limb's neighbours hold it back where the first look has missed a wall. Whoever falls off the stage is faster and meets nothing.</summary>
    const float FastLimb = 12;

    /// <summary>Metres in a tick beyond which a moved object has leapt instead of pushing others on its way.</summary>
    const float Leap = 1.5f;

    readonly List<Collider> colliders = [];
    Vector3 centre, lastPosition;
    Quaternion lastRotation;
    int lastMoves;
    bool isWeighed;

    internal Vector3 SpeedBeforePushes { get; private set; }

    internal Vector3 SpeedBeforeSolve { get; private set; }

    /// <summary>How readily it turns: one by its inertia, and nothing for what only its object moves.</summary>
    internal float Ease => kinematic || Rigid is null ? 0 : inertia > 0 ? 1 / inertia : (Rigid.InverseInertia.M11 + Rigid.InverseInertia.M22 + Rigid.InverseInertia.M33) / 3;

    internal void Join(Collider collider) => colliders.Add(collider);

    internal void Leave(Collider collider) => colliders.Remove(collider);

    /// <summary>Finds the centre of mass before the first shape is hung on; it stays when colliders change later.</summary>
    internal void FindCentre()
    {
        if (isWeighed) return;
        isWeighed = true;
        var sum = Vector3.Zero;
        float volume = 0;
        foreach (var collider in colliders)
        {
            sum += Owner.ToLocal(collider.CentreInWorld) * Owner.Scale * collider.Volume;
            volume += collider.Volume;
        }
        centre = isCentred || volume == 0 ? default : sum / volume;
        PlaceAtObject();
    }

    internal void Weigh()
    {
        if (Rigid is null) return;
        if (inertia > 0) Rigid.SetMassInertia(new JSymmetricMatrix { M11 = inertia, M22 = inertia, M33 = inertia }, mass);
        else Rigid.SetMassInertia(mass);
    }

    /// <summary>Takes the tick's pushes over and lets air and top speeds have their say.</summary>
    internal void Commit(float seconds)
    {
        FollowObject(seconds);
        if (kinematic) return;
        SpeedBeforePushes = Velocity;
        Velocity = (Velocity + push) * MathF.Max(0, 1 - drag * seconds);
        AngularVelocity = WithinTopSpin(AngularVelocity + twist) * MathF.Max(0, 1 - angularDrag * seconds);
        push = twist = default;
        GuardAgainstTunnels();
    }

    /// <summary>Each change costs the solver a look around, so a swinging hand stays fast until it rests.</summary>
    void GuardAgainstTunnels()
    {
        float speed = SpeedBeforePushes.LengthSquared();
        bool isFast = speed > (Rigid!.EnableCcd ? FastUntil * FastUntil : FastFrom * FastFrom);
        if (Rigid.EnableCcd != isFast) Rigid.EnableCcd = isFast;
    }

    /// <summary>One look isn't enough for it.</summary>
    internal bool MayTunnel => !kinematic && Rigid!.EnableCcd && (IsFree || SpeedBeforePushes.Flat.LengthSquared() > FastLimb * FastLimb);

    /// <summary>What others hit it with: taken before the solver stops it.</summary>
    internal void Remember() => SpeedBeforeSolve = Velocity;

    internal void WriteBack()
    {
        if (!kinematic)
        {
            var spin = AngularVelocity;
            if (spin.LengthSquared() > topSpin * topSpin) AngularVelocity = WithinTopSpin(spin);
            var turn = Rigid!.Orientation.ToPlain();
            Owner.Rotation = turn;
            Owner.Position = Rigid.Position.ToPlain() - Vector3.Transform(centre, turn);
        }
    }

    /// <summary>Later than all others' <see cref="WriteBack"/>, since parents carry their children along.</summary>
    internal void NotePlace() => (lastPosition, lastRotation, lastMoves) = (Position, Rotation, Owner.Moves);

    void PlaceAtObject()
    {
        (Rigid!.Orientation, Rigid.Position) = (Rotation.ToJitter(), CentreOfMass.ToJitter());
        NotePlace();
    }

    void FollowObject(float seconds)
    {
        if (!kinematic)
        {
            if (Owner.Moves != lastMoves && (Position != lastPosition || Rotation != lastRotation)) PlaceAtObject();
            return;
        }
        var before = lastPosition + Vector3.Transform(centre, lastRotation);
        var (way, turn) = (CentreOfMass - before, Rotation * Quaternion.Inverse(lastRotation));
        if (way.LengthSquared() > Leap * Leap) LeapToObject();
        else Glide(before, way / seconds, SpinOf(turn, seconds));
        SpeedBeforePushes = Velocity;
        NotePlace();
    }

    void LeapToObject()
    {
        PlaceAtObject();
        Velocity = AngularVelocity = default;
    }

    /// <summary>From where the last step has left it but for a hair, so the solver needn't look for new neighbours: only when it sets off.</summary>
    void Glide(Vector3 from, Vector3 speed, Vector3 spin)
    {
        bool setsOff = Velocity == default && AngularVelocity == default && (speed != default || spin != default);
        if (setsOff) (Velocity, AngularVelocity) = (speed, spin);
        ref var rigid = ref Rigid!.Data;
        (rigid.Position, rigid.Orientation) = (from.ToJitter(), lastRotation.ToJitter());
        (rigid.Velocity, rigid.AngularVelocity) = (speed.ToJitter(), spin.ToJitter());
    }

    static Vector3 SpinOf(Quaternion turn, float seconds)
    {
        if (turn.W < 0) turn = -turn;
        var axis = new Vector3(turn.X, turn.Y, turn.Z);
        return axis.Unit * (2 * MathF.Atan2(axis.Length(), turn.W) / seconds);
    }

    Vector3 WithinTopSpin(Vector3 spin) =>
        spin.LengthSquared() <= topSpin * topSpin ? spin : spin.Unit * topSpin;

    Vector3 ByInertia(Vector3 torque)
    {
        if (inertia > 0) return torque / inertia;
        var own = Vector3.Transform(torque, Quaternion.Inverse(Rotation)).ToJitter();
        return Vector3.Transform(JVector.Transform(own, Rigid!.InverseInertia).ToPlain(), Rotation);
    }
}
