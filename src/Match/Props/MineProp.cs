/*
 * Waits for a puppet in its trigger and then casts the skill of its prop row, once. Touching
 * scenery starts the delay after which it is armed. From then on each trigger contact is checked
 * by SetsOff, while the solid colliders are made to ignore every puppet that enters. A mine that
 * nobody sets off blinks and is destroyed when its time is over; `alreadyExploded` keeps these two
 * ends apart.
 */
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Props;

/// <summary>Lies in wait on the ground until somebody steps on it, whoever that is.</summary>
public sealed class MineProp : PropControllerBaseNew, ITriggerReceiver, ICollisionReceiver
{
    const float TimeToBlink = 1;

    /// <summary>Only the feet of somebody who stands set it off.</summary>
    public bool onlyAffectGroundedPlayerAndOnlyEffectFeetAndBall;

    /// <summary>Neither floats away with those who float already, nor with blocks of ice.</summary>
    public bool isABalloonTrap;

    /// <summary>Ice doesn't slip on it.</summary>
    public bool isABanana;

    /// <summary>0 lies for ever.</summary>
    public float totalExistTime = 20;

    /// <summary>
    /// Puppets that it already lets through, so that their many body parts don't repeat the work.
    /// </summary>
    readonly HashSet<HumanController> passing = [];

    float accumualtedTime;
    /// <summary>
    /// Infinite until it first touches scenery, so in flight nothing sets it off.
    /// </summary>
    double activatedAt = double.PositiveInfinity;
    bool alreadyExploded;

    public override void Init(HumanController? holder)
    {
        // Team 0 stands for an owner without player data.
        if (Identity is { } owner) GameEvents.onMineLaid?.Invoke(Root, HumanData.GetPlayerData(owner.PlayerUID, owner.GroupID)?.GetTeamID() ?? 0);
    }

    public override void SetDuration(float seconds) => totalExistTime = seconds;

    public void OnCollisionEnter(Collision collision)
    {
        // Min keeps the first landing: bouncing or sliding on doesn't put off the moment when it
        // is armed.
        if (IsScenery(collision.Collider)) activatedAt = Math.Min(activatedAt, Clock.Time + GameSettings.MINEPROP_TIME_NEEDED_TO_ACTIVATED_AFTER_GROUNDED);
    }

    public void OnTriggerEnter(Collider other)
    {
        if (PuppetOf(other) is { } puppet && passing.Add(puppet)) LetThrough(puppet);
        OnTriggerStay(other);
    }

    /// <summary>
    /// Checked for as long as the contact lasts, so somebody who stood there before it was armed,
    /// or whose immunity ends on it, still sets it off.
    /// </summary>
    public void OnTriggerStay(Collider other)
    {
        if (alreadyExploded || Clock.Time < activatedAt || PuppetOf(other) is not { } puppet || !SetsOff(puppet, other)) return;
        alreadyExploded = true;
        // The skill removes Root when it begins to work, which is why OnUpdate leaves the mine
        // alone from now on.
        GoOff(OwnSkill, Root, puppet.GetActorUID(), Vector3.UnitX);
    }

    protected override void OnUpdate()
    {
        accumualtedTime += Clock.FrameTime;
        if (totalExistTime <= 0 || alreadyExploded) return;
        Blink(totalExistTime - accumualtedTime, TimeToBlink);
        if (accumualtedTime >= totalExistTime) Root.Destroy();
    }

    /// <summary>Or whoever doesn't set it off would kick it away.</summary>
    void LetThrough(HumanController puppet)
    {
        foreach (var skin in Root.GetAllInChildren<Collider>().Where(skin => !skin.trigger))
        {
            puppet._puppet.IgnoreCollisionsForAllRigidbody(skin, true);
            // The ball is handled separately from the rig's other bodies, and would otherwise
            // still push the mine.
            puppet._puppet.ball.Get<Collider>()!.IgnoreCollision(skin, true);
        }
    }

    bool SetsOff(HumanController puppet, Collider part)
    {
        if (puppet.ContainStatus(ssImmunity) || puppet.ContainStatus(ssBubble)) return false;
        // A balloon trap spares both the floating and the frozen, a banana only the frozen:
        // somebody who floats still sets off a banana.
        if (isABalloonTrap && puppet.ContainStatus(ssBalloon) || (isABalloonTrap || isABanana) && puppet.ContainStatus(ssFrozen)) return false;
        return !onlyAffectGroundedPlayerAndOnlyEffectFeetAndBall || puppet.IsGrounded() && IsFoot(puppet, part);
    }

    /// <summary>
    /// The legs and the ball count as feet, too. A collider without a body never does.
    /// </summary>
    static bool IsFoot(HumanController puppet, Collider part)
    {
        var driver = puppet._interactionSystem;
        return part.Body is { } body && (body == driver.ball || body == driver.leftFoot.body || body == driver.rightFoot.body
            || body == driver.leftLeg.body || body == driver.rightLeg.body);
    }
}
