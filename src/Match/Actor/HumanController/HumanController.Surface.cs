using Knockabout.Engine.Physics;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>How the body grips the ground, and how the wind takes it.</summary>
public sealed partial class HumanController
{
    const float FullGrip = 999, OnIce = 0.1f, OnStone = 100, UsualDrag = 0.1f, DragInWind = 5;
    const int TicksOfWind = 15;

    int windCD;

    /// <summary>For how many ticks the wind has blown: the longer, the harder it pushes.</summary>
    public int windCounter { get; private set; }

    /// <summary>Wind that isn't renewed dies down.</summary>
    public void BlowOn()
    {
        if (!ContainStatus(ssImmunity)) windCD = TicksOfWind;
    }

    /// <summary>A statue holds to the ground by what it is made of.</summary>
    public void StartChangeFriction(float inputChangeFrictionValue)
    {
        if (_puppet.isFrozen) return;
        foreach (var collider in _puppet.muscles.Select(m => m.collider).Append(BallSkin))
            (collider.Friction, collider.Combine) = (inputChangeFrictionValue, FrictionCombine.Minimum);
    }

    internal void CancelChangeFriction()
    {
        if (!_puppet.isFrozen) _puppet.ResetSkin();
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
        (BallSkin.Friction, BallSkin.Combine) = HasFeetUp ? (0, FrictionCombine.Minimum) : (FullGrip,
            ContainStatus(bsRun) ? FrictionCombine.Maximum : ContainStatus(bsClimbing) ? FrictionCombine.Minimum : FrictionCombine.Average);
        BallSkin.rolls = _interactionSystem.allowRunPose && _isBallGrounded; // who climbs, or has stepped off an edge, needs the wall
    }

    void UpdateWind()
    {
        bool blows = windCD > 0;
        windCounter = blows ? windCounter + 1 : Math.Max(windCounter - 1, 0);
        if (blows) windCD--;
        float drag = blows && !ContainStatus(bsOffBalance) ? DragInWind : UsualDrag;
        foreach (var muscle in _puppet.muscles) muscle.body.Drag = muscle.body.AngularDrag = drag;
    }

    /// <summary>In the upper corner of a goal a ball that grips would hold the whole puppet.</summary>
    bool HasFeetUp => _interactionSystem.ball.Position.Y > Position.Y;

    Collider BallSkin => _interactionSystem.ball.Owner.Get<Collider>()!;
}
