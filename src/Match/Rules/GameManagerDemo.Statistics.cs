/*
 * Keeps one CombatStatistics for each player, under the player's UID, and fills it while the match
 * runs. InitStatisticsDictionary has to come first, since a UID without an entry is passed over
 * silently. Kills come in through RecordANormalKillEvent, which sorts them into deaths, kills,
 * assists and betrayals; other deeds come in through the events that ListenToFeats hooks. Those
 * handlers go through Note, which asks only for an entry, or through FeatsOf, which also wants a
 * local game or the server.
 */
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Match.Rules;

/// <summary>Counts what the players do, for the report and its trophies.</summary>
public sealed partial class GameManagerDemo
{
    readonly Dictionary<string, CombatStatistics> playerUIDCombatStatisticsDic = [];

    /// <summary>
    /// Null for somebody who wasn't among the actors when the dictionary was last filled, so
    /// callers have to test the result.
    /// </summary>
    public CombatStatistics? GetCombatStatistics(string playerUID) => playerUIDCombatStatisticsDic.GetValueOrDefault(playerUID);

    /// <summary>
    /// Old entries go, and BeginSecrets empties the falls and sets the bell to this moment. The
    /// secret for a fall within the first 3 seconds is measured from here, so an earlier or later
    /// call changes who gets it.
    /// </summary>
    void InitStatisticsDictionary()
    {
        playerUIDCombatStatisticsDic.Clear();
        foreach (var actor in Actors) playerUIDCombatStatisticsDic[actor.GetUID()] = new CombatStatistics(actor);
        gameReportBeginTime = new DateTimeOffset(Engine.Scenes.Clock.Now).ToUnixTimeMilliseconds();
        combatTimeBeforeSuddenDeath = 0;
        BeginSecrets();
    }

    /// <summary>
    /// The first in the list is taken for the killer, and their side alone decides whether it was a
    /// betrayal. With three names, the first from the other side, one gets a kill and two get an
    /// assist; were the first from the victim's side, all three would get a team-mate kill and
    /// nobody a kill or an assist.
    /// </summary>
    void RecordANormalKillEvent(HumanActor dead, List<ActorEvents.KillerInfo> killers)
    {
        if (GetCombatStatistics(dead.GetUID()) is not { } victim) return;
        // Comes before the look at the killers, so that a death nobody caused counts, too. Without
        // statistics for the first killer the sharers get nothing either.
        victim.RecordADeath();
        if (killers.Count == 0 || GetCombatStatistics(killers[0].killerUID) is not { } killer) return;

        bool isBetrayal = killer.TeamID == victim.TeamID;
        if (!isBetrayal)
        {
            CountWeapon(killer, killers[0]);
            killer.RecordAKill(dead, dead.GetBountyValue());
        }
        foreach (var sharer in isBetrayal ? killers : killers.Skip(1))
        {
            if (isBetrayal) GetCombatStatistics(sharer.killerUID)?.RecordATeamMateKill();
            else GetCombatStatistics(sharer.killerUID)?.RecordAnAssist();
        }
    }

    static void CountWeapon(CombatStatistics killer, ActorEvents.KillerInfo how)
    {
        // A parameter that is no whole number counts for no weapon, nor does a kill type other
        // than the two below; the caller records the kill all the same.
        if (!int.TryParse(how.killParam, out int id)) return;
        if (how.killType == GameSettings.KILL_TYPE_PROP) CombatStatistics.Count(killer.Record.ItemKilledTimesMap, id);
        if (how.killType == GameSettings.KILL_TYPE_SKILL) CombatStatistics.Count(killer.Record.SkillKilledTimesMap, id);
    }

    void ListenToFeats(bool isOn)
    {
        // These three use Note, so they count without the check for server or local game that the
        // others below go through.
        Hook(ref ActorEvents.OnActorDealtDamage, (player, damage) => Note(player, s => s.DamageDealt += damage), isOn);
        Hook(ref GameEvents.onPlayerCastingSkill, (_, player, skill) => Note(player, s => CombatStatistics.Count(s.Record.SkillUsedTimesMap, skill)), isOn);
        Hook(ref GameEvents.onPlayerUseProp, (_, player, prop) => Note(player, s => CombatStatistics.Count(s.Record.ItemUsedTimesMap, prop)), isOn);

        Hook(ref ActorEvents.onActorPickProp, (player, prop) => NoteFeat(player, s =>
        {
            s.Record.GetPropNum++;
            CombatStatistics.Count(s.Record.GetPropTimesMap, prop);
        }), isOn);
        Hook(ref ActorEvents.OnActorJump, player => NoteFeat(player, s => s.Record.JumpTimes++), isOn);
        // When FeatsOf gives null, the whole assignment is skipped. The same goes for the two
        // distances below.
        Hook(ref ActorEvents.OnActorDance, (player, seconds) => FeatsOf(player)?.Record.DanceTime += seconds, isOn);
        Hook(ref ActorEvents.OnEmoticon, player => NoteFeat(player, s => s.Record.UsedEmoticonTimes++), isOn);
        Hook(ref ActorEvents.OnBountyChange, (player, seconds) => NoteFeat(player, s =>
        {
            s.Record.BountyStayTime += seconds;
            // Each turn goes into the total; one of LongestTurn or more is also counted here.
            if (seconds >= LongestTurn) s.Record.BountyUntilAutoChangeTimes++;
        }), isOn);
        Hook(ref ActorEvents.OnBoosting, (player, metres) => FeatsOf(player)?.Record.BoostingDistance += metres, isOn);
        Hook(ref ActorEvents.OnDucking, (player, metres) => FeatsOf(player)?.Record.DuckingDistance += metres, isOn);
        Hook(ref ActorEvents.OnActorGetHeadbutHit, player => NoteFeat(player, s => s.Record.HeadbutHitTimes++), isOn);
        Hook(ref ActorEvents.OnHeadKill, (player, _) => NoteFeat(player, s => s.Record.HeadKillTimes++), isOn);
        Hook(ref ActorEvents.OnThrowItemHit, player => NoteFeat(player, s => s.Record.EnviromentHitTimes++), isOn);
        Hook(ref ActorEvents.OnSodaProduce, player => NoteFeat(player, s => s.Record.StationSodaTimes++), isOn);
        Hook(ref ActorEvents.OnBreakIce, player => NoteFeat(player, s => s.Record.BreakIceTimes++), isOn);
        Hook(ref ActorEvents.OnEnterArea, (player, area) => NoteFeat(player, s => CombatStatistics.Count(s.Record.EnterAreaMap, area)), isOn);
        Hook(ref ActorEvents.OnKickBallInExtraTime, player => NoteFeat(player, s => s.Record.KickBallInExtraTime++), isOn);
        Hook(ref ActorEvents.OnDanceOnHighestBanzi, player => NoteFeat(player, s => s.Record.DanceOnHighestBanziTimes++), isOn);
        Hook(ref ActorEvents.OnBreakBridge, player => NoteFeat(player, s => s.Record.BreakBridgeTimes++), isOn);
        Hook(ref ActorEvents.OnDrinkWholeSoda, player => NoteFeat(player, s => s.Record.DrinkWholeSodaTimes++), isOn);
        Hook(ref ActorEvents.OnJetToSky, player => NoteFeat(player, s => s.Record.JetToSkyTimes++), isOn);
        Hook(ref ActorEvents.OnFirePass, player => NoteFeat(player, s => s.Record.FirePassTimes++), isOn);
        Hook(ref ActorEvents.OnStickBomb3, player => NoteFeat(player, s => s.Record.StickBomb3Times++), isOn);
        Hook(ref ActorEvents.OnFrozenGun3, player => NoteFeat(player, s => s.RecordAFrozenPlayer()), isOn);
        Hook(ref ActorEvents.OnFrozenGunDestroy, player => NoteFeat(player, s => s.ClearFrozenPlayers()), isOn);
        // Prop and skill hits are told apart by isProp, but EndHits below gets only what for both.
        Hook(ref ActorEvents.OnActorGetPropHit, (player, what, targets) => NoteFeat(player, s => s.RecordHits(what, targets, isProp: true)), isOn);
        Hook(ref ActorEvents.OnActorGetSkillHit, (player, what, targets) => NoteFeat(player, s => s.RecordHits(what, targets, isProp: false)), isOn);
        Hook(ref ActorEvents.OnPropDestroy, (player, what) => NoteFeat(player, s => s.EndHits(what)), isOn);
        Hook(ref ActorEvents.OnSkillDestroy, (player, what) => NoteFeat(player, s => s.EndHits(what)), isOn);
    }

    void Note(string playerUID, Action<CombatStatistics> count)
    {
        if (GetCombatStatistics(playerUID) is { } statistics) count(statistics);
    }

    void NoteFeat(string playerUID, Action<CombatStatistics> count)
    {
        if (FeatsOf(playerUID) is { } statistics) count(statistics);
    }

    /// <summary>Wherever the match is played: its host reports for all of its players.</summary>
    CombatStatistics? FeatsOf(string playerUID) => UIFightData.IsServerOrLocalGame ? GetCombatStatistics(playerUID) : null;
}
