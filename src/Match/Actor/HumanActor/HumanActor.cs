using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Actor;

/// <summary>
/// One character in one match: who it is, how it fares, what it has scored and who hurt it. The authority's rules change
/// it; on a client it mirrors what the authority reports.
/// </summary>
public sealed partial class HumanActor : BaseActor
{
    public string _userName = "";

    /// <summary>Row of the role table.</summary>
    public int _characterID;
    public int _roleBodyID;
    public uint _teamID;

    /// <summary>A <see cref="Rules.GameManager.GameType"/>.</summary>
    public int _gameType;

    /// <summary>The dance that the player chose.</summary>
    public int _actionID;

    /// <summary>0 for a person; otherwise how well the robot plays.</summary>
    public int _aiStage;

    /// <summary>Indexed by <see cref="HumanPart"/>.</summary>
    public HumanBodyData[] _humanData;

    /// <summary>Where the stick points, before poison or madness twist it.</summary>
    public Vector3 _inputDirection;

    /// <summary>Its size against the one it is locked in a grip with.</summary>
    public float _sizeRatio = 1;

    /// <summary>None until the character's body is there.</summary>
    public HumanController? mHumanController;

    public HumanActor(uint groupID, string uniqueID, string username, int characterID, uint teamID, int inputGameType,
        PlayerAttributeLevel? playerBadgeLevel = null, int aiStage = 0, int actionID = 0)
    {
        (_groupID, _uniqueID, _userName, _characterID, _teamID) = (groupID, uniqueID, username, characterID, teamID);
        (_gameType, _aiStage, _actionID) = (inputGameType, aiStage, actionID);
        _roleBodyID = PlayerConstSettings.GetRole(characterID).roleBody;
        _humanData = PlayerConstSettings.GetHumanData(_roleBodyID);
        InitModifier(playerBadgeLevel ?? new());
        InitVitals();
    }

    public bool IsLocalPlayer => HumanData.IsLocalPlayer(_groupID, _uniqueID);

    /// <summary>Somebody sits in front of this machine or, where the match is played for others, of their own, and presses its keys.</summary>
    public bool IsPlayedInPerson => UIFightData.Role == MatchRole.Server ? _aiStage == 0 : IsLocalPlayer;

    public string GetUID() => _uniqueID;
    public uint GetGroupID() => _groupID;
    public int GetNetID() => _netID;
    public void SetNetID(uint netID) => _netID = (int)netID;
    public string GetUserName() => _userName;
    public int GetCharacterID() => _characterID;
    public void SetCharacterID(int characterID) => _characterID = characterID;
    public int GetRoleBodyID() => _roleBodyID;
    public uint GetTeamID() => _teamID;
    public int GetAIStage() => _aiStage;
    public float GetSizeRatio() => _sizeRatio;
    public void SetSizeRatio(float sizeRatio) => _sizeRatio = sizeRatio;

    /// <summary>Whoever takes a robot's place has none of its handicaps.</summary>
    public void SetAIStage(int aiStage) => (_aiStage, AIRatio, AIDamageRatio, Earnest, Swing) = (aiStage, 1, 1, 1, 1);

    public bool GetInTeamBounty() => _gameType == (int)GameManager.GameType.TeamBounty;
    public bool GetInBombMatch() => _gameType == (int)GameManager.GameType.TeamBombMatch;
    public bool GetInTeamFootballMatch() => _gameType == (int)GameManager.GameType.TeamFootBallMatch;
    public bool GetInLocalPractice() => _gameType == (int)GameManager.GameType.LocalPractice;

    /// <summary>On the same side; team 0 means that everybody fights alone.</summary>
    public bool IsTeammateOf(HumanActor other) => _teamID != 0 && _teamID == other._teamID;

    /// <summary>With whoever sits in front of this machine.</summary>
    public bool IsOnPlayersSide => _teamID != 0 && _teamID == HumanData.currentPlayerTeamID;

    /// <summary>For log lines.</summary>
    public string GetIdentity() => $"GroupID {_groupID} UID {_uniqueID} NetID {_netID} TeamID {_teamID}";

    /// <summary>
    /// Takes the place of another record of the same player, with what it has earned. Puppet and name may be new, and life
    /// starts afresh: with the old hit points, whoever died of losing them would come back dying.
    /// </summary>
    public void CopyData(HumanActor actorData)
    {
        (_netID, _energy) = (actorData._netID, actorData._energy);
        _hp = _maxHp = _originalMaxHP = actorData._originalMaxHP;
        SetMatchScore(actorData.GetMatchScore());
        _deathRank = actorData._deathRank;
        killsOfEarlierLives = _killScore;
        (_bountyValue, _bountyEarned, _bountyLost) = (actorData._bountyValue, actorData._bountyEarned, actorData._bountyLost);
        playerPhysicalModifier = actorData.playerPhysicalModifier;
        playerPropModifier = actorData.playerPropModifier;
        HumanData.ReplaceHumanData(this);
    }

    /// <summary>A new phase of the match begins.</summary>
    public void ResetData()
    {
        bool isHurt = _hp < _maxHp;
        _hp = _maxHp = _originalMaxHP;
        _leftHandStamina = _rightHandStamina = STAMINA_OF_A_HAND;
        _stamina = PlayerConstSettings.STAMINA_FULL_VALUE;
        _knockOut = wounds = _previousKnockOutValue = _energy = 0;
        _isDead = false;
        hitterInfoList.Clear();
        grabberUIDList.Clear();
        _killScore = killsOfEarlierLives = _coopKillScore = _deathScore = _score = _bountyEarned = _bountyLost = 0;
        _latestKillScoreTime = 0;
        if (isHurt) mHumanController?.ShowHp(1);
    }

    /// <summary>Tells everybody which object in the scene is this character.</summary>
    public void ReportTransform(SceneObject transform)
    {
        ActorEvents.OnActorReportTransform.RaiseAll(listener => listener(_groupID, _uniqueID, (uint)_netID, transform));
        if (UIFightData.IsServerOrLocalGame) HumanData.AddActorTransformData(_groupID, _uniqueID, (uint)_netID, transform);
    }
}
