/*
 * Keeps account of the props in the hands and of the bombs and hats stuck to the body. Props come
 * in by PickUpAPropControllerBaseNew or PassOn, and ReleaseAllPropControllerBaseNew empties the
 * hands, also when a bomb is put away. Stuck things are kept with their joints, because taking a
 * bomb off means breaking the joint and letting it collide with the body again. Objects can be
 * destroyed while they are still listed, so the code asks Exists before it touches them.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Props;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Props in the hands, and those that others have stuck to the character.</summary>
public sealed partial class HumanController
{
    readonly List<PropControllerBaseNew> heldProps = [];
    readonly List<(Component Joint, SceneObject Bomb)> stickyBombs = [];
    readonly List<SceneObject> stickyHats = [];

    int holdingPropID;

    public IReadOnlyList<PropControllerBaseNew> GetPropControllerBaseNewList()
    {
        // Destroyed props are swept out at each reading. What comes back is the list itself, so a
        // caller that changes props while going through it needs a copy.
        heldProps.RemoveAll(prop => !prop.Exists());
        return heldProps;
    }

    /// <summary>The likeness of a prop doesn't know its row, but nobody holds two.</summary>
    public PropControllerBaseNew? GetPropControllerBaseNew(int inputPropID) =>
        GetPropControllerBaseNewList().FirstOrDefault(prop => prop.Identity is null || prop.PropID == inputPropID);

    public void PickUpAPropControllerBaseNew(PropControllerBaseNew prop, int inputPropID)
    {
        holdingPropID = inputPropID;
        // Picking up the same prop twice keeps one entry, or it would be released twice.
        if (!heldProps.Contains(prop)) heldProps.Add(prop);
    }

    /// <summary>What is simulated elsewhere has gone from hand to hand there.</summary>
    internal static void PassOn(PropControllerBaseNew likeness, HumanController? from, HumanController? to)
    {
        // Either side may be null: nobody had it before, or nobody takes it now.
        from?.heldProps.Remove(likeness);
        to?.heldProps.Add(likeness);
    }

    /// <summary>Lets go of a weapon, or throws a bomb: each prop knows how it leaves the hands.</summary>
    public void ReleaseAllPropControllerBaseNew()
    {
        holdingPropID = 0;
        // Copied and cleared first, so that a prop which asks for the held props while it leaves
        // finds the hands empty.
        var released = GetPropControllerBaseNewList().ToArray();
        heldProps.Clear();
        foreach (var prop in released)
        {
            prop.ReleaseProp();
            // ReleaseProp may have destroyed it; what is left stays where it is in the world
            // instead of following the hand.
            if (prop.Exists()) prop.Owner.SetParent(null, keepPlace: true);
        }
        // The weapon statuses go even if nothing was held, while the event below needs at least
        // one prop.
        foreach (var weapon in (ReadOnlySpan<BaseStatus>)[ssHoldHammer, ssHoldGun, ssHoldRocket]) RemoveStatus(weapon);
        if (released.Length > 0) GameEvents.onPlayerReleaseHammer?.Invoke(GetActorGroupID(), GetActorUID());
    }

    bool Action2_ReleasePropCondition() => IsGrounded() && ConditionStateCheck();

    /// <summary>
    /// The prop taken last has to be ready; with empty hands the pattern fails and nothing is
    /// thrown.
    /// </summary>
    bool ActionMain_ThrowPropCondition() => ContainStatus(bsPrepareThrowProp) && GetPropControllerBaseNewList() is [.., { IsReadyToUse: true }] && ConditionStateCheck(bsThrowProp);

    void ActionMain_ThrowPropExecute()
    {
        GameEvents.onPlayerThrowBomb?.Invoke(GetActorGroupID(), GetActorUID());
        // Without an aim of its own the throw follows the look.
        var way = _interactionSystem.propDirection == default ? _interactionSystem.lookDirection : _interactionSystem.propDirection;
        RemoveStatus(bsPrepareThrowProp);
        StartRoutine(_interactionSystem.DoRightHandThrow(way.Flat.Unit));
    }

    /// <summary>Thrown, or dropped by a sleeper: the hands are free, and the camera comes back.</summary>
    internal void PutBombAway()
    {
        ReleaseAllPropControllerBaseNew();
        RemoveStatus(ssCameraOffset);
        SetIsShowingItemAnalogStick(false);
        ShowMainButton();
    }

    public void StickBombAndSetIgnoreCollisions(Component joint, SceneObject bomb)
    {
        var skin = bomb.GetAllInChildren<Collider>(includeInactive: true);
        foreach (var collider in skin)
        {
            // The bomb sits against the body and perhaps against other bombs; collisions between
            // them would push the character about.
            _puppet.IgnoreCollisionsForAllRigidbody(collider, true);
            foreach (var other in stickyBombs.Where(b => b.Bomb.Exists()).SelectMany(b => b.Bomb.GetAllInChildren<Collider>(true)))
                collider.IgnoreCollision(other, true);
        }
        // Added after the loop, or the bomb would be paired with its own colliders.
        stickyBombs.Add((joint, bomb));
    }

    /// <summary>A blast near the character sets off all bombs that stick to it. Hats stay on.</summary>
    public void TriggerStickyBomb()
    {
        // Goes through a copy, since an explosion may change the list.
        foreach (var (_, bomb) in stickyBombs.ToArray())
            if (bomb.Exists()) bomb.GetInChildren<IStickyBomb>()?.TriggrExplode();
        DestroyAllStickedBombsJoints();
    }

    void DestroyAllStickedBombsJoints()
    {
        foreach (var (joint, bomb) in stickyBombs)
        {
            if (IsHat(bomb)) continue;
            if (joint.Exists()) joint.Destroy();
            if (!bomb.Exists()) continue;
            foreach (var collider in bomb.GetAllInChildren<Collider>(includeInactive: true)) _puppet.IgnoreCollisionsForAllRigidbody(collider, false);
        }
        stickyBombs.RemoveAll(stuck => !IsHat(stuck.Bomb));

        // A destroyed thing is no hat, so its entry is dropped along with the bombs.
        static bool IsHat(SceneObject thing) => thing.Exists() && thing.GetInChildren<IStickyBomb>() is null;
    }

    public int StickyHats => stickyHats.Count;

    public void StickHat(SceneObject hat) => stickyHats.Add(hat);

    internal void DestroyAllStickyHats()
    {
        foreach (var hat in stickyHats) hat.Destroy();
        stickyHats.Clear();
    }

    public interface IStickyBomb
    {
        void TriggrExplode();
    }
}
