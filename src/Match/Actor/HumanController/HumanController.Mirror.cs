using Knockabout.Data.Tables;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>A character that is simulated elsewhere shows what it does there. Nothing follows from it here.</summary>
    internal void Mirror(IEnumerable<BaseStatus> statuses, bool holdsLeft, bool holdsRight, bool isGrounded)
    {
        targetStatusCached.Clear();
        foreach (var status in statuses) targetStatusCached.Add(new AddStatusObject(GetActorUID(), status, AddStatusObject.NoLimit));
        (_isLeftHandGrabbing, _isRightHandGrabbing, _isBallGrounded) = (holdsLeft, holdsRight, isGrounded);
        if (ContainStatus(BaseStatus.bsDead)) ShowHUD(false);
    }

    /// <summary>Of the great skill, from 0 to 100.</summary>
    internal void ShowEnergy(float energy)
    {
        _humanActor._energy = energy / 100 * _humanActor._maxEnergy;
        UpdateEnergyValueToUI(energy);
    }

    /// <summary>What the pockets hold, for screens that open later.</summary>
    internal void FillPocket(int slot, int propID, string propUID)
    {
        var prop = propID > 0 ? PackagePropData.Heard(propID, propUID) : PackagePropData.Empty;
        if (slot == 2) packagePropSlot2 = prop;
        else packagePropSlot1 = prop;
    }
}
