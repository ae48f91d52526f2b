using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Rules;

/// <summary>Remembers who killed whom in a row, and announces what is worth it.</summary>
public sealed partial class GameManagerDemo
{
    const int NormalKillEvent = -1, GoalEvent = 8, OwnGoalEvent = 9;
    const int LongStreak = 4, LongestStreak = 7;

    /// <summary>When each player made the kills since a rival last killed them. Team mates neither count nor end a streak.</summary>
    readonly Dictionary<string, List<double>> streaks = [];
    bool hasBloodFlowed;

    void ClearScoreRecord()
    {
        streaks.Clear();
        hasBloodFlowed = false;
    }

    void AddAScoreRecord(HumanActor dead, List<ActorEvents.KillerInfo> killers)
    {
        Announce(NormalKillEvent, killers, dead.GetUID(), BountyOf(dead, killers));
        RecordANormalKillEvent(dead, killers);
        if (killers.Count == 0) return;
        if (HumanData.GetPlayerData(killers[0].killerUID, GroupID) is not { } killer || killer.GetTeamID() == dead.GetTeamID()) return;

        EndStreak(dead, killers);
        if (!hasBloodFlowed) AnnounceSpecial(SpecialKillEvent.FirstBlood, killers, dead.GetUID());
        hasBloodFlowed = true;
        ProlongStreak(killers[0], dead);
    }

    void EndStreak(HumanActor dead, List<ActorEvents.KillerInfo> killers)
    {
        if (!streaks.Remove(dead.GetUID(), out var streak) || streak.Count < LongStreak) return;
        AnnounceSpecial(SpecialKillEvent.StopContinousKill, killers, dead.GetUID());
    }

    void ProlongStreak(ActorEvents.KillerInfo killer, HumanActor dead)
    {
        if (!streaks.TryGetValue(killer.killerUID, out var streak)) streaks[killer.killerUID] = streak = [];
        streak.Add(Clock.Time); // who looks into the settings in between was as quick
        if (streak.Count >= LongStreak)
            AnnounceSpecial((SpecialKillEvent)(Math.Min(streak.Count, LongestStreak) - LongStreak), [killer], dead.GetUID());
        int quick = QuickOnes(streak);
        GetCombatStatistics(killer.killerUID)?.RecordQuickKill(quick);
        if (quick >= 3) AnnounceSpecial(SpecialKillEvent.FastContinousKill3, [killer], dead.GetUID());
        else if (quick == 2 && streak.Count == 2) AnnounceSpecial(SpecialKillEvent.FastContinousKill2, [killer], dead.GetUID());
    }

    /// <summary>How many of the last kills were at one go: each followed closely upon the one before.</summary>
    static int QuickOnes(List<double> streak)
    {
        int first = streak.Count - 1;
        while (first > 0 && streak[first] - streak[first - 1] <= GameSettings.FASTCONTINOUSKILL_DELTATIME_THRESHOLD) first--;
        return streak.Count - first;
    }

    void AnnounceSpecial(SpecialKillEvent what, List<ActorEvents.KillerInfo> killers, string deadUID)
    {
        Announce((int)what, killers, deadUID);
        GetCombatStatistics(killers[0].killerUID)?.RecordAnnouncement(what);
    }

    void Announce(int eventID, List<ActorEvents.KillerInfo> killers, string deadUID, int bounty = 0) =>
        GameEvents.onSpecialKillEvent.RaiseAll(new GameEvents.SpecialKillEventInfo(GroupID, eventID, killers, deadUID, bounty));
}
