/*
 * Passes the cast's extraParam on as the one target, as it stands.
 */
namespace Knockabout.Match.Skills;

/// <summary>Whom the cast is about.</summary>
public sealed class DetectTypeTargetPlayerUID : ICondition
{
    protected override bool EvaluateImpl(out Found found)
    {
        found = new Found([extraParam], []);
        return true;
    }
}
