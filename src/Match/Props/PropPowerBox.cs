using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Puppet;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Props;

/// <summary>A box that takes eight blows. What it holds goes to whoever strikes the last one.</summary>
public sealed class PropPowerBox : Component, ICollisionReceiver
{
    const int Blows = 8;
    const float FinalSize = 1.5f, TimeToGrow = 0.5f;

    /// <summary>What is seen of it.</summary>
    public ToyView look = null!;

    int hp = Blows;

    HumanController? breaker;
    float growth;

    public void OnCollisionStay(Collision collision)
    {
        if (breaker is not null || collision.Body?.Get<Muscle>() is not { } muscle || muscle.puppet.humanControl is not { } puppet) return;
        if (!IsANewBlow(puppet, muscle)) return;
        if (--hp <= 0) breaker = puppet;
        else ShowDamage(puppet);
    }

    public void OnCollisionEnter(Collision collision) => OnCollisionStay(collision);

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
        if (growth >= 1) return;
        growth = MathF.Min(growth + Clock.FrameTime / TimeToGrow, 1);
        Owner.LocalScale = new Vector3(float.Lerp(1, FinalSize, growth));
        Get<BoxCollider>()!.Refresh();
    }

    /// <summary>Each blow has its colour.</summary>
    void ShowDamage(HumanController puppet)
    {
        look.Become($"props/power-box-{Blows - hp}");
        EffectEvents.Show(puppet.GetActorGroupID(), "BoxCracks", Position);
    }

    /// <summary>However long a fist stays, it counts once.</summary>
    static bool IsANewBlow(HumanController puppet, Muscle muscle)
    {
        if (muscle.group is not (MuscleGroup.Head or MuscleGroup.Arm or MuscleGroup.Hand) || puppet.StrikeWith(muscle) is null) return false;
        puppet.CountStrike(muscle);
        return true;
    }
}
