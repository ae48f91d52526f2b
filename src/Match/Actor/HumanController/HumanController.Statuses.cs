using Knockabout.Data.Tables;
using Knockabout.Match.Presentation;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>In the order in which they began; no status is there twice.</summary>
    readonly List<AddStatusObject> targetStatusCached = [];

    public IReadOnlyList<AddStatusObject> Statuses => targetStatusCached;

    public bool ContainStatus(BaseStatus status) => FindAddStatusObject(status) is not null;

    public AddStatusObject? FindAddStatusObject(BaseStatus status)
    {
        foreach (var held in targetStatusCached)
            if (held.targetStatus == status) return held;
        return null;
    }

    public bool ContainStatusWithCaster(string casterID, BaseStatus status) => FindAddStatusObject(status)?.casterID == casterID;

    /// <summary>Whether nothing that the character does or suffers speaks against a command or a new status.</summary>
    public bool AllowCastingCommand(BaseStatus cmdStatus)
    {
        foreach (var held in targetStatusCached)
            if (StatusManager.CheckStatus(cmdStatus, held.targetStatus) == StatusRelation.NewIsRefused) return false;
        return true;
    }

    /// <summary>Something that the character does by itself, until it ends it.</summary>
    public void AddStatus(BaseStatus status)
    {
        if (!ContainStatus(status) && AllowCastingCommand(status)) AddStatus(new AddStatusObject(GetActorUID(), status, AddStatusObject.NoLimit));
    }

    /// <summary>Refused where a held status speaks against it. One that is held already goes on as it was.</summary>
    public void AddStatus(AddStatusObject statusObject)
    {
        var status = statusObject.targetStatus;
        if (!UIFightData.IsServerOrLocalGame || status == BaseStatus.bsNone) return;
        if (ContainStatus(status) || !AllowCastingCommand(status)) return;

        foreach (var held in targetStatusCached.ToArray())
            if (StatusManager.CheckStatus(status, held.targetStatus) == StatusRelation.OldEnds) RemoveState(held);
        Begin(statusObject);
    }

    /// <summary>Whoever wakes up leaves everything behind.</summary>
    public void AddStatus_only(BaseStatus status)
    {
        if (!UIFightData.IsServerOrLocalGame) return;
        RemoveAllStatus();
        Begin(new AddStatusObject(GetActorUID(), status, AddStatusObject.NoLimit));
    }

    public void SetBaseStatus(BaseStatus status, bool isTrue)
    {
        if (isTrue) AddStatus(status);
        else RemoveStatus(status);
    }

    /// <summary>With a parameter only the status that began with the same one.</summary>
    public void RemoveStatus(BaseStatus targetStatus, string statusParam = "")
    {
        if (!UIFightData.IsServerOrLocalGame || FindAddStatusObject(targetStatus) is not { } held) return;
        if (statusParam is "" || held.statusParam == statusParam) RemoveState(held);
    }

    public void RemoveAllStatus()
    {
        if (!UIFightData.IsServerOrLocalGame) return;
        while (targetStatusCached is [.., var last]) RemoveState(last);
        Recover();
    }

    /// <summary>What a held status does, if it is one that does anything.</summary>
    internal T? Find<T>() where T : HeldStatus
    {
        foreach (var held in targetStatusCached)
            if (held.kind is T kind) return kind;
        return null;
    }

    public void ManuallyReduceStatusDuration(BaseStatus targetStatus, float duration)
    {
        if (FindAddStatusObject(targetStatus) is not { } held) return;
        held.Reduce(duration);
        if (held.IsOver) RemoveStatus(targetStatus);
    }

    /// <summary>First all get older, then those whose time is up go, since what follows from that may end others.</summary>
    void DoUpdate_State(float deltaTime)
    {
        foreach (var held in targetStatusCached) held.Reduce(deltaTime);
        while (targetStatusCached.Find(held => held.IsOver) is { } ended) RemoveState(ended);
        for (int i = targetStatusCached.Count - 1; i >= 0; i--)
            if (i < targetStatusCached.Count) targetStatusCached[i].kind?.Pass(deltaTime);
    }

    void Begin(AddStatusObject added)
    {
        if (!string.IsNullOrEmpty(added.fxPrefabName)) OnSkillFxAdded(added.fxPrefabName, added.bindTarget ?? "", added.duration);
        targetStatusCached.Add(added);
        added.kind = HeldStatus.Of(this, added);
        added.kind?.Begin();
        if (StatusSounds.Of(added.targetStatus) is { } sound) SoundEvents.onServerPostSoundEvent?.Invoke(GetActorGroupID(), sound, GetActorUID());
        _humanBlendshapeController?.OnExpressionStart(added.targetStatus);
    }

    void RemoveState(AddStatusObject held)
    {
        if (!targetStatusCached.Remove(held)) return;
        if (!string.IsNullOrEmpty(held.fxPrefabName)) OnSkillFxRemoved(held.fxPrefabName, held.bindTarget ?? "");
        _humanBlendshapeController?.OnExpressionEnd(held.targetStatus);
        held.kind?.End();
        OnActorRemoveSkill(held.targetStatus);
    }
}
