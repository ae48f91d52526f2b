using Knockabout.Client.Screens;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Client.Voice;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Net;
using Knockabout.Match.Presentation;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Tests.Screens;

/// <summary>What belongs to a match ends with it, or the next one begins with the last one's bodies.</summary>
public sealed class EndOfMatchTests : FlowGame
{
    /// <summary>What may differ afterwards, and why.</summary>
    static readonly string[] mayStay =
    [
        // Each way into a match sets them anew.
        "HumanData.current", "UISinglePlayerData.mapID", "UISinglePlayerData.localPractice", "LessonFlow.nextPart", "UICommonData.GameServer",
        "UIFightPrepareData.ViewFightType",
        // The lobby may order it once more, and each change of what the player has sets the gain anew.
        "LocalMatch.lastOrder", "UIPlayerData.LatestGain",
        // The lobby may not have heard that the player left, and would have them back. The next match forgets it.
        "FlowScreens.matchLeft",
        // Numbers that must not come twice.
        "HumanData.effectUID", "GameMultiSesssionModel.cid", "GameMultiSesssionModel.managersMade",
        // What the player chose, what was learnt from a table, when a sound was heard.
        "UIFightPrepareData.FightType", "StatusManager.relations", "UISounds.heardAt", "AnalyticsManager.session",
    ];

    [Theory]
    [InlineData(MatchKind.Lesson)]
    [InlineData(MatchKind.Practice)]
    [InlineData(MatchKind.Party)]
    [InlineData(MatchKind.Robots)]
    [InlineData(MatchKind.Online)]
    public void Nothing_of_a_match_stays_when_its_player_is_back_in_the_lobby(MatchKind kind)
    {
        using var pace = kind == MatchKind.Online ? Loop.Add(Phase.End, () => Thread.Sleep(20)) : null; // the other process lives by the clock on the wall
        SceneTree.Create("IngameSoundManager").Add<IngameSoundManager>(); // both serve the whole evening, from their first use on
        VoiceServiceTools.Init();
        Loop.Run(1);
        var before = Statics.Read();
        Enter(kind);
        Loop.Run(2);
        Assert.Equal(kind, UIFightData.Kind);
        Leave(kind);
        AwaitLobby();
        Loop.Run(1);
        Assert.Equal(MatchKind.None, UIFightData.Kind);
        Assert.Empty(from field in Statics.Read()
                     where before[field.Key] != field.Value && !mayStay.Any(field.Key.Contains)
                     select $"{field.Key} was {before[field.Key]} and is {field.Value}");
    }

    /// <summary>
    /// Their arena stood there empty, on a busy machine for a second. Whoever still looked for the way back was asked over the results about a lost line,
    /// or refused by the host and never saw them.
    /// </summary>
    [Theory]
    [InlineData(GameManager.GameState.PreResult, false)]
    [InlineData(GameManager.GameState.Combat, true)]
    public void Winners_of_a_match_elsewhere_cheer_until_the_results_are_there_for_those_who_saw_its_end(GameManager.GameState seen, bool isLeftAtOnce)
    {
        Server.Knobs.IsOnline = true;
        Press("quickStartObject");
        Await(UINames.UIMatchConfirm, "_okButton");
        Press("_okButton");
        TakePuppet();
        Play.Until(() => GameNetworkManager.Current?.Client is not null, what: "the match");
        UIFightData.GameState = seen;
        var winner = SceneTree.Create("winner");
        NetworkIdentity.Give(winner, NetworkIdentity.Player);
        bool isEmpty = false;
        using (Loop.Add(Phase.Messages, () => isEmpty |= SceneTree.ActiveScene != SceneMgr.LobbyScene && !winner.Exists())) Await(UINames.UIRankChange, "_background");
        Assert.Equal((isLeftAtOnce, false), (isEmpty, winner.Exists()));
    }

    void Enter(MatchKind kind)
    {
        switch (kind)
        {
            case MatchKind.Lesson:
                UIViewManager.Instance.OpenUI(UINames.UITutorialChoose);
                Loop.Tick();
                Press("propButton");
                Play.Until(() => IsOpen(UINames.UITutorialFight), what: "the lesson");
                break;
            case MatchKind.Practice:
                ((UIFightChoose)UIViewManager.Instance.OpenUI(UINames.UIFightChoose)!).OnClickExercise();
                Play.Until(() => IsOpen(UINames.UIFightLocalPractice), what: "the practice");
                break;
            case MatchKind.Party:
                UIViewManager.Instance.OpenUI(UINames.UIFightChoose);
                Loop.Tick();
                Press("soloButton");
                Play.Until(() => SceneTree.FindAny<UIMainChoose>() is { UIChoose.Active: true }, what: "the choice of puppets");
                Press("playButton");
                Play.Until(() => UIFightData.GameState == GameManager.GameState.Combat, what: "the fight");
                break;
            default:
                Server.Knobs.IsOnline = kind == MatchKind.Online;
                if (kind == MatchKind.Online) Server.Knobs.MatchProgram = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "Knockabout.exe" : "Knockabout");
                Press("quickStartObject");
                Await(UINames.UIMatchConfirm, "_okButton");
                Press("_okButton");
                TakePuppet();
                AwaitFight(seconds: 300); // a process of its own begins, and the machine may be busy
                break;
        }
    }

    static void Leave(MatchKind kind)
    {
        if (kind == MatchKind.Practice) SceneTree.FindAny<UIFightLocalPractice>()!.Owner.GetInChildren<UIButton>()!.Click();
        else Tap(Key.Escape);
        Loop.Run(0.2);
        if (kind is not (MatchKind.Practice or MatchKind.Lesson)) Press("leaveButton");
        Press("rightButton");
        if (kind != MatchKind.Party) return;
        Await("UIMessageBoxPoster", "anywhere");
        Press("anywhere");
        Play.Until(() => SceneTree.FindAny<UIMainChoose>() is { UIChoose.Active: true }, what: "the choice of puppets");
        Press("backButton");
        Await(UINames.UIFightChoose, "soloButton");
        Loop.Run(1.5); // nobody is through all these screens within a second
        Tap(Key.Escape);
    }

    static void Tap(Key key)
    {
        Devices.Post(new KeyEvent(key, true));
        Devices.Post(new KeyEvent(key, false));
        Loop.Tick();
    }
}
