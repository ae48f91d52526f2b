using Knockabout.Engine.Scenes;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Actor;

public sealed partial class HumanActor
{
    public int _killScore, _coopKillScore, _deathScore, _score;
    public float _latestKillScoreTime;

    /// <summary>Place among those who died, 1 for the last one standing.</summary>
    public int _deathRank = 1;

    /// <summary>What this head is worth now, and what its owner won and lost by bounties.</summary>
    public int _bountyValue, _bountyEarned, _bountyLost;

    int killsOfEarlierLives;

    /// <summary>How large the kills of this life have made it: who comes back is as small as at first.</summary>
    public float Growth => _killScore <= killsOfEarlierLives ? 1
        : UISinglePlayerData.EnlargeArray[Math.Min(_killScore - killsOfEarlierLives, UISinglePlayerData.EnlargeArray.Length) - 1];

    public int GetKillScore() => _killScore;
    public int GetCoopKillScore() => _coopKillScore;
    public int GetDeathScore() => _deathScore;
    public int GetScore() => _score;
    public int GetBountyValue() => _bountyValue;
    public int GetBountyEarned() => _bountyEarned;
    public int GetBountyLost() => _bountyLost;

    public void SetCoopKillScore(int inputCoopKillScore) => _coopKillScore = inputCoopKillScore;
    public void SetScore(int inputScore) => _score = inputScore;
    public void SetBountyValue(int inputBountyValue) => _bountyValue = inputBountyValue;
    public void SetBountyEarned(int inputBountyEarned) => _bountyEarned = inputBountyEarned;
    public void SetBountyLost(int inputBountyLost) => _bountyLost = inputBountyLost;

    public void SetKillScore(int inputKillScore)
    {
        _killScore = inputKillScore;
        _latestKillScoreTime = (float)Clock.RealTime;
    }

    public void SetDeathScore(int inputDeathScore, int rank) => (_deathScore, _deathRank) = (inputDeathScore, rank);

    public MatchScore GetMatchScore() => new(_uniqueID)
    {
        userName = _userName,
        teamID = _teamID,
        killScore = _killScore,
        latestKillScoreTime = _latestKillScoreTime,
        coopKillScore = _coopKillScore,
        deathScore = _deathScore,
        score = _score,
        bountyValue = unchecked((short)_bountyValue),
        bountyEarned = unchecked((short)_bountyEarned),
        bountyLost = unchecked((short)_bountyLost),
        sizeRatio = _sizeRatio,
        deathRank = _deathRank,
        characterID = _characterID,
    };

    /// <summary>Takes over what the authority reports; who the character is stays.</summary>
    public void SetMatchScore(MatchScore inputMatchScore)
    {
        _killScore = inputMatchScore.killScore;
        _latestKillScoreTime = inputMatchScore.latestKillScoreTime;
        _coopKillScore = inputMatchScore.coopKillScore;
        _deathScore = inputMatchScore.deathScore;
        _score = inputMatchScore.score;
        _bountyValue = inputMatchScore.bountyValue;
        _bountyEarned = inputMatchScore.bountyEarned;
        _bountyLost = inputMatchScore.bountyLost;
    }
}
