using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

/// <summary>The uses that skills have given a character for a while, and what its buttons show of them.</summary>
public sealed class SkillCounters(HumanController owner)
{
    readonly List<SkillCounter> counters = [];

    /// <summary>A great skill that lasts shows what is left of it on its own button.</summary>
    public bool HasGreatSkill => counters.Exists(c => c.showBtnID == SkillCounter.SkillRing);

    /// <summary>Starts afresh if there is one of that task already.</summary>
    public void CreateSkillCounter(uint inputSkillTaskID, int inputCounterTimes, uint inputTriggerSkillID, float inputDuration, int inputShowBtnID)
    {
        if (!UIFightData.IsServerOrLocalGame) return;
        counters.RemoveAll(c => c.skillTaskID == inputSkillTaskID);
        var counter = new SkillCounter(inputSkillTaskID, inputCounterTimes, inputTriggerSkillID, inputDuration, inputShowBtnID);
        counters.Add(counter);
        if (counter.IsRing) ShowProgressBar(counter.showBtnID, true);
        ShowAmmunition(counter);
    }

    public bool CheckSkillCounter(uint skillTaskID) => Find(skillTaskID) is { IsUsable: true };

    public float GetTargetSkillCounterRecentCounterTimes(uint skillTaskID) => Find(skillTaskID)?.recentCounterTimes ?? 0;

    /// <summary>The last use casts what the counter was made for, once.</summary>
    public void ConsumeSkillCounter(uint skillTaskID, float number)
    {
        if (Find(skillTaskID) is not { forceOutOfDate: false } counter) return;
        counter.recentCounterTimes -= number;
        ShowAmmunition(counter);
        if (counter.IsRing && !counter.IsOver) UpdateProgressBar(counter.showBtnID, counter.recentCounterTimes / counter.totalCounterTimes);
        if (counter.recentCounterTimes > 0) return;
        counter.forceOutOfDate = true;
        if (counter.TriggerSkillID is { } skill) owner.CastOwnSkill((int)skill, owner._interactionSystem.direction);
    }

    public void CancelSkillCounter(uint skillTaskID)
    {
        if (Find(skillTaskID) is { } counter) Remove(counter);
    }

    /// <summary>Ends the counters shown on a button, or all of them: at once, since the dead and those who leave have no next tick.</summary>
    public void ForceOutOfDateForAllShowBtnID(int? button = null)
    {
        foreach (var counter in counters.ToArray())
            if (button is null || counter.showBtnID == button) Remove(counter);
    }

    internal void Update()
    {
        while (counters.Find(c => c.IsOver) is { } counter) Remove(counter);
    }

    void Remove(SkillCounter counter)
    {
        counters.Remove(counter);
        if (counter.IsRing) ShowProgressBar(counter.showBtnID, false);
        if (counter.showBtnID == SkillCounter.Ammunition) TellAmmunition(0, 0);
    }

    SkillCounter? Find(uint skillTaskID) => counters.Find(c => c.skillTaskID == skillTaskID);

    void ShowAmmunition(SkillCounter counter)
    {
        if (counter.showBtnID == SkillCounter.Ammunition) TellAmmunition((int)counter.recentCounterTimes, (int)counter.totalCounterTimes);
    }

    void TellAmmunition(int left, int most) => owner.TellPlayer(
        () => FightEvents.OnAmmunitionChanged?.Invoke(left, most),
        (group, player) => EffectEvents.onSetPlayerAmmuNum?.Invoke(group, player, left, most));

    void ShowProgressBar(int button, bool show) => owner.TellPlayer(
        () => FightEvents.OnShowProgressBarOnJumpBtn?.Invoke(button, show),
        (group, player) => GameEvents.onShowProgressBarOnJumpBtn?.Invoke(group, player, button, show));

    void UpdateProgressBar(int button, float progress) => owner.TellPlayer(
        () => FightEvents.OnUpdateProgressBarOnJumpBtn?.Invoke(button, progress),
        (group, player) => GameEvents.onUpdateProgressBarOnJumpBtn?.Invoke(group, player, button, progress));
}
