using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using static Knockabout.Match.Rules.GameManager;

namespace Knockabout.Client.Screens;

/// <summary>Counts the player in, and after a fall back in.</summary>
partial class UIFight
{
    public SceneObject _startCountdownObject = null!;
    public UIText _startText = null!;
    public SceneObject returnObject = null!;
    public UIText returnText = null!;

    float countDownTime;

    static int? OwnLives => SceneTree.FindAny<GameManagerDemo>()?.OwnLives;

    /// <summary>By their first fall most have forgotten how many lives they had.</summary>
    static string WayBack => SceneTree.FindAny<GameManagerDemo>() is { IsOwnLifeLast: true } ? "Fight_BackForLast" : "Fight_BackIn";

    /// <summary>Not everybody has read the rules before.</summary>
    static string? AimOf(GameType type) => type switch
    {
        GameType.TeamBounty => "Fight_AimStar",
        GameType.TeamBombMatch => $"Fight_AimBomb|{OwnLives}",
        GameType.TeamFootBallMatch => "Fight_AimBall",
        GameType.Point => "Fight_AimPoint",
        GameType.TeamLife or GameType.TeamLife_Noviciate => CountLives(),
        _ => null,
    };

    /// <summary>The smaller side has more.</summary>
    static string CountLives()
    {
        if (SceneTree.FindAny<GameManagerDemo>() is { HasTwoCamps: false }) return $"Fight_AimAlone|{OwnLives}";
        int? theirs = SceneTree.FindAny<GameManagerDemo>()?.RivalsLives;
        return OwnLives == theirs ? $"Fight_AimLives|{OwnLives}" : $"Fight_AimUneven|{OwnLives}|{theirs}";
    }

    void CountIn(GameType type)
    {
        knockOuts.Clear();
        (hasStar, knowsOfStar, isOwnStarWorn) = (false, false, false);
        (rivalWithStar, lastRivalWithStar) = (null, null);
        (isBallDead, isCutShort) = (false, false);
        (wasHereFromTheStart, isPlaceTold, isChargingTold, isMateTold) = (true, false, false, false); // a host without a lobby plays one match after the other below the same screen
        countDownTime = 1 + (SceneTree.FindAny<GameManagerDemo>()?.SecondsLeft ?? 0);
        if (AimOf(type) is { } aim) Notice(aim, countDownTime);
    }

    /// <summary>Where a fall decides overtime, a promise to come back would be wrong. Who has fallen before it comes back.</summary>
    void CountBackIn(GameState state, GameType type)
    {
        bool isOut = state == GameState.CombatSpectator
            || state == GameState.CombatSuddenDeathSpectator && (returnObject.Active || type is GameType.TeamBounty or GameType.TeamFootBallMatch);
        if (isOut && !returnObject.Active)
        {
            countDownTime = GameSettings.TIME_TO_COUNTDOWN_BEFORE_AUTO_RESPAWN;
            TellLosses();
        }
        bool isBack = returnObject.Active && !isOut && state is not (GameState.PreResult or GameState.Result);
        returnObject.Active = isOut;
        if (isBack) NoteStar(hasStar);
        if (isOut) _energyObject.Active = false; // the next body has its own
    }

    void CountDown()
    {
        if (returnObject.Active) returnText.Text = UITexts.Say($"{WayBack}|{Math.Max((int)MathF.Ceiling(countDownTime), 1)}");
        countDownTime -= Clock.FrameTime;
        if (_startCountdownObject.Active) ShowNumber($"{Math.Max((int)countDownTime, 1)}");
    }

    void ShowNumber(string number)
    {
        if (_startText.Text == number) return;
        _startText.Text = number;
        _startCountdownObject.LocalScale = new Vector3(0.6f, 0.6f, 1);
        _startCountdownObject.ScaleTo(1, 0.35f).With(Easing.BackOut);
    }
}
