using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Actor;

/// <summary>Nobody sees the character until an attack or a grip gives it away for a moment.</summary>
sealed class InvisibleStatus : HeldStatus
{
    const float SecondsOfBetrayal = 1;

    double betrayedAt = double.NegativeInfinity;
    bool isInHalfInvisible;

    public void Betray() => betrayedAt = Clock.RealTime;

    public override void End() => Human.ChangeFx(FxState.Invis, false);

    public override void Pass(float seconds)
    {
        if (Human.IsGrabbing()) Betray();
        bool isBetrayed = Clock.RealTime - betrayedAt <= SecondsOfBetrayal;
        if (isBetrayed == isInHalfInvisible) return;
        isInHalfInvisible = isBetrayed;
        if (isBetrayed) Human.ChangeFx(FxState.HalfInvis, true);
        else Human.SetPlayerToInvisible();
    }
}
