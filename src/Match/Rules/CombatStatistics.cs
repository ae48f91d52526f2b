using Knockabout.Match.Actor;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Rules;

/// <summary>What one player did in a match. Most of it is counted right in the record that the lobby gets.</summary>
public sealed class CombatStatistics(HumanActor player)
{
    const int UsualBounty = 4;

    int assistTimes, killTeamMateTimes, bountyExtraPoints, ownGoals;
    readonly int[] announcements = new int[Enum.GetValues<GameManager.SpecialKillEvent>().Length];

    /// <summary>Who was hit by one prop or skill so far; a new one starts afresh.</summary>
    readonly Dictionary<string, HashSet<string>> hits = [];

    /// <summary>Which of those start afresh when something is over.</summary>
    readonly Dictionary<string, List<string>> hitsToClear = [];

    public RoleBattleRecord Record { get; } = new() { Account = player.GetUID(), PupetId = player.GetCharacterID(), Camp = (Camp)player.GetTeamID() };

    public uint TeamID { get; } = player.GetTeamID();
    public int Kills { get; private set; }
    public int Deaths { get; private set; }
    public float DamageDealt { get; set; }
    public float FinalScore { get; private set; }

    public void RecordAKill(HumanActor dead, int bounty)
    {
        Kills++;
        Record.KilledPuppetIdList.Add(dead.GetCharacterID());
        Record.BountyScore += bounty;
        bountyExtraPoints += Math.Max(bounty - UsualBounty, 0);
    }

    /// <summary>It stands among the K.O.s of the result, so the score next to them counts it, too.</summary>
    public void RecordATreasure(int worth) => Kills += worth;

    public void RecordAnAssist() => assistTimes++;

    public void RecordATeamMateKill() => killTeamMateTimes++;

    public void RecordADeath()
    {
        Deaths++;
        Record.Falls++;
    }

    public void RecordAnnouncement(GameManager.SpecialKillEvent what) => announcements[(int)what]++;

    /// <summary>Every pair and every three count, also those that nobody announces as the player had sent somebody off before.</summary>
    /// <param name="atOneGo">How many, with this one.</param>
    public void RecordQuickKill(int atOneGo)
    {
        if (atOneGo % 2 == 0) Record.DoubleKillNum++;
        if (atOneGo % 3 == 0) Record.TripleKillNum++;
    }

    public void RecordAGoal(bool isOwnGoal)
    {
        if (isOwnGoal) ownGoals++;
        else Record.FootballScore++;
    }

    /// <summary>Three frozen by one gun are a feat.</summary>
    public void RecordAFrozenPlayer()
    {
        if (++Record.FrozenGunFrozenPlayerTimes == 3) Record.FrozenGun3Times++;
    }

    public void ClearFrozenPlayers() => Record.FrozenGunFrozenPlayerTimes = 0;

    /// <param name="parameter">"kind,first id,second id;keys that end it", as the skill's step says.</param>
    public void RecordHits(string parameter, IEnumerable<string> targets, bool isProp)
    {
        var parts = parameter.Split(';');
        var ids = parts[0].Split(',');
        var key = ids.ElementAtOrDefault(isProp ? 1 : 2);
        if (key is null || !int.TryParse(key, out int id)) return;
        if (!hits.TryGetValue(key, out var reached)) hits[key] = reached = [];
        foreach (var end in (parts.ElementAtOrDefault(1) ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            if (!hitsToClear.TryGetValue(end, out var cleared)) hitsToClear[end] = cleared = [];
            cleared.Add(key);
        }
        var times = isProp ? Record.PropHitTimesMap : Record.SkillHitTimesMap;
        var atOnce = isProp ? Record.PropHitOnceMap : Record.SkillHitOnceMap;
        foreach (var target in targets)
            if (IsRival(target) && reached.Add(target)) Count(times, id);
        atOnce[id] = Math.Max(atOnce.TryGetValue(id, out int most) ? most : 0, reached.Count);
    }

    /// <summary>Skills that do something to friends, too, report everybody.</summary>
    bool IsRival(string uid) => uid != Record.Account
        && (TeamID == 0 || HumanData.GetPlayerData(uid, player.GetGroupID())?.GetTeamID() != TeamID);

    public void EndHits(string key)
    {
        if (!hitsToClear.Remove(key, out var ended)) return;
        foreach (var hit in ended) hits.Remove(hit);
    }

    public float CalculateFinalScore(int teamKills, float teamDamage, bool isFootball)
    {
        if (isFootball) return FinalScore = Math.Max(Record.FootballScore - ownGoals, 0);
        float score = 0;
        if (teamKills > 0)
            score += (GameSettings.ASSISTKILL_RATE_SCORE * assistTimes + GameSettings.KILL_RATE_K * Kills) / teamKills;
        if (teamDamage > 0) score += GameSettings.DAMAGEDEALT_RATE_K * DamageDealt / teamDamage;
        score += GameSettings.KDA_K * (Kills + 0.5f * assistTimes) / Math.Max(Deaths, 1);
        score += GameSettings.KILLTEAMMATE_K * killTeamMateTimes + GameSettings.BOUNTYSTARS_K * bountyExtraPoints;
        for (int i = 0; i < announcements.Length; i++) score += announcements[i] * WeightOf((GameManager.SpecialKillEvent)i);
        return FinalScore = Math.Max(score, 0);
    }

    public bool HadFirstBlood => announcements[(int)GameManager.SpecialKillEvent.FirstBlood] > 0;

    public static void Count(IDictionary<int, int> counts, int id) => counts[id] = (counts.TryGetValue(id, out int count) ? count : 0) + 1;

    static float WeightOf(GameManager.SpecialKillEvent what) => what switch
    {
        GameManager.SpecialKillEvent.ContinuousKill4 => GameSettings.CONTINUOUSKILL4_K,
        GameManager.SpecialKillEvent.ContinuousKill5 => GameSettings.CONTINUOUSKILL5_K,
        GameManager.SpecialKillEvent.ContinuousKill6 => GameSettings.CONTINUOUSKILL6_K,
        GameManager.SpecialKillEvent.ContinuousKill7 => GameSettings.CONTINUOUSKILL7_K,
        GameManager.SpecialKillEvent.FastContinousKill2 => GameSettings.FASTCONTINUOUSKILL2_K,
        GameManager.SpecialKillEvent.FastContinousKill3 => GameSettings.FASTCONTINUOUSKILL3_K,
        GameManager.SpecialKillEvent.FirstBlood => GameSettings.FIRSTBLOOD_K,
        _ => 0,
    };
}
