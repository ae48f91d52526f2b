using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;

namespace Knockabout.Match.Actor;

/// <summary>
/// A ring on the ground below each friend of whoever sits in front of this machine, and below whom their puppet strikes at or
/// takes hold of. Other rivals have none, or there would be too many.
/// </summary>
public sealed class SideMark : Visual
{
    const float Radius = 0.45f;
    const uint Blue = 0x27C4FF, White = 0xFFFFFF;

    HumanController human = null!;

    protected override void OnCreate() => human = Get<HumanController>()!;

    protected override void AddTo(DrawList list, float blend)
    {
        if (!human.initialized || human.IsLocalPlayer || !human.IsTargeted && !human._humanActor.IsOnPlayersSide || human.ContainStatus(BaseStatus.bsDead)) return;
        var hips = human._interactionSystem.hips.Owner.DrawnMatrix(blend).Translation;
        if (GroundShape.GroundBelow(hips) is { } feet) GroundShape.Circle(Radius).Lay(list, human.IsTargeted ? White : Blue, feet, System.Numerics.Vector3.UnitZ);
    }
}
