using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Drawing;

/// <summary>
/// What is drawn of a puppet whose parts are bodies: a blend of its last two ticks. Only the hips' place and the turns
/// are taken; the parts are put together at their joints, so that skin never stretches however hard a joint is pulled.
/// Only arms that hold something may, a little, or their short hands would hold air.
/// </summary>
sealed class LivePose
{
    const int FirstSprung = (int)Bone.Tail, FirstArm = (int)Bone.UpperArmLeft, Arms = 6;
    const float Leap = 2;

    sealed class Moment
    {
        public readonly Quaternion[] Turns = new Quaternion[Rig.Count];
        public readonly Vector3[] Arms = new Vector3[LivePose.Arms]; // from the hips, at usual size
        public Vector3 Hips;
        public float Squash, Upright, Size;
    }

    readonly PuppetPart[] parts = new PuppetPart[FirstSprung];
    readonly Vector3[] places = new Vector3[FirstSprung];
    readonly Pose pose = new();
    readonly Jelly jelly = new();
    readonly Dangle[] dangles = [new(Bone.Tail, new(-0.05f, 0.05f, -0.35f)), new(Bone.EarLeft, new(-0.05f, 0.3f, 0)), new(Bone.EarRight, new(0.05f, 0.3f, 0))];
    Moment before = new(), now = new();
    float hold;

    public bool IsComplete { get; private set; }

    /// <summary>Says which object carries a part, and how the part is turned on it.</summary>
    public void Attach(Bone bone, PuppetPart part)
    {
        parts[(int)bone] = part;
        IsComplete = Array.TrueForAll(parts, p => p.Body is not null);
    }

    /// <summary>Forgets where it was, after a leap to another place.</summary>
    public void Snap()
    {
        foreach (var dangle in dangles) dangle.Rest();
        jelly.Rest();
        for (int i = 0; i < parts.Length; i++) places[i] = parts[i].Body.Position;
        Remember();
        Remember();
    }

    /// <summary>Call it after each tick.</summary>
    public void Remember(bool holds = false, bool isStiff = false)
    {
        if (Vector3.DistanceSquared(parts[0].Body.Position, places[0]) > Leap * Leap)
        {
            Snap();
            return;
        }
        (before, now) = (now, before);
        now.Hips = parts[0].Body.Position;
        now.Size = parts[0].Body.Scale.X;
        float rise = (now.Hips.Y - places[0].Y) / Clock.Step;
        if (isStiff) jelly.Rest(rise);
        now.Squash = isStiff ? 0 : jelly.Step(rise);
        for (int i = 0; i < parts.Length; i++) now.Turns[i] = parts[i].Turn;
        for (int i = 0; i < Arms; i++) now.Arms[i] = (parts[FirstArm + i].Body.Position - now.Hips) / now.Size;
        foreach (var dangle in dangles) now.Turns[(int)dangle.Bone] = Swing(dangle, isStiff);
        now.Upright = MathF.Max(Vector3.Transform(Vector3.UnitY, now.Turns[0]).Y, 0);
        for (int i = 0; i < parts.Length; i++) places[i] = parts[i].Body.Position;
        hold = Math.Clamp(hold + (holds ? 0.2f : -0.2f), 0, 1);
    }

    /// <param name="blend">0 the tick before, 1 the last one.</param>
    public Pose At(float blend)
    {
        for (int i = 0; i < now.Turns.Length; i++) pose.Turns[i] = Quaternion.Slerp(before.Turns[i], now.Turns[i], blend);
        var hips = Vector3.Lerp(before.Hips, now.Hips, blend);
        pose.Join(hips);
        for (int i = 0; i < Arms && hold > 0; i++)
        {
            ref var place = ref pose.Positions[FirstArm + i];
            place = Vector3.Lerp(place, hips + Vector3.Lerp(before.Arms[i], now.Arms[i], blend), hold);
        }
        pose.Squash = Jelly.Press(float.Lerp(before.Squash, now.Squash, blend), hips - Vector3.UnitY * (0.2f + 0.4f * now.Upright))
            * Matrix4x4.CreateScale(float.Lerp(before.Size, now.Size, blend), hips);
        return pose;
    }

    Quaternion Swing(Dangle dangle, bool isStiff)
    {
        int carrier = (int)Rig.Of(dangle.Bone).Parent;
        var place = parts[carrier].Body.Position;
        return dangle.Swing(place, now.Turns[carrier], (place - places[carrier]) / Clock.Step, isStiff);
    }
}

/// <summary>The object that carries a part of a puppet, and the turn from its axes to the part's.</summary>
readonly record struct PuppetPart(SceneObject Body, Quaternion Fixed)
{
    public Quaternion Turn => Body.Rotation * Fixed;
}
