namespace Knockabout.Match.Actor;

/// <summary>Cold arms hang loosely.</summary>
sealed class ColdStatus : HeldStatus
{
    const float LooseElbow = 80, LooseShoulder = 90;

    public override void Begin() => Loosen(true);

    public override void End() => Loosen(false);

    void Loosen(bool isCold)
    {
        var driver = Human._interactionSystem;
        foreach (var arm in (ReadOnlySpan<Puppet.Muscle>)[driver.leftForeArm, driver.rightForeArm])
            arm.joint.AngularYLimit = isCold ? LooseElbow : arm.DefaultYLimit;
        foreach (var arm in (ReadOnlySpan<Puppet.Muscle>)[driver.leftUpperArm, driver.rightUpperArm])
            arm.joint.HighAngularXLimit = isCold ? LooseShoulder : arm.DefaultHighXLimit;
    }
}
