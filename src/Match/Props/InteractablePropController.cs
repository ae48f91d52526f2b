using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Props;

/// <summary>A box with a prop in it. Of those who reach for it in one tick the nearest gets it.</summary>
public sealed class InteractablePropController : Component
{
    float closestDistance = float.MaxValue;
    Action<InteractablePropController>? pickUp;

    /// <summary>Below 0 the box decides when it is opened.</summary>
    int propID = -1;

    public uint GroupID { get; private set; }

    public string PropUID { get; private set; } = "";

    public bool IsAPowerProp { get; private set; }

    protected override void OnCreate()
    {
        if (Get<CharacterInteractionTrigger>() is { } reach) reach.relatedInteractableProp = this;
    }

    public void Init(uint groupID, string propUID, int propID, bool isAPowerProp) =>
        (GroupID, PropUID, this.propID, IsAPowerProp) = (groupID, propUID, propID, isAPowerProp);

    /// <param name="pickUp">Takes the prop; called for the winner only.</param>
    public void TryToPickUp(HumanController player, Action<InteractablePropController> pickUp)
    {
        if (!IsAwake(player)) return;
        float distance = Vector3.Distance(player._interactionSystem.ball.Position, Position);
        if (distance < closestDistance) (closestDistance, this.pickUp) = (distance, pickUp);
    }

    /// <summary>For whoever broke the power box, wherever they stand.</summary>
    public void TryToPickUpPower(HumanController player, Action<InteractablePropController> pickUp)
    {
        if (IsAwake(player) && closestDistance > 0) (closestDistance, this.pickUp) = (0, pickUp);
    }

    /// <summary>What comes out. An id that no table knows becomes any prop.</summary>
    public PackagePropData CreatePackagePropData()
    {
        int id = propID < 0 ? GameEvents.GetNextPropID?.Invoke(GroupID) ?? propID : propID;
        var prop = PropStaticData.GetProp(id) ?? Chance.Pick(PropStaticData.Instance.Data);
        return new PackagePropData(prop.ID, PropUID, prop.propTimes);
    }

    protected override void OnUpdate()
    {
        var winner = pickUp;
        (closestDistance, pickUp) = (float.MaxValue, null);
        winner?.Invoke(this);
    }

    /// <summary>In lessons boxes are for the player, once he can see them.</summary>
    static bool IsAwake(HumanController player) => UIFightData.Kind != MatchKind.Lesson
        || player.IsLocalPlayer && !player.ContainStatus(BaseStatus.bsOffBalance) && !player.ContainStatus(BaseStatus.bsUnconcious);
}
