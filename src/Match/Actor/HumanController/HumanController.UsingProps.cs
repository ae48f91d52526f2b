/*
 * Decides whether the prop in a slot can be used now, and uses it. ActionItemSlotCondition joins
 * MayUse, which judges the prop and the character, with the question of free hands.
 * ActionItemSlotExecute relies on that answer: it looks the prop up without a null check, acts by
 * kind, then consumes the slot and tells the match.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>Kinds of prop: into the hands and thrown, laid down behind, used at once, swung or fired.</summary>
    const int Bomb = 1, Mine = 2, Instant = 3, Weapon = 4;

    const string CameraOffsetWithBomb = "5";

    /// <summary>
    /// An instant prop passes with full hands, since only bombs, mines and weapons ask for free
    /// ones.
    /// </summary>
    bool ActionItemSlotCondition(PackagePropData slot) => MayUse(slot) && (!NeedsHands(slot) || AreHandsFree);

    bool AreHandsFree => AllowCastingCommand(bsPrepareThrowProp) && !IsLeftArmOverride() && !isRightArmOverride()
        && (ContainStatus(bsNormal) || ContainStatus(bsRun) || ContainStatus(bsDancing)) && !ContainStatus(bsDuck);

    static bool NeedsHands(PackagePropData slot) => PropStaticData.GetProp(slot.propID) is { propType: Bomb or Mine or Weapon };

    /// <summary>As soon as the hands are free, for those that need them.</summary>
    bool MayUse(PackagePropData slot)
    {
        if (slot.IsEmptyOrWaitingRefresh() || PropStaticData.GetProp(slot.propID) is not { } prop) return false;
        if (!ConditionStateCheck() || ContainStatus(ssEnlarge)) return false;
        // CheckStatus lists status names with commas between them, and one refusal is enough: of
        // two names, both must be allowed. An empty list asks nothing.
        if (prop.CheckStatus is not "" && !prop.CheckStatus.Split(',').All(name => AllowCastingCommand(BaseStatusHelper.Parse(name)))) return false;
        // Bikes are the only instant props that need ground under the character; an unknown kind
        // is logged and refused, so it never gets as far as being consumed.
        return prop.propType switch
        {
            Instant => AllowCastingCommand(bsInstantProp) && (IsGrounded() || !IsBike(prop)),
            Bomb or Mine or Weapon => true,
            _ => Unexpected(prop),
        };

        static bool IsBike(Prop prop) => prop.ID is 11000 or 11100 or 111100;

        static bool Unexpected(Prop prop)
        {
            Log.ErrorOnce("Unexpected ItemType " + prop.propType);
            return false;
        }
    }

    void ActionItemSlotExecute(PackagePropData slot, int slotID)
    {
        var prop = PropStaticData.GetProp(slot.propID)!;
        // Taken while the slot is still full, as it is consumed further down.
        string uid = slot.GetPrefabPropUID();
        RemoveStatus(bsDancing); // as for a blow
        switch (prop.propType)
        {
            case Bomb: TakeBomb(prop, uid); break;
            case Mine: PlantMine(uid); break;
            case Instant: CastPropSkill(prop.skillID, _interactionSystem.direction, prop.ID); break;
            case Weapon: TakeIntoHands(uid); CastPropSkill(prop.skillID, _interactionSystem.direction, prop.ID); break;
        }
        ConsumePackgeProp(slotID);
        GameEvents.onPlayerUseProp?.Invoke(GetActorGroupID(), GetActorUID(), prop.ID);
        if (prop.SoundEventName is not "") PostSound(prop.SoundEventName);
    }

    void TakeBomb(Prop prop, string uid)
    {
        // If nothing was created, there is no throw to prepare, so status, button and camera stay
        // as they are.
        if (!TakeIntoHands(uid)) return;
        AddStatus(bsPrepareThrowProp);
        ChangeBtnImage(ssChangeKeyMapButtonMain, ButtonFor(prop));
        if (!_humanActor.GetInBombMatch())
            AddStatus(new AddStatusObject(GetActorUID(), ssCameraOffset, AddStatusObject.NoLimit, false, 0, "", CameraOffsetWithBomb, "", ""));
    }

    static string ButtonFor(Prop prop) => $"1,{prop.propIcon},-1,-1";

    /// <summary>Behind the character, and farther when it stands.</summary>
    void PlantMine(string uid)
    {
        float distance = ContainStatus(bsRun) ? 0.2f : 1.5f;
        // Height is dropped from the front without making it unit length again, so a leaning body
        // plants nearer. Standing at the origin and facing (0, 0, 1), the mine appears at (0, 2,
        // -1.5); running, at (0, 2, -0.2).
        var place = Owner.Position - (_interactionSystem.GetBodyFront() with { Y = 0 }) * distance + Vector3.UnitY * 2;
        FrameScheduler.Run(_interactionSystem.DoCastAction(0.4f));
        GameEvents.onUsePropAndCreatePrefabAtPosition?.Invoke(GetActorGroupID(), GetActorUID(), uid, place);
    }

    /// <summary>
    /// False if nobody listens or the listener creates nothing. Otherwise the puppet stops
    /// colliding with the thing, inactive children included, so that they don't push each other
    /// apart.
    /// </summary>
    bool TakeIntoHands(string uid)
    {
        if (GameEvents.onUsePropAndCreatePrefabNew?.Invoke(GetActorGroupID(), GetActorUID(), uid, this) is not { } thing) return false;
        foreach (var collider in thing.GetAllInChildren<Engine.Physics.Collider>(includeInactive: true)) _puppet.IgnoreCollisionsForAllRigidbody(collider, true);
        return true;
    }
}
