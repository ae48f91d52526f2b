using System.Numerics;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Rules;

/// <summary>The steps of a match, from the first to the last.</summary>
public sealed partial class GameManagerDemo
{
    const float SequenceInterval = 5, LeastCharge = 0.4f, PlayersCharge = 0.6f;

    float totalCountDownTime;
    float totalCombatTimeDuration;
    float totalSuddenDeathDuration;
    float accumulatedTimeForSendingSequenceID;

    public override void Init(uint groupID, GameType gameType, string mapName, bool isAuthority)
    {
        base.Init(groupID, gameType, mapName, isAuthority);
        InitLevelTreasureManager();
    }

    protected override void Begin(uint groupID, GameType gameType)
    {
        base.Begin(groupID, gameType);
        ReadLevelSettings();
    }

    void ChangeToPreparation(uint groupID)
    {
        if (groupID != GroupID) return;
        RecentGameState = GameState.Preparation;
        HumanData.ResetAllPlayerDataInGroup(GroupID);
        ShowScores(); // the screens stay open from one match to the next
    }

    void ForceChangeToGameState(uint groupID, int state)
    {
        if (groupID == GroupID) RecentGameState = (GameState)state;
    }

    void ChangeToCountDown(uint groupID)
    {
        if (groupID != GroupID) return;
        if (UIFightData.IsServerOrLocalGame) GameEvents.onCountDown.RaiseAll(GroupID);
        totalCountDownTime = GameSettings.COUNT_DOWN_TIMER;
        accumulatedTime = 0;
        RecentGameState = GameState.CountDown;
        HumanData.ResetAllPlayerDataInGroup(GroupID);
        EnableButtons(false);
        AllowInput(false);
        if (!UIFightData.IsServerOrLocalGame) return;
        foreach (var controller in Controllers()) controller.Greet();
    }

    void ChangeToLocalPractice(uint groupID)
    {
        if (groupID != GroupID) return;
        RecentGameState = GameState.LocalPractice;
        HumanData.ResetAllPlayerDataInGroup(GroupID);
        EnableButtons(true);
        AllowInput(true);
    }

    void StartCombat(uint groupID, uint combatTimer, int scoreGoal)
    {
        if (groupID != GroupID) return;
        UIFightData.ScoreGoal = UIFightData.IsServerOrLocalGame ? GoalToShow(scoreGoal) : scoreGoal; // a host says what it plays for
        if (UIFightData.IsServerOrLocalGame) GameEvents.onGameStart.RaiseAll(GroupID, combatTimer, UIFightData.ScoreGoal);
        Loop.GuardEach(StartPropManager, ClearScoreRecord, InitStatisticsDictionary); // else the count-down would never end
        totalCombatTimeDuration = combatTimer;
        accumulatedTime = 0;
        FightEvents.OnStartCombat.RaiseAll(totalCombatTimeDuration);
        RecentGameState = isAudience ? GameState.Spectator : GameState.Combat;
        isScoreBoardOld = true; // nobody knows the sides yet
        EnableButtons(true);
        if (!UIFightData.IsServerOrLocalGame) return;

        Loop.GuardEach(() => AllowInput(true), WakeRobots, ChargeEverybody, BringBounty, BringFootball);
    }

    void StartCombatSuddenDeath(uint groupID, float suddenDeathDuration)
    {
        if (groupID != GroupID) return;
        if (UIFightData.IsServerOrLocalGame) GameEvents.onStartCombatSuddenDeath?.Invoke(GroupID, suddenDeathDuration);
        combatTimeBeforeSuddenDeath += accumulatedTime;
        totalSuddenDeathDuration = suddenDeathDuration;
        accumulatedTime = accumulatedWinCheckTime = leadTime = 0;
        FightEvents.OnStartCombat.RaiseAll(suddenDeathDuration); // the clock runs once more
        FightEvents.OnOvertime.RaiseAll(suddenDeathDuration);
        RecentGameState = RecentGameState switch
        {
            GameState.CombatSpectator => GameState.CombatSuddenDeathSpectator,
            GameState.CombatSpectatorAndCannotRevive => GameState.CombatSuddenDeathSpectatorAndCannotRevive,
            GameState.Combat => GameState.CombatSuddenDeath,
            var state => state,
        };
    }

    Action? showResult;

    /// <summary>Ends the fight. 2: there is a winner, 1: draw, -1: the scores tell.</summary>
    void BattleResult(uint groupID, string uniqueID, int battleResult, bool isNoReward)
    {
        if (groupID != GroupID) return;
        if (IsOver)
        {
            Log.Error($"Group {GroupID} has its result already");
            return;
        }
        bool isOvertime = IsInSuddenDeath && !isAmongRobots;
        gameReportDuration = (int)((accumulatedTime + combatTimeBeforeSuddenDeath) * 1000);
        UIFightData.BattleResult = battleResult;
        Loop.GuardEach(() => FindWinners(battleResult), NoteLastSecrets); // else nobody would get out of the match
        if (UIFightData.IsServerOrLocalGame)
        {
            showResult = () => ShowResult(isOvertime, isNoReward);
            CallAfter(GameSettings.RESULT_DISPLAYING_TIME, showResult); // before anything else that may fail
        }
        FightEvents.OnClearKillEvents.RaiseAll();
        RecentGameState = GameState.PreResult;
        ShowScores();
        GameEvents.onGamePreResult?.Invoke(GroupID);
        UIFightData.IsInGame = false;
        spawnPointEffect?.Active = false; // nobody comes back there any more
        if (!UIFightData.IsServerOrLocalGame) return;

        TellStar();
        StopPropManager();
        CancelRespawns();
        AllowInput(false);
        StopEverybody();
    }

    /// <summary>Whoever closes the window while the winners cheer has played the match all the same.</summary>
    protected override void OnQuit()
    {
        if (RecentGameState == GameState.PreResult) showResult?.Invoke();
    }

    void ShowResult(bool isOvertime, bool isNoReward)
    {
        accumulatedTime = 0;
        RecentGameState = GameState.Result;
        var report = new GameReport { IsNoReward = true }; // that it is over has to be told in any case: from here on only the lobby leads out
        Loop.Guard(() => report = BuildReport(isOvertime, isNoReward));
        (UIFightData.IsLocalGameOrTutorial ? GameEvents.onLocalBattleCompleteRequest : GameEvents.onHostedBattleOver)?.Invoke(GroupID, report);
    }

    /// <summary>Lets clients that come back ask for what they missed.</summary>
    void UpdateSequenceID(float deltaTime)
    {
        accumulatedTimeForSendingSequenceID += deltaTime;
        if (accumulatedTimeForSendingSequenceID < SequenceInterval) return;
        accumulatedTimeForSendingSequenceID = 0;
        GameEvents.onSendMessageSequenceID?.Invoke(GroupID);
    }

    void StopEverybody()
    {
        foreach (var controller in Controllers())
        {
            controller.CmdHumanActorMove(Vector3.Zero, true);
            controller.RunAI(false);
        }
    }

    /// <summary>The player's own puppet has no robot to wake.</summary>
    void WakeRobots()
    {
        foreach (var controller in Controllers())
            if (controller.GetAIStage() > 0) controller.RunAI(true);
    }

    /// <summary>
    /// Among good robots nobody earns a great skill before the end, and robots even less: so all bring some energy along. Robots that
    /// beginners meet don't, and in a bomb match bombs do all.
    /// </summary>
    public static bool BringsEnergy(GameType type) => type != GameType.TeamBombMatch;

    void ChargeEverybody()
    {
        if (!BringsEnergy(recentGameType)) return;
        foreach (var actor in Actors)
            actor._energy = actor._maxEnergy * (actor._aiStage == 0 ? PlayersCharge : UISinglePlayerData.IsForBeginner ? 0 : float.Lerp(LeastCharge, 1, Chance.Source.NextSingle()));
    }

    List<HumanController> Controllers() => HumanData.GetAllHumanControllerInGroupID(GroupID);

    void AllowInput(bool isAllowed)
    {
        if (!UIFightData.IsServerOrLocalGame) return;
        foreach (var controller in Controllers())
        {
            if (!isAllowed) controller.CmdHumanActorMove(Vector3.Zero, true); // else whoever runs would run on
            controller.AllowInput = isAllowed;
        }
    }

    static void EnableButtons(bool areEnabled)
    {
        UIFightData.IsButtonActive = areEnabled;
        FightEvents.OnActiveAction.RaiseAll(areEnabled);
    }
}
