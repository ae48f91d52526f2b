using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>How the body grips the ground, and how the wind takes it.</summary>
public sealed partial class HumanController
{
    const float FullGrip = 999, OnIce = 0.1f, OnStone = 100, UsualDrag = 0.1f, DragInWind = 5;
    const int TicksOfWind = 15;

    /// <summary>What the colliders had before a skill made them slippery.</summary>
    readonly List<(Collider Collider, float Friction, FrictionCombine Combine)> usualSurfaces = [];

    int windCD;

    /// <summary>For how many ticks the wind has blown; it pushes less as that grows.</summary>
    public int windCounter { get; private set; }

    /// <summary>Wind that isn't renewed dies down.</summary>
    public void BlowOn()
    {
        if (!ContainStatus(ssImmunity)) windCD = TicksOfWind;
    }

    public void StartChangeFriction(float inputChangeFrictionValue)
    {
        if (usualSurfaces.Count == 0)
            foreach (var collider in Skin()) usualSurfaces.Add((collider, collider.Friction, collider.Combine));
        foreach (var collider in Skin()) (collider.Friction, collider.Combine) = (inputChangeFrictionValue, FrictionCombine.Minimum);
    }

    internal void CancelChangeFriction()
    {
        foreach (var (collider, friction, combine) in usualSurfaces)
            if (collider.Exists()) (collider.Friction, collider.Combine) = (friction, combine);
        usualSurfaces.Clear();
    }

    /// <summary>By the driver, once a tick while the character lives.</summary>
    public void UpdatingSpecialStatePhysics()
    {
        UpdateWind();
        if (IsStiff)
        {
            if (ContainStatus(ssSlowAction)) _puppet.SetFrozenGrip(OnStone, FrictionCombine.Maximum);
            else _puppet.SetFrozenGrip(OnIce, FrictionCombine.Minimum);
        }
        if (IsStiff || ContainStatus(ssPluged) || ContainStatus(ssChangeFriction)) return;
        var ball = _interactionSystem.ball.Owner.Get<Collider>()!;
        (ball.Friction, ball.Combine) = (FullGrip,
            ContainStatus(bsRun) ? FrictionCombine.Maximum : ContainStatus(bsClimbing) ? FrictionCombine.Minimum : FrictionCombine.Average);
    }

    void UpdateWind()
    {
        bool blows = windCD > 0;
        windCounter = blows ? windCounter + 1 : Math.Max(windCounter - 1, 0);
        if (blows) windCD--;
        float drag = blows && !ContainStatus(bsOffBalance) ? DragInWind : UsualDrag;
        foreach (var muscle in _puppet.muscles) muscle.body.Drag = muscle.body.AngularDrag = drag;
    }

    IEnumerable<Collider> Skin() => _puppet.muscles.Where(m => m.group != MuscleGroup.Prop).Select(m => m.collider).Append(_interactionSystem.ball.Owner.Get<Collider>()!);
}
