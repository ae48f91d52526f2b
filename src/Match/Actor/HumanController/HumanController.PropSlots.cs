using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Props;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    const float getPropDistance = 0.8f;
    const int DefaultBomb = 210100;

    int defaultBombs;

    /// <summary>Seconds that a pocket waits for the next bomb. The first one is there when the fight begins, or a new life.</summary>
    float bombDelay;

    /// <summary>What the character carries. The second slot is there in bomb matches only.</summary>
    PackagePropData packagePropSlot1 = PackagePropData.Empty, packagePropSlot2 = PackagePropData.Empty;

    public PackagePropData PropSlot(int number) => number == 2 ? packagePropSlot2 : packagePropSlot1;

    /// <summary>The second pocket keeps its place for the bomb that it awaits.</summary>
    bool HasRoom => _humanActor.GetInLocalPractice() || packagePropSlot1.IsEmptyOrWaitingRefresh() || _humanActor.GetInBombMatch() && packagePropSlot2.IsEmpty();

    /// <summary>Walking over a prop picks it up. Whoever has no room for it doesn't ask: the box would go to nobody else who stands farther off.</summary>
    void TryToPickUpProp()
    {
        if (!HasRoom) return;
        foreach (var trigger in _interactionSystem.characterTriggers)
            if (trigger.Exists() && trigger.isProp && FlatDistance(trigger.Collider.ClosestPoint(Owner.Position)) <= getPropDistance)
                trigger.relatedInteractableProp?.TryToPickUp(this, PickUp);
    }

    /// <summary>Without room for it, or if its finder has just died, the box stays where it is.</summary>
    public void PickUp(InteractablePropController box) => Take(box);

    /// <summary>Whoever has just broken a power box waits for what was in it, so they hear why it doesn't come.</summary>
    public void PickUpGift(InteractablePropController box)
    {
        if (!_humanActor._isDead && !Take(box)) TellFullPocket();
    }

    bool Take(InteractablePropController box)
    {
        var prop = box.CreatePackagePropData();
        if (_humanActor._isDead || !AddToPackage(prop)) return false;
        ShowMeal(box.Position, box.IsAPowerProp ? "S" : "");
        ActorEvents.onActorPickProp?.Invoke(GetActorUID(), prop.propID);
        CreatePropPrefab(prop);
        GameEvents.onPlayerPickUpProp?.Invoke(GetActorGroupID(), GetActorUID());
        if (box.IsAPowerProp) GameEvents.onSpecialKillEvent?.Invoke(new(GetActorGroupID(), prop.propID, [new(GetActorUID(), prop.propID, "")], GetActorUID(), 0));
        box.Owner.Destroy();
        return true;
    }

    /// <summary>Without walking anywhere, for practice and the developer's tools.</summary>
    public bool PickUpTargetProp(int propID, string propUID, int uses = 1)
    {
        var prop = new PackagePropData(propID, propUID, uses);
        if (PropStaticData.GetProp(propID) is null || !AddToPackage(prop)) return false;
        CreatePropPrefab(prop);
        return true;
    }

    /// <summary>In bomb matches nobody stays without one, whatever else they carry, unless both pockets are full.</summary>
    void UpdateWaitingForRefreshProp(float deltaTime)
    {
        if (!_humanActor.GetInBombMatch()) return;
        if (!HasOrAwaitsBomb(packagePropSlot1) && !HasOrAwaitsBomb(packagePropSlot2)) AddAWaitingForRefreshProp();
        if (!IsFightOn) return;
        for (int slot = 1; slot <= 2; slot++)
            if (PropSlot(slot).IsWaitingForRefresh() && PropSlot(slot).UpdateWaitingForRefreshTime(deltaTime)) BringBomb(slot);
    }

    void AddAWaitingForRefreshProp()
    {
        if (packagePropSlot1.IsEmpty()) AwaitBomb(1, bombDelay);
        else if (packagePropSlot2.IsEmpty()) AwaitBomb(2, bombDelay);
    }

    void AwaitBomb(int slot, float seconds)
    {
        SetSlot(slot, PackagePropData.Waiting(seconds));
        ShowWaitForProp(slot, seconds);
    }

    void BringBomb(int slot)
    {
        var bomb = new PackagePropData(DefaultBomb, $"{GetActorUID()}default{defaultBombs++}_", 1);
        SetSlot(slot, bomb);
        CreatePropPrefab(bomb);
        bombDelay = GameSettings.DEFAULT_BOMB_REFRESH_TIME;
    }

    static bool HasOrAwaitsBomb(PackagePropData slot) => slot.IsWaitingForRefresh() || HasBomb(slot);

    static bool HasBomb(PackagePropData slot) => PropStaticData.GetProp(slot.propID) is { propPrefab: "Bomb" };

    /// <summary>In practice the new prop replaces the old one.</summary>
    bool AddToPackage(PackagePropData prop)
    {
        if (_humanActor.GetInLocalPractice()) DiscardPropPrefab(packagePropSlot1);
        if (_humanActor.GetInLocalPractice() || packagePropSlot1.IsEmpty()) SetSlot(1, prop);
        else if (packagePropSlot1.IsWaitingForRefresh()) TakeThePlaceOfTheWait(prop);
        else if (_humanActor.GetInBombMatch() && packagePropSlot2.IsEmpty()) SetSlot(2, prop);
        else return false;
        return true;
    }

    /// <summary>The bomb comes into the other pocket, if that is free.</summary>
    void TakeThePlaceOfTheWait(PackagePropData prop)
    {
        float seconds = packagePropSlot1.restWaitingForRefreshTime;
        ShowWaitForProp(1, 0); // or whoever comes back to the match would still see it there
        SetSlot(1, prop);
        if (packagePropSlot2.IsEmpty()) AwaitBomb(2, seconds);
    }

    void ConsumePackgeProp(int slot)
    {
        var prop = PropSlot(slot);
        SetSlot(slot, prop.ConsumeOnce() ? PackagePropData.Empty : prop);
    }

    public void EmptyPockets()
    {
        SetSlot(1, PackagePropData.Empty);
        SetSlot(2, PackagePropData.Empty);
        bombDelay = 0;
    }

    void SetSlot(int slot, PackagePropData prop)
    {
        if (slot == 2) packagePropSlot2 = prop;
        else packagePropSlot1 = prop;
        ShowPocket(slot, prop);
    }

    /// <summary>Bombs, mines and weapons need an object for each use; it is made ahead and waits.</summary>
    void CreatePropPrefab(PackagePropData prop)
    {
        if (PropStaticData.GetProp(prop.propID) is not { propType: Bomb or Mine or Weapon }) return;
        for (int use = 1; use <= prop.propTimes; use++)
            GameEvents.onCreatePropPrefab?.Invoke(GetActorGroupID(), GetActorUID(), prop.propID, prop.propUID + use);
    }

    void DiscardPropPrefab(PackagePropData prop)
    {
        for (int use = 1; use <= prop.restTimes; use++)
            GameEvents.onDiscardPropPrefab?.Invoke(GetActorGroupID(), GetActorUID(), prop.propID, prop.propUID + use);
    }

    void ShowMeal(Vector3 place, string size)
    {
        EffectEvents.onCreateSkillTaskEffect?.Invoke(GetActorGroupID(), GetActorUID(), new SkillTaskParticleInfo
        {
            prefabName = "Fx/ExplosionParticle/Fx_EatProp" + size, playerUID = GetActorUID(), bindMuscleName = "Spine", setParent = true,
            effectUID = HumanData.EffectUID,
        }, false);
        EffectEvents.onCreateEffectAtPopsition?.Invoke(GetActorGroupID(), GetActorUID(), new SkillParticleInfo
        {
            prefabName = "Fx/ExplosionParticle/PropEaten" + size, position = place, effectUID = HumanData.EffectUID,
        });
    }

    float FlatDistance(Vector3 point) => ((point - Owner.Position) with { Y = 0 }).Length();
}
