using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

/// <summary>A day, a week and a season end while somebody looks at a screen.</summary>
public sealed class MidnightTests : FlowGame
{
    const int BeforeMidnight = 30;

    [Theory]
    [InlineData(UINames.UIRanking, 1)] // who has the most new fans today
    [InlineData(UINames.UIRoleMain, 1)] // a dance that was cheaper until now
    [InlineData(UINames.UINotice, 1)] // the last call of a season
    public void An_open_screen_shows_the_same_as_one_that_is_opened_then(string screen, int tab)
    {
        var midnight = TableDays.Move(TableDays.Date(TableDays.FirstDay), TableDays.Year(Clock.Now) + 1);
        Clock.Skip((midnight - Clock.Now).TotalSeconds - BeforeMidnight);
        Loop.Run(BeforeMidnight / 2); // the line was lost meanwhile
        Play.Until(() => NetworkManager.Instance is { IsLogin: true, IsReconnecting: false }, what: "the lobby");
        Lobby.Send(new AcceptFollowApplyRequest { Account = "QR9990" }); // on some days nobody else finds a fan
        TakeAnswers();
        var evening = Open(screen, tab);
        Play.For(BeforeMidnight);
        var night = Words(screen);
        Assert.NotEqual(evening, night);
        UIViewManager.Instance.DestroyUI(screen);
        Assert.Equal(Open(screen, tab), night);
    }

    [Theory]
    [InlineData(FlowPhase.Team, true)]
    [InlineData(FlowPhase.Search, false)] // the match is found and played all the same
    public void A_team_reads_that_its_party_game_has_closed_before_it_searches(FlowPhase phase, bool isTold)
    {
        UIFightPrepareData.FightType = WarType.Bomb;
        var team = (UIMatchTeam)UIViewManager.Instance.OpenUI(UINames.UIMatchTeam)!;
        UICommonData.GameType = FlowStage.Of(phase, WarType.Bomb, true);
        UIEntertainmentData.SetData(new() { SubViews = { new SubEntertainmentView { Id = 1, Type = WarType.Bomb, ValidWeekDays = "1", BeginTimes = "never", EndTimes = "13:00" } } });
        Loop.Tick();
        Assert.Equal(isTold, team.closed.Active);
    }

    static List<string> Open(string screen, int tab)
    {
        UIViewManager.Instance.OpenUI(screen)!.Owner.GetAllInChildren<ButtonToggle>()[tab].isOn = true;
        TakeAnswers();
        return Words(screen);
    }

    /// <summary>Answers take the machine's time and not the game's, whose second may pass before they come.</summary>
    static void TakeAnswers()
    {
        for (double end = Clock.RealTime + 1; Clock.RealTime < end; Loop.Tick()) Thread.Sleep(2);
    }

    static List<string> Words(string screen) => [.. UIViewManager.Instance.GetUIView(screen)!.Owner.GetAllInChildren<UIText>().Select(text => text.Text)];
}
