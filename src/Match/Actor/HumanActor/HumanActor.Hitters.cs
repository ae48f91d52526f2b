using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

public sealed partial class HumanActor
{
    /// <summary>Whom a rival has just thrown or struck is on the way down; a friend's touch meanwhile changes nothing.</summary>
    const float AccidentTime = 1.2f;

    public readonly List<HitterInfo> hitterInfoList = [];

    /// <summary>Who holds this character now.</summary>
    public readonly List<string> grabberUIDList = [];

    /// <summary>Who did something to the character last. Holding it, or what else goes on, counts from its beginning.</summary>
    public HitterInfo? LastHitter => hitterInfoList.MaxBy(h => h.BeginTime);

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

    public bool WasHit(float withinSeconds) => WasHitBy(null, withinSeconds);

    /// <summary>By anybody, if nobody is named. Robots ask in each step, so nothing is made for it.</summary>
    public bool WasHitBy(string? playerUID, float withinSeconds)
    {
        foreach (var hit in hitterInfoList)
            if (Now - hit.hitTime < withinSeconds && (playerUID is null || hit.hitterUID == playerUID)) return true;
        return false;
    }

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

    /// <summary>Who gets this death: the killer first, then who helped. Team mates never help, and kill only by a deed of their own.</summary>
    public List<ActorEvents.KillerInfo> GetMurderUIDList(List<string> myTeamMateUIDList)
    {
        var hitters = hitterInfoList.ToLookup(h => myTeamMateUIDList.Contains(h.hitterUID));
        var (friends, rivals) = (GetCulprits(hitters[true]), GetCulprits(hitters[false]));
        var credited = friends is [var friend, ..] && (rivals is [] || !IsAccident(friend)) ? [friend] : rivals;
        if (credited == rivals && rivals is [{ hitType: GameSettings.KILL_TYPE_HEAD } killer, ..]) ActorEvents.OnHeadKill?.Invoke(killer.hitterUID, (int)_groupID);
        return [.. credited.Select(h => h.GetKillerInfo())];

        bool IsAccident(HitterInfo friend) => hitters[false].Any(rival => friend.BeginTime - rival.hitTime <= AccidentTime);
    }

    /// <summary>Whoever did it last, then the others who had a hand in it.</summary>
    List<HitterInfo> GetCulprits(IEnumerable<HitterInfo> hitters)
    {
        bool wasStruck = hitters.Any(h => !h.IsAContinuousEffect && Now - h.hitTime <= KillTime);
        var killer = hitters.Where(CanKill).MaxBy(EffectiveTime);
        return killer is null ? [] : [killer, .. hitters.Where(Helped).DistinctBy(h => h.hitterUID)];

        // Whoever strikes a captive gets the kill, not who has been holding it for long.
        float EffectiveTime(HitterInfo hitter) => wasStruck ? hitter.BeginTime : hitter.hitTime;

        bool CanKill(HitterInfo hitter) => hitter.hitType is GameSettings.KILL_TYPE_CHARACTER or GameSettings.KILL_TYPE_SKILL or GameSettings.KILL_TYPE_PROP or GameSettings.KILL_TYPE_HEAD
            && Now - EffectiveTime(hitter) <= KillTime;

        bool Helped(HitterInfo hitter) =>
            hitter.hitterUID != killer.hitterUID && EffectiveTime(killer) - EffectiveTime(hitter) <= GameSettings.EFFECTIVE_ASSISTKILL_TIME_RANGE;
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
