using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

public sealed partial class HumanActor
{
    public readonly List<HitterInfo> hitterInfoList = [];

    /// <summary>Who holds this character now.</summary>
    public readonly List<string> grabberUIDList = [];

    /// <summary>How long ago a hit may lie to count for the kill.</summary>
    float KillTime => UIFightData.GetTimeThreshold(_groupID);

    /// <summary>Remembers who did it. Nobody gets credit for hurting themselves.</summary>
    public void SetHitter(string hitterUID, string continuousEffectName, int hitType, string hitTypeParam)
    {
        if (hitterUID is "" || hitterUID == _uniqueID) return;

        if (hitterInfoList.Find(h => h.hitterUID == hitterUID && h.continuousEffectName == continuousEffectName) is { } known)
            Refresh(known, hitType, hitTypeParam);
        else
            hitterInfoList.Add(new HitterInfo(hitterUID, continuousEffectName, hitType, hitTypeParam));
        hitterInfoList.RemoveAll(HitterOutDated);
    }

    public bool WasHit(float withinSeconds) => hitterInfoList.Exists(h => Now - h.hitTime < withinSeconds);

    public bool WasHitBy(string playerUID, float withinSeconds) => hitterInfoList.Exists(h => h.hitterUID == playerUID && Now - h.hitTime < withinSeconds);

    public void UpdateAllGrabberUIDList(List<string> list)
    {
        grabberUIDList.Clear();
        grabberUIDList.AddRange(list);
    }

    public void SetGrabberToHitter()
    {
        foreach (string uid in grabberUIDList) SetHitter(uid, "Grab", 1, "GRAB");
    }

    /// <summary>Begins a tick's round: what nobody confirms until <see cref="MarkAllMarkedContinuousInfoOutOfDate"/> has ended.</summary>
    public void MarkAllContinuousInfo()
    {
        foreach (var hitter in hitterInfoList) hitter.marked = hitter.IsAContinuousEffect;
    }

    public void MarkAllMarkedContinuousInfoOutOfDate()
    {
        foreach (var hitter in hitterInfoList) hitter.isAnOutOfDateContinuousEffect |= hitter.marked;
    }

    /// <summary>Who gets this death: the killer first, then who helped. Team mates never help.</summary>
    public List<ActorEvents.KillerInfo> GetMurderUIDList(List<string> myTeamMateUIDList)
    {
        bool wasStruck = hitterInfoList.Exists(h => !h.IsAContinuousEffect && Now - h.hitTime <= KillTime);
        var killer = hitterInfoList.Where(CanKill).MaxBy(EffectiveTime);
        if (killer is null) return [];

        if (killer.hitType == GameSettings.KILL_TYPE_HEAD) ActorEvents.OnHeadKill?.Invoke(killer.hitterUID, (int)_groupID);
        List<HitterInfo> credited = [killer];
        if (!myTeamMateUIDList.Contains(killer.hitterUID)) credited.AddRange(hitterInfoList.Where(Helped).DistinctBy(h => h.hitterUID));
        return [.. credited.Select(h => h.GetKillerInfo())];

        // Whoever strikes a captive gets the kill, not who has been holding it for long.
        float EffectiveTime(HitterInfo hitter) => wasStruck && hitter.IsAContinuousEffect ? hitter.firstHitTime : hitter.hitTime;

        bool CanKill(HitterInfo hitter) => hitter.hitType is GameSettings.KILL_TYPE_CHARACTER or GameSettings.KILL_TYPE_SKILL or GameSettings.KILL_TYPE_PROP or GameSettings.KILL_TYPE_HEAD
            && Now - EffectiveTime(hitter) <= KillTime;

        bool Helped(HitterInfo hitter) =>
            hitter.hitterUID != killer.hitterUID && !myTeamMateUIDList.Contains(hitter.hitterUID) &&
            EffectiveTime(killer) - EffectiveTime(hitter) <= GameSettings.EFFECTIVE_ASSISTKILL_TIME_RANGE;
    }

    static void Refresh(HitterInfo hitter, int hitType, string hitTypeParam)
    {
        hitter.hitTime = Now;
        hitter.marked = false;
        (hitter.hitType, hitter.hitTypeParam) = (hitType, hitTypeParam);
        if (!hitter.isAnOutOfDateContinuousEffect) return;
        hitter.firstHitTime = Now;
        hitter.isAnOutOfDateContinuousEffect = false;
    }

    bool HitterOutDated(HitterInfo info) => Now - info.hitTime > GameSettings.EFFECTIVE_ASSISTKILL_TIME_RANGE + KillTime;
}
