using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using static Knockabout.Match.Rules.GameManager;

namespace Knockabout.Client.Screens;

/// <summary>
/// The winner's close-up is a picture: until the result nothing lies over it but who that is, the score, and what it means for the player.
/// </summary>
partial class UIFight
{
    public SceneObject duringFight = null!;
    public SceneObject outcomeObject = null!;
    public UIText outcomeText = null!;
    public SceneObject heroObject = null!;
    public UIText heroText = null!;

    void ShowWinners(GameState state)
    {
        bool isCloseUp = state == GameState.PreResult, isResult = state == GameState.Result;
        bool isPicture = isCloseUp || isResult && IsFromLobby; // the lobby's matches have other screens for their result
        var views = UIViewManager.Instance;
        Reveal(duringFight, !isPicture);
        Reveal(views.GetUIView(UINames.UIFightKillEvent)?.Owner, !isPicture);
        Reveal(views.GetUIView(UINames.UIFightScore)?.Owner, !isPicture || isCloseUp);
        Reveal(views.HudRoot, !isCloseUp && !isResult);
        outcomeObject.Active = isCloseUp;
        findObject.Active = Clock.Time - lastFind < SecondsFromFindToEnd; // the last score may also come after this
        (outcomeText.Text, outcomeText["tone"]) = Outcome;
    }

    static (string Text, string Tone) Outcome
    {
        get
        {
            bool isEachAlone = UIFightData.RecentGameType == GameType.Point; // where half of them win
            return UIFightData.BattleResult switch
            {
                GameManagerDemo.Won when isEachAlone => (UITexts.Say(PlaceOf(OwnScore) == 1 ? "Fight_FirstPlace" : "Fight_UpperHalf"), "sun"),
                GameManagerDemo.Won => (UITexts.Say("Fight_Victory"), "sun"),
                GameManagerDemo.Draw => (UITexts.Say("Fight_Draw"), "cream"),
                GameManagerDemo.ScoresTell => ("", "cream"), // who only watches hasn't lost
                _ when isEachAlone || !IsFromLobby => (UITexts.Say($"Fight_PlaceTaken|{PlaceOf(OwnScore)}"), "cream"), // the third of twelve hasn't either
                _ => (UITexts.Say("Fight_Defeat"), "sky"),
            };
        }
    }

    /// <summary>Whatever is only made transparent still hears the match.</summary>
    static void Reveal(SceneObject? part, bool isOn) => part?.GetOrAdd<CanvasGroup>().Alpha = isOn ? 1 : 0;
}
