using System.Numerics;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using static Knockabout.Match.Rules.GameManager;

namespace Knockabout.Client.Screens;

/// <summary>Tells in a line what changes the fight for everybody, and shouts when the next fall, goal or star decides it.</summary>
partial class UIFight
{
    const float SecondsToReadNotice = 2, SecondsToReadWhy = 5, SecondsForWatchers = 10, LongestPlight = 10;

    public SceneObject noticeObject = null!;
    public UIText _notice = null!;
    public SceneObject suddenDeathBanner = null!;
    public UIText suddenText = null!;

    /// <summary>Only robots are left, and the clock has jumped: whoever only watches should read that, and not what else may end it.</summary>
    bool isCutShort;

    string? plight;
    double readUntil;

    /// <summary>Whose missing points the notice tells, and how many; null while it is about something else.</summary>
    (bool IsOwn, int Missing)? count;

    void OnTeamNearVictory(int team, int missing)
    {
        if (isCutShort) return;
        bool isOwn = team == HumanData.currentPlayerTeamID;
        if (count?.IsOwn == isOwn) Tell(); // fewer are missing than the notice said
        else AfterNews(() =>
        {
            if (!isCutShort && count != (isOwn, missing)) Tell(); // or it was told while this waited
        });

        void Tell()
        {
            Notice(WordsForMissing(isOwn, missing));
            count = (isOwn, missing);
            KeepCount();
        }
    }

    static string WordsForMissing(bool isOwn, int points) => $"{(isOwn ? "Fight_NearlyWon" : "Fight_NearlyLost")}|{points}";

    /// <summary>Two may fall one after the other, and fewer are missing before anybody has read it.</summary>
    void KeepCount()
    {
        if (!noticeObject.Active || count is not var (isOwn, said) || UIViewManager.Instance.GetUIView(UINames.UIFightScore) is not UIFightScore score) return;
        int missing = score.Missing(isOwn);
        if (missing >= said) return;
        if (missing > 0) _notice.Text = UITexts.Say(WordsForMissing(isOwn, missing));
        else noticeObject.Active = false;
        count = (isOwn, missing);
    }

    /// <summary>Everybody sees it fall, so it takes no other news away. Whoever only watches can't fetch it.</summary>
    void OnPowerPropComes(int type, float seconds)
    {
        if (!noticeObject.Active && !_preResultObject.Active) Notice("Fight_PowerComes");
    }

    /// <summary>In ice, as stone, in a bubble, under a hat or on the edge of the stage. The buttons look as usual, and hammering on them is no use; but it wakes a sleeper.</summary>
    void TellPlight()
    {
        var now = isAsleep ? null : PlightOf(LocalPlayer.Character);
        if (now == plight) return;
        if (now is not null) Notice(now, LongestPlight);
        else if (_notice.Text == UITexts.Say(plight!)) noticeObject.Active = false;
        plight = now;
    }

    static string? PlightOf(HumanController? player)
    {
        if (player is { IsStiff: true }) return "Fight_Stiff";
        if (player?.ContainStatus(BaseStatus.ssBubble) == true) return "Fight_Bubble";
        if (Stage.Dazzle > 0.5f) return "Fight_Blind";
        return player is not null && HangsOnEdge(player) ? "Fight_Hangs" : null;
    }

    /// <summary>Guests don't know what their hands hold; but with a rival or a prop in them one falls.</summary>
    static bool HangsOnEdge(HumanController player)
    {
        const float Edge = -0.2f, Falling = -2;
        var hips = player._interactionSystem.hips.ActingBody;
        return player.IsGrabbing() && hips.Position.Y < Edge && hips.Velocity.Y > Falling;
    }

    /// <summary>Nobody can move yet.</summary>
    void OnStartKickBall()
    {
        isBallDead = false;
        Notice("Fight_KickOff");
    }

    /// <summary>Also to those who are out for good and see the clock jump.</summary>
    void AnnounceOvertime(float seconds)
    {
        isCutShort = IsCutShort(seconds);
        var (shout, note) = WordsForOvertime(seconds);
        if (shout is not null)
        {
            suddenText.Text = UITexts.Say(shout);
            SwellAndFade(suddenDeathBanner, 1);
        }
        if (count is null) AfterNews(Tell);
        else Tell(); // the score still stands above

        void Tell() => Notice(note, isCutShort ? SecondsForWatchers : SecondsToReadWhy);
    }

    /// <summary>Whoever has just fallen reads first that they are out, or what it has cost them; and whoever watches, why the clock has jumped.</summary>
    void AfterNews(Action tell)
    {
        float left = (float)(readUntil - Clock.Time);
        if (noticeObject.Active && left > 0) CallAfter(left, () => AfterNews(tell)); // others may have waited, too
        else tell();
    }

    /// <summary>What robots among themselves would draw out.</summary>
    static bool IsCutShort(float seconds) => seconds < GameSettings.SUDDEN_DEATH_TIME_FOR_TEAMLIFE;

    static (string? Shout, string Note) WordsForOvertime(float seconds)
    {
        bool isEachAlone = SceneTree.FindAny<GameManagerDemo>() is { HasTwoCamps: false }; // there one more fall decides nothing
        if (IsCutShort(seconds)) return (null, isEachAlone ? "Fight_RobotsLeftAlone" : "Fight_RobotsLeft");
        if (isEachAlone) return (null, "Fight_LastSeconds");
        return UIFightData.RecentGameType switch
        {
            GameType.TeamFootBallMatch => ("Fight_Chance", "Fight_NextGoal"),
            GameType.TeamBounty => ("Fight_Chance", "Fight_NextStar"),
            GameType.TeamBombMatch => ("Fight_Chance", "Fight_NextLife"), // a bang takes one, too
            _ => ("Fight_Sudden", "Fight_SuddenNote"),
        };
    }

    /// <summary>Everybody should know, and nobody has to read it twice.</summary>
    void Notice(string text, float seconds = SecondsToReadNotice)
    {
        if (!IsOn) return; // while it closes it still hears the match
        count = null;
        readUntil = Clock.Time + Math.Min(seconds, SecondsToReadWhy);
        _notice.Text = UITexts.Say(text);
        SwellAndFade(noticeObject, seconds);
    }

    static void SwellAndFade(SceneObject banner, float seconds)
    {
        var group = StartAfresh(banner);
        banner.ScaleTo(1.2f, seconds).Then(() => group.FadeTo(0, 1).Then(() => banner.Active = false));
    }

    /// <summary>The last one may still fade.</summary>
    static CanvasGroup StartAfresh(SceneObject banner)
    {
        Tween.KillAll(banner);
        banner.Active = true;
        banner.LocalScale = Vector3.One;
        var group = banner.GetOrAdd<CanvasGroup>();
        group.Alpha = 1;
        return group;
    }
}
