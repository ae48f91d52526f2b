/*
 * Counts ssFrozen and ssSlowAction alike as stiffness, and petrifies through AddStatus, which
 * changes nothing if ssSlowAction is held already.
 */
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    public bool IsStiff => ContainStatus(ssFrozen) || ContainStatus(ssSlowAction);

    public void DoPetrified(string casterUID, float duration, int hitType, string hitTypeParam) =>
        AddStatus(new AddStatusObject(casterUID, ssSlowAction, duration, false, hitType, hitTypeParam, "", "", ""));
}
