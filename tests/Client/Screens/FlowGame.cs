using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;
using Knockabout.Match.Lessons;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Toybox;

namespace Knockabout.Client.Tests.Screens;

/// <summary>The whole game with a lobby, without a window: a player who has just come in.</summary>
public abstract class FlowGame : LobbyGame
{
    protected FlowGame()
    {
        Toys.Register();
        Devices.ScreenSize = new(1920, 1080);
        Luck.Source = new Random(1); // or a test fails once in a hundred runs
        Knockabout.Data.Helpers.PlayerPrefsManager.SettingLanguage = 10;
        LoginDriver.AccountServer = $"127.0.0.1:{Server.Port}";
        Server.Knobs.TeachesNewcomers = TeachesNewcomers;
        Server.Knobs.Purse = Purse;
        SceneTree.Load("Account");
        if (TeachesNewcomers) Play.Until(() => TutorialManager.Exists, what: "the first lesson");
        else AwaitLobby();
    }

    /// <summary>Whoever has learnt nothing yet begins with a lesson instead of the lobby.</summary>
    protected virtual bool TeachesNewcomers => false;

    /// <summary>Coins and gems from the start.</summary>
    protected virtual int Purse => 0;

    protected static string Me => UIPlayerData.BaseData.UID;

    protected static EGameType Stage => UICommonData.GameType;

    protected static string Toast => SceneTree.FindAny<UIMessageBoxToast>()?.message?.Text ?? "";

    public override void Dispose()
    {
        UIViewManager.Instance.ClearUI();
        NetworkManager.Instance.IsLogin = false;
        NetworkManager.Instance.CloseNet();
        UIDataManager.ResetData();
        PreloadManager.GiveBackFight();
        base.Dispose();
    }

    protected static bool IsOpen(string screen) => UIViewManager.Instance.IsViewOpen(screen);

    protected static void AwaitLobby() => Await(UINames.UIMain, "quickStartObject");

    /// <summary>Until that screen is there and its button can be pressed.</summary>
    protected static void Await(string screen, string button, double seconds = 40) =>
        Play.Until(() => IsOpen(screen) && Find(button) is { } found && found.Interactable && IsFree(found), seconds, screen);

    protected static void Press(string button)
    {
        var found = Find(button);
        Assert.True(found is not null, $"{button} is not on the screen");
        found.Click();
        Loop.Tick();
    }

    /// <summary>From the choice of puppets into the match.</summary>
    protected static void TakePuppet()
    {
        Play.Until(() => IsOpen(UINames.UISelectRole));
        Loop.Run(0.1); // until the list has laid out its faces
        Await(UINames.UISelectRole, "iconImage");
        Press("iconImage");
        Await(UINames.UISelectRole, "okButton");
        Press("okButton");
    }

    protected static void AwaitFight(double seconds = 30) => Play.Until(() => UICommonData.IsInGame && IsOpen(UINames.UIFight), seconds, "the fight");

    /// <summary>The bell rings early, and the player's side has won.</summary>
    protected static void EndFight()
    {
        AwaitFight();
        NetworkEventManager.onClientPlayerBattleResult?.Invoke(UISinglePlayerData.Group, Me, 2, false);
    }

    protected static void LeaveResults(string by = "_returnButton")
    {
        Await(UINames.UIRankChange, "_background");
        Press("_background");
        Await(UINames.UIFightResultAward, "nextButton");
        LeaveAward(by);
    }

    /// <summary>By the chest, if there is one, which nobody can press away at once.</summary>
    protected static void LeaveAward(string by = "_returnButton")
    {
        Press("nextButton");
        if (IsOpen(UINames.UIGetNewBox))
        {
            Loop.Run(1.1);
            Press("_background");
        }
        Await(UINames.UIFightRankResult, by);
        Press(by);
    }

    protected static UIButton? Find(string name) => SceneTree.FindObject(name)?.Get<UIButton>();

    /// <summary>The line breaks before the answer, and is mended.</summary>
    protected void LoseAnswerTo(Action question)
    {
        Server.Knobs.AnswerDelay = 1;
        question();
        Play.For(0.3);
        Server.Cut(Me);
        Server.Knobs.AnswerDelay = 0;
        Play.Until(() => !NetworkManager.Instance.IsConnected, what: "the cut");
        Play.Until(() => NetworkManager.Instance is { IsConnected: true, IsLogin: true }, what: "the line");
    }

    static bool IsFree(UIButton button) => button.Owner.GetInParents<CanvasGroup>() is not { interactable: false };
}
