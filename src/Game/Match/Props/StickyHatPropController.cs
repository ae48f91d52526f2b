/*
 * Can stick from 0.1 seconds after the release until OnSticked stores a wearer, which closes
 * CanStick to others. OnSticked also sets IsActivated, and Explosion hands the wearer's UID to the
 * prop's own skill.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Game.Actor;

namespace Knockabout.Game.Match;

/// <summary>Sticks to the first puppet that it touches, and works on that one.</summary>
public sealed class StickyHatPropController : BombPropController, IStickyProp
{
    const float TimeToStick = 0.1f;

    /// <summary>
    /// Infinity keeps the hat from sticking before it is released.
    /// </summary>
    double thrownAt = double.PositiveInfinity;
    HumanController? wearer;

    public bool CanStick => wearer is null && Clock.Time > thrownAt + TimeToStick;

    public override void Init(HumanController? holder)
    {
        base.Init(holder);
        IsActivated = false;
    }

    public override void ReleaseProp()
    {
        base.ReleaseProp();
        thrownAt = Clock.Time;
    }

    public bool OnSticked(HumanController puppet, Component joint)
    {
        wearer = puppet;
        IsActivated = true;
        return true;
    }

    protected override void Explosion() => GoOff(OwnSkill, extraParam: wearer?.GetActorUID() ?? "");
}
