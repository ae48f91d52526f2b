using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Props;

/// <summary>Goes off at the first touch: rockets, gloves and what packs drop.</summary>
public sealed class ContactBombPropController : PropControllerBaseNew, ICollisionReceiver, ITriggerReceiver
{
    /// <summary>The one that it casts; its prop's own skill belongs to the weapon.</summary>
    public int skillID;

    public float countDownTime = 5;

    /// <summary>Before that it touches nothing but the weapon that it comes from.</summary>
    public float protectTime = -1;

    /// <summary>Metres a second that a rocket wins against its weight every second.</summary>
    public float upValue;

    float accumulatedTime;
    bool alreadyExploded;

    public override void SetDuration(float seconds) => (countDownTime, accumulatedTime) = (seconds, 0);

    public void OnCollisionEnter(Collision collision) => Touch(collision.Collider);

    public void OnCollisionStay(Collision collision) => Touch(collision.Collider);

    public void OnTriggerEnter(Collider other) => Touch(other);

    public void OnTriggerStay(Collider other) => Touch(other);

    public void Explode()
    {
        if (alreadyExploded || accumulatedTime <= protectTime) return;
        alreadyExploded = true;
        GoOff(skillID, Root);
    }

    protected override void OnUpdate()
    {
        accumulatedTime += Clock.FrameTime;
        if (accumulatedTime >= countDownTime) Explode();
    }

    /// <summary>Rockets point where they fly.</summary>
    protected override void OnPhysicsStep()
    {
        if (upValue <= 0 || Root.Get<Body>() is not { } body) return;
        body.AddForce(new Vector3(0, upValue, 0), ForceMode.Acceleration);
        if (body.Velocity.LengthSquared() > 1) Root.Rotation = Turns.Look(body.Velocity);
    }

    void Touch(Collider other)
    {
        if (IsScenery(other) || PuppetOf(other) is { } puppet && puppet.GetActorUID() != Identity?.PlayerUID) Explode();
    }
}
