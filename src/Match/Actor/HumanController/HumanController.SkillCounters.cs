using Knockabout.Data.Tables;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    readonly List<SkillCounter> skillCounters = [];

    /// <summary>In the midst of a great skill that lasts: it shows what is left of it on its own button, or the character is big.</summary>
    public bool IsUsingSkill => ContainStatus(BaseStatus.ssEnlarge) || skillCounters.Exists(c => c.showBtnID == SkillCounter.SkillRing);

    /// <summary>Starts afresh if there is one of that task already.</summary>
    public void CreateSkillCounter(uint inputSkillTaskID, int inputCounterTimes, uint inputTriggerSkillID, float inputDuration, int inputShowBtnID)
    {
        if (!UIFightData.IsServerOrLocalGame) return;
        skillCounters.RemoveAll(c => c.skillTaskID == inputSkillTaskID);
        var counter = new SkillCounter(inputSkillTaskID, inputCounterTimes, inputTriggerSkillID, inputDuration, inputShowBtnID);
        skillCounters.Add(counter);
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
        if (counter.TriggerSkillID is { } skill) CastOwnSkill((int)skill, _interactionSystem.direction);
    }

    public void CancelSkillCounter(uint skillTaskID)
    {
        if (Find(skillTaskID) is { } counter) Remove(counter);
    }

    /// <summary>Ends the counters shown on a button, or with -1 all of them: at once, since the dead and those who leave have no next tick.</summary>
    public void ForceOutOfDateForAllShowBtnID(int targetShowBtnID)
    {
        foreach (var counter in skillCounters.ToArray())
            if (targetShowBtnID == -1 || counter.showBtnID == targetShowBtnID) Remove(counter);
    }

    void UpdateSkillCounter()
    {
        while (skillCounters.Find(c => c.IsOver) is { } counter) Remove(counter);
    }

    void Remove(SkillCounter counter)
    {
        skillCounters.Remove(counter);
        if (counter.IsRing) ShowProgressBar(counter.showBtnID, false);
        if (counter.showBtnID == SkillCounter.Ammunition) TellAmmunition(0, 0);
    }

    SkillCounter? Find(uint skillTaskID) => skillCounters.Find(c => c.skillTaskID == skillTaskID);

    void ShowAmmunition(SkillCounter counter)
    {
        if (counter.showBtnID == SkillCounter.Ammunition) TellAmmunition((int)counter.recentCounterTimes, (int)counter.totalCounterTimes);
    }

    void TellAmmunition(int left, int most) => TellPlayer(
        () => FightEvents.OnAmmunitionChanged?.Invoke(left, most),
        (group, player) => EffectEvents.onSetPlayerAmmuNum?.Invoke(group, player, left, most));
}
