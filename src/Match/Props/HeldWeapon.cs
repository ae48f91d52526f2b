/*
 * Carries a weapon along with its holder, throws it when it is released and destroys it when its
 * time is up. Init takes the holder and starts the countdown; each physics step then asks the
 * subclass through InHands where the weapon belongs, and measures its speed. ReleaseProp hands it
 * over to physics with that speed. Throw and hit can only bring `endsAt` forward, and OnUpdate
 * alone acts on it.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Props;

/// <summary>A weapon goes with the hands for a while. Whoever lets go throws it, and soon after that it is gone.</summary>
public abstract class HeldWeapon : PropControllerBaseNew, ICollisionReceiver
{
    const float TimeAfterThrow = 5, TimeAfterHit = 1, TimeToBlink = 3, Lift = 2;

    public float countDownTime = 20;

    /// <summary>Where the hand takes it.</summary>
    public Vector3 grip;

    /// <summary>Its solid parts. In the hands they would only push their holder about.</summary>
    public SceneObject? skin;

    double endsAt = double.PositiveInfinity;
    /// <summary>
    /// Metres a second over the last physics step in the hands; it becomes the speed of the throw.
    /// </summary>
    Vector3 speed;

    protected HumanController? Holder { get; private set; }

    protected bool IsThrown { get; private set; }

    public override void Init(HumanController? holder)
    {
        Holder = holder;
        if (countDownTime > 0) endsAt = Clock.Time + countDownTime;
        if (skin is not null) skin.Active = false;
        GoWithHands();
        Root.Snap();
    }

    public override HumanController? Carrier => IsThrown ? null : Holder;

    public override void GoWith(HumanController carrier)
    {
        Holder = carrier;
        GoWithHands();
    }

    /// <summary>
    /// Has to come before Init, which alone reads the value. With 0 or less, `endsAt` stays
    /// infinite until the weapon is thrown.
    /// </summary>
    public override void SetDuration(float seconds) => countDownTime = seconds;

    public override void ReleaseProp()
    {
        if (IsThrown) return;
        IsThrown = true;
        // With 12 s left it now lasts 5, with 2 s left still only 2.
        endsAt = Math.Min(endsAt, Clock.Time + TimeAfterThrow);
        if (Holder.Exists()) FreeArms(Holder);
        if (skin is not null) skin.Active = true;
        if (Root.Get<Body>() is not { } body) return;
        body.Kinematic = false;
        body.Velocity = speed + new Vector3(0, Lift, 0);
    }

    public void OnCollisionEnter(Collision collision)
    {
        // Its holder's own body doesn't count. Scenery has no puppet, so with a holder known it
        // counts as a hit. Later contacts change nothing, as Min keeps the earliest end.
        if (IsThrown && PuppetOf(collision.Collider) != Holder) endsAt = Math.Min(endsAt, Clock.Time + TimeAfterHit);
    }

    protected abstract (Vector3 Place, Quaternion Turn) InHands(HumanController holder);

    /// <summary>The arms of whoever holds it move as usual again.</summary>
    protected abstract void FreeArms(HumanController holder);

    protected override void OnPhysicsStep()
    {
        if (IsThrown || !Holder.Exists()) return;
        var before = Root.Position;
        GoWithHands();
        speed = (Root.Position - before) / Clock.Step;
    }

    protected override void OnUpdate()
    {
        double left = endsAt - Clock.Time;
        Blink(left, TimeToBlink);
        if (left > 0) return;
        // When time runs out in the hands, ReleaseProp hasn't run, so the arms must be freed here.
        if (!IsThrown && Holder.Exists()) FreeArms(Holder);
        Root.Destroy();
    }

    void GoWithHands()
    {
        if (!Holder.Exists()) return;
        var (place, turn) = InHands(Holder);
        // The grip is turned along with the weapon before it is subtracted, so that this point,
        // not the weapon's origin, lies in the hand at any angle.
        Root.SetPlace(place - Vector3.Transform(grip, turn), turn);
    }
}
