using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Props;

/// <summary>Sticks to the first puppet that it hits, which is then pulled in by whoever shot it. In walls it soon lets go.</summary>
public sealed class ContactPlugPropController : PropControllerBaseNew, HumanController.IPlug, ICollisionReceiver
{
    const float TimeInWall = 0.1f;

    public int skillID;

    /// <summary>The weapon that shoots it.</summary>
    public int propID;

    public float countDownTime = 1.5f, protectTime = 0.1f;

    float accumulatedTime;
    bool alreadyTriggered;
    HumanController? caster, victim;

    public Body? Body => Root.Get<Body>();

    public override void SetDuration(float seconds)
    {
        countDownTime = seconds;
        if (Identity is { } identity) caster = HumanData.GetHumanController(identity.GroupID, identity.PlayerUID);
    }

    /// <summary>On a rope, as long as it is out.</summary>
    protected override void OnStart()
    {
        base.OnStart();
        if (caster?.GetPropControllerBaseNew(propID)?.Root.FindDeep("GunPoint") is not { } muzzle) return;
        uint rope = HumanData.EffectUID;
        EffectEvents.onCreateMagnetParticle?.Invoke(rope, muzzle);
        EffectEvents.onCreateMagnetParticle?.Invoke(rope, Root);
    }

    public void OnCollisionEnter(Collision collision) => OnCollisionStay(collision);

    public void OnCollisionStay(Collision collision)
    {
        if (alreadyTriggered || accumulatedTime <= protectTime) return;
        if (PuppetOf(collision.Collider) is { } puppet) StickTo(puppet, collision.Body!);
        else if (IsScenery(collision.Collider)) StickToWall();
    }

    /// <summary>The pull is over, and both are free again.</summary>
    public void DestroyMe()
    {
        if (!Root.Exists()) return;
        Root.Destroy();
        FreeCaster();
        if (victim.Exists()) victim.RemoveStatus(ssPluged);
    }

    protected override void OnUpdate()
    {
        accumulatedTime += Clock.FrameTime;
        if (victim is null ? !alreadyTriggered && accumulatedTime >= countDownTime : !victim.Exists() || !caster.Exists() || !caster.ContainStatus(ssHoldRocket)) DestroyMe();
    }

    /// <summary>It slips off whoever can't be pulled.</summary>
    void StickTo(HumanController puppet, Body part)
    {
        if (puppet == caster || puppet.ContainStatus(ssPluged) || !puppet.AllowCastingCommand(ssPluged) || caster is null) return;
        alreadyTriggered = true;
        victim = puppet;
        Root.Add<ConfigurableJoint>(j => (j.connectedBody, j.angularMotion) = (part, JointMotion.Locked));
        GoOff(skillID, extraParam: puppet.GetActorUID());
        puppet.SetPluged(caster.Owner, this);
    }

    void StickToWall()
    {
        alreadyTriggered = true;
        if (Body is { } body) body.Kinematic = true;
        FreeCaster();
        CallAfter(TimeInWall, Root.Destroy);
    }

    /// <summary>The launcher stays in the hands while it has shots left.</summary>
    void FreeCaster()
    {
        if (!caster.Exists()) return;
        var shots = caster.GetAlternativeSkillInfo(ssChangeKeyMapButtonMain)?.checkSkillCounterID ?? 0;
        if (!caster.Counters.CheckSkillCounter((uint)shots)) caster.RemoveStatus(ssHoldRocket);
        caster.RemoveStatus(ssHoldGunSkill);
    }
}
