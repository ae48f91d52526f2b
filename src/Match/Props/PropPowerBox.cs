using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Puppet;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Props;

/// <summary>
/// A box that takes eight blows. What it holds goes to whoever strikes the last one. It throws off whoever stands in its place
/// and is solid only then, or it would press their feet into the ground and hold them there.
/// </summary>
public sealed class PropPowerBox : Component, ICollisionReceiver, ITriggerReceiver
{
    public const int Blows = 8;
    const float FinalSize = 1.5f, TimeToGrow = 0.5f;

    /// <summary>Metres a second, away and up: just out of its place, as edges may be near.</summary>
    const float Away = 2.5f, Upwards = 1.5f;

    /// <summary>What is seen of it.</summary>
    public ToyView look = null!;

    int hp = Blows;

    readonly HashSet<HumanController> inTheWay = [];

    HumanController? breaker;
    float growth;

    public void OnCollisionStay(Collision collision)
    {
        if (breaker is not null || collision.Body?.Get<Muscle>() is not { } muscle || muscle.puppet.humanControl is not { } puppet) return;
        if (!IsANewBlow(puppet, muscle)) return;
        if (--hp <= 0) breaker = puppet;
        else ShowDamage(puppet, muscle.Position);
    }

    public void OnCollisionEnter(Collision collision) => OnCollisionStay(collision);

    public void OnTriggerEnter(Collider other)
    {
        if (other.Owner.GetInParents<PuppetRig>()?.humanControl is { } puppet) inTheWay.Add(puppet);
    }

    protected override void OnUpdate()
    {
        Grow();
        if (breaker is null || Owner.Parent is not { } place) return;
        SceneTree.FindAll<GameManagerDemo>().Find(m => m.GroupID == breaker.GetActorGroupID())?.TryToGeneratePowerProp(place, breaker);
        GameEvents.onPowerBoxBroken?.Invoke(breaker.GetActorGroupID());
        Owner.Destroy();
    }

    /// <summary>High enough for fists and heads.</summary>
    void Grow()
    {
        var space = Get<BoxCollider>()!;
        if (!space.trigger) return;
        growth = MathF.Min(growth + Clock.FrameTime / TimeToGrow, 1);
        Owner.LocalScale = new Vector3(float.Lerp(1, FinalSize, growth));
        space.Enabled = false;
        space.trigger = growth < 1 || inTheWay.Count > 0;
        space.Enabled = true;
        foreach (var puppet in inTheWay) ThrowOff(puppet);
        inTheWay.Clear();
    }

    void ThrowOff(HumanController puppet)
    {
        var way = (puppet.Position - Position).Flat.Unit;
        var speed = (way == default ? Vector3.UnitX : way) * Away + Vector3.UnitY * Upwards;
        foreach (var body in puppet._puppet.ActingBodies) body.Velocity = speed;
    }

    /// <summary>Each blow has its colour, and flashes where it strikes: from a distance nobody would see that somebody is at work.</summary>
    void ShowDamage(HumanController puppet, Vector3 fist)
    {
        look.Become($"props/power-box-{Blows - hp}");
        EffectEvents.Show(puppet.GetActorGroupID(), "BoxCracks", fist);
    }

    /// <summary>However long a fist stays, it counts once.</summary>
    static bool IsANewBlow(HumanController puppet, Muscle muscle)
    {
        if (muscle.group is not (MuscleGroup.Head or MuscleGroup.Arm or MuscleGroup.Hand) || puppet.StrikeWith(muscle) is null) return false;
        puppet.CountStrike(muscle);
        return true;
    }
}
