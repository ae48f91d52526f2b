using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Presentation;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Rules;

/// <summary>
/// Runs a match from the count-down to the result: each part of the rules has its own file. On an authority it decides,
/// on a client it keeps step with what is reported.
/// </summary>
public sealed partial class GameManagerDemo : GameManager
{
    /// <summary>Seconds spent in the count-down, the combat or the sudden death.</summary>
    float accumulatedTime;
    double lastRealTimeSinceStartUp = Clock.RealTime;

    /// <summary>Of the count-down, the combat or the overtime.</summary>
    public float SecondsLeft => Math.Max(0, accumulatedTime is var spent && RecentGameState == GameState.CountDown ? totalCountDownTime - spent
        : (IsInSuddenDeath ? totalSuddenDeathDuration : totalCombatTimeDuration) - spent);

    /// <summary>From its first moment to its last. Screens tell by it why there is one.</summary>
    public float SecondsOfOvertime => totalSuddenDeathDuration;

    public bool IsOver => RecentGameState is GameState.PreResult or GameState.Result;

    /// <summary>Also while the last camp stands alone and has yet to be declared the winner.</summary>
    public bool IsDecided => IsOver || accumulatedWinCheckTime > 0;

    /// <summary>Everybody in the match, sorted by team.</summary>
    List<HumanActor> Actors => HumanData.GetPlayers(GroupID);

    /// <summary>Whoever watches because they are dead doesn't end the fight of the others.</summary>
    bool IsInCombat => RecentGameState is GameState.Combat or GameState.CombatSpectator or GameState.CombatSpectatorAndCannotRevive
        || IsAuthority && RecentGameState == GameState.Spectator;

    bool IsInSuddenDeath => RecentGameState is GameState.CombatSuddenDeath or GameState.CombatSuddenDeathSpectator
        or GameState.CombatSuddenDeathSpectatorAndCannotRevive;

    bool IsInPractice => RecentGameState == GameState.LocalPractice;

    bool IsPlaying => IsInCombat || IsInSuddenDeath || IsInPractice;

    protected override void OnUpdate()
    {
        // Others have the time on the wall in common. Alone, the clock goes as the fight does, which may stand still.
        float deltaTime = UIFightData.IsShared ? (float)(Clock.RealTime - lastRealTimeSinceStartUp) : Clock.FrameTime;
        lastRealTimeSinceStartUp = Clock.RealTime;
        if (IsAuthority) UpdateServer(deltaTime);
        UpdateClient(deltaTime);
    }

    void UpdateServer(float deltaTime)
    {
        if (RecentGameState == GameState.CountDown) UpdateCountDown(deltaTime);
        else if (IsInCombat || IsInSuddenDeath) UpdateCombat(deltaTime);
        else if (IsInPractice) UpdateLocalPracticeManager(deltaTime);
        else if (RecentGameState == GameState.PreResult) KeepWinners();
        if (!IsPlaying) return;

        UpdatePropManager(deltaTime);
        UpdateLevelTreasureManager(deltaTime);
        UpdateSequenceID(deltaTime);
    }

    void UpdateCountDown(float deltaTime)
    {
        accumulatedTime += deltaTime;
        if (accumulatedTime >= totalCountDownTime)
            StartCombat(GroupID, GetCombatTime(recentGameType), UIFightData.GetScoreGoal(GroupID));
    }

    /// <summary>Whatever fails in the course of it, when the time is up everybody gets out.</summary>
    void UpdateCombat(float deltaTime)
    {
        accumulatedTime += deltaTime;
        Loop.Guard(() => UpdateBountyManager(deltaTime));
        bool isChecked = Loop.Guard(IsInSuddenDeath ? CheckGameResultForSuddenDeath : CheckGameResult);
        if (!isChecked && IsTimeUp && !IsOver) Finish(Draw);
        CheckGamePlayerOffline(deltaTime);
    }

    void UpdateClient(float deltaTime)
    {
        if (RecentGameState == GameState.PreResult)
        {
            UIFightData.IsButtonActive = false;
            WatchHeroes();
        }
        ReadCameraKeys();
        ReturnToMates();
        if (CameraManager.Current is { } camera) KeepLivingInPicture(camera);
        bool isFight = IsInCombat || IsInSuddenDeath || RecentGameState == GameState.Spectator;
        if (!isFight && RecentGameState != GameState.CountDown) return;

        // After a longer gap the server sends the right time anyway.
        if (UIFightData.Role == MatchRole.Client && deltaTime < 5) accumulatedTime += deltaTime;
        if (isFight) UpdateScoreBoard(deltaTime);
    }
}
