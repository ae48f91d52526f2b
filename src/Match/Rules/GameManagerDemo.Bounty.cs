using Knockabout.Data.Tables;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;

namespace Knockabout.Match.Rules;

/// <summary>In a bounty match one player of each side carries a price on their head, in turns.</summary>
public sealed partial class GameManagerDemo
{
    public const float LongestTurn = 30;

    const float HandOverTime = 2;

    readonly BountyTurn[] bountyTurns = [new(1), new(2)];

    void BringBounty()
    {
        if (recentGameType != GameType.TeamBounty) return;
        foreach (var turn in bountyTurns)
            if (Actors.FirstOrDefault(a => a.GetTeamID() == turn.Team) is { } first) GiveBounty(turn, first);
    }

    void UpdateBountyManager(float deltaTime)
    {
        if (recentGameType != GameType.TeamBounty) return;
        foreach (var turn in bountyTurns)
        {
            if (turn.CarrierUID == "") continue;
            turn.Time += deltaTime;
            if (turn.Time >= LongestTurn && !IsBeingWon(HumanData.GetPlayerData(turn.CarrierUID, GroupID))) ChangeBounty(turn);
        }
    }

    /// <summary>A rival who has knocked its wearer out, or flings them off, would throw for nothing.</summary>
    bool IsBeingWon(HumanActor? carrier) => carrier is not null && (IsFalling(carrier) || IsHelpless(carrier));

    /// <summary>Whoever dies as the carrier loses the bounty, at a rival's hands to that rival.</summary>
    void LoseBounty(HumanActor dead, List<ActorEvents.KillerInfo> killers)
    {
        if (Array.Find(bountyTurns, t => t.CarrierUID == dead.GetUID()) is not { } turn) return;
        int lost = BountyOf(dead, killers);
        dead.SetBountyLost(dead.GetBountyLost() + lost);
        if (killers.Count > 0 && HumanData.GetPlayerData(killers[0].killerUID, GroupID) is { } killer) killer.SetBountyEarned(killer.GetBountyEarned() + lost);
        ChangeBounty(turn);
    }

    /// <summary>What the other side gains by a death: nothing when a friend was to blame.</summary>
    int BountyOf(HumanActor dead, List<ActorEvents.KillerInfo> killers)
    {
        bool isBetrayed = killers.Count > 0 && HumanData.GetPlayerData(killers[0].killerUID, GroupID)?.IsTeammateOf(dead) == true;
        return isBetrayed ? 0 : dead.GetBountyValue();
    }

    void ChangeBounty(BountyTurn turn)
    {
        var carrierUID = turn.CarrierUID;
        turn.CarrierUID = "";
        ActorEvents.OnBountyChange?.Invoke(carrierUID, turn.Time);
        if (HumanData.GetPlayerData(carrierUID, GroupID) is { } carrier)
        {
            carrier.SetBountyValue(0);
            RaiseScoreChange(carrier);
        }
        CallAfter(HandOverTime, () => GiveBounty(turn, NextInTeam(turn.Team, carrierUID)));
    }

    HumanActor NextInTeam(uint teamID, string uniqueID)
    {
        var team = Actors.Where(a => a.GetTeamID() == teamID).ToList();
        int last = team.FindIndex(a => a.GetUID() == uniqueID);
        HumanActor[] others = [.. Enumerable.Range(1, team.Count).Select(i => team[(last + i) % team.Count])];
        HumanActor[] fit = [.. others[..^1].Where(one => !IsFalling(one) && !IsHelpless(one))];
        return Array.Find(fit, one => LivingBody(one) is not null) ?? fit.FirstOrDefault() ?? Array.Find(others, one => !IsFalling(one)) ?? others[0];
    }

    /// <summary>To whoever sleeps or is held a star is a gift for the rivals. The dead come back to guard theirs, but meanwhile nobody can win it.</summary>
    bool IsHelpless(HumanActor one) =>
        LivingBody(one) is not null && (one._isKnockedOut || one.mHumanController?.ContainStatus(BaseStatus.bsBeenGrabbed) == true);

    /// <summary>Whoever has been thrown off takes their star along, and gets none on the way: it would save them, or cost a point that nobody could have prevented.</summary>
    bool IsFalling(HumanActor? one) => one is not null && LivingBody(one) is { } body && !CameraManager.IsOverStage(body);

    void GiveBounty(BountyTurn turn, HumanActor actor)
    {
        (turn.CarrierUID, turn.Time) = (actor.GetUID(), 0);
        actor.SetBountyValue(1);
        RaiseScoreChange(actor);
    }

    sealed class BountyTurn(uint team)
    {
        public uint Team { get; } = team;

        /// <summary>Empty while the bounty changes hands.</summary>
        public string CarrierUID { get; set; } = "";

        public float Time { get; set; }
    }
}
