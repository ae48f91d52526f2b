using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Lessons;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>The way into a lesson, and back to the lobby.</summary>
public static class LessonFlow
{
    /// <summary>Whom the first lesson is about, and who moves in after it.</summary>
    const int Mochi = 10002;

    static int nextPart;

    static UIViewManager Views => UIViewManager.Instance;

    /// <summary>Newcomers learn to walk first. Whoever knows it from another lobby would think that all they have there is lost.</summary>
    public static void Welcome()
    {
        UICommonData.IsFirstTutorial = true;
        if (!PlayerPrefsManager.HasLearnt) Enter(TutorialManager.FirstSteps);
        else UIMessageBox.Show("Tutorial_Known", "Tutorial_KnownYes", "Tutorial_KnownNo", null, null, answer =>
        {
            if (answer == DialogResult.Confirm) Graduate();
            else Enter(TutorialManager.FirstSteps);
        });
    }

    /// <param name="part">1 to 3, or the step to begin with.</param>
    public static void Enter(int part)
    {
        nextPart = part;
        UICommonData.GameType = EGameType.Tutorial;
        Clear();
        NetworkEventManager.OnClientReady -= Begin;
        NetworkEventManager.OnClientReady += Begin;
        SceneMgr.Instance.GotoTutorial();
    }

    /// <summary>In the middle of it: nothing has been learnt.</summary>
    public static void Leave() => Return(() => Views.OpenUI(UINames.UIMain));

    /// <summary>Nobody skips the first lesson, but one that can't begin would keep the newcomer from the game for ever.</summary>
    public static void GiveUp()
    {
        if (UICommonData.IsFirstTutorial) Graduate();
        else Leave();
    }

    /// <summary>The curtain opens on a lawn that is there.</summary>
    static void Begin()
    {
        NetworkEventManager.OnClientReady -= Begin;
        if (UICommonData.GameType != EGameType.Tutorial) return; // the player has gone elsewhere meanwhile
        Views.ClearUI();
        Views.OpenUI(UINames.UITutorialFight);
        UICommonData.CharacterID = Mochi;
        TutorialEvents.OnExit += Finish;
        TutorialManager.Asked += Ask;
        Templates.Create("Tutorial/TutorialManager").Get<TutorialManager>()!.StartTutorial(nextPart, UICommonData.IsFirstTutorial);
        UsageReports.BeginLesson();
    }

    static void Finish()
    {
        UsageReports.FinishLesson();
        if (!UICommonData.IsFirstTutorial)
        {
            Leave();
            return;
        }
        Graduate();
    }

    static void Graduate()
    {
        (UICommonData.IsFirstTutorial, PlayerPrefsManager.HasLearnt) = (false, true);
        Loop.Guard(() => NewbieGuideManager.SendNewbieGuideProcessToServer(NewbieGuideStep.FirstTutorial));
        Return(IntroduceMochi);
    }

    static void IntroduceMochi()
    {
        UIPlayerData.NewRoleQueue.Enqueue(Mochi);
        Views.OpenUI(UINames.UIGetNewRole);
        UIGetNewRole.After(() => Views.OpenUI(UINames.UIMain));
    }

    static void Return(Action open)
    {
        Clear();
        SceneMgr.Instance.AfterTutorial(() =>
        {
            UICommonData.GameType = EGameType.Lobby;
            Views.ClearUI();
            UIEvents.OnSetLobbyCamera.RaiseAll();
            open();
        });
    }

    static void Clear()
    {
        TutorialEvents.OnExit -= Finish;
        TutorialManager.Asked -= Ask;
        TutorialEvents.OnClearTutorial.RaiseAll();
        Views.ClearUI();
        Views.OpenUI(UINames.UITutorialLoading);
    }

    /// <summary>A step of the lesson asks: text, yes, no, title, and the step for either answer.</summary>
    static void Ask(LessonCommand question, Action<int> enter)
    {
        var words = question.Arguments;
        UIMessageBox.Show(words[0], words[1], words[2], words[3], null, answer =>
        {
            if (answer is DialogResult.Confirm or DialogResult.Cancel) enter(question.Whole(answer == DialogResult.Confirm ? 4 : 5));
        });
    }
}
