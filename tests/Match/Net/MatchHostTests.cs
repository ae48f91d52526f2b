using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Net;
using Knockabout.Protocol;

namespace Knockabout.Match.Tests.Net;

/// <summary>A process that plays matches for people elsewhere, one after the other.</summary>
public sealed class MatchHostTests : FreshGame, IMatchOrder
{
    readonly List<string> reported = [];
    double lastOnTheWay;
    bool isReady;

    [Fact]
    public void Each_match_is_reported_once()
    {
        using var host = MatchHost.Open(this);
        foreach (string game in new[] { "first", "second" })
        {
            isReady = false;
            host.Prepare(new MatchResultNotify { GameId = game, RoomId = 1, SceneId = 501, Type = WarType.Rank });
            for (int tick = 0; !isReady && tick < 100; tick++) Loop.Tick();
            GameEvents.onHostedBattleOver?.Invoke(1, new GameReport());
        }
        Assert.Equal(["first", "second"], reported);
    }

    /// <summary>Else whoever orders matches and cuts their line would hold a process for each. A slow machine may load for a minute, though.</summary>
    [Fact]
    public void A_match_is_given_up_when_nobody_is_on_the_way_any_more()
    {
        using var host = MatchHost.Open(this);
        host.Prepare(new MatchResultNotify { GameId = "lonely", RoomId = 1, SceneId = 501, Type = WarType.Rank });
        for (int tick = 0; !isReady && tick < 100; tick++) Loop.Tick();
        host.Begin(new());
        for (int seconds = 0; seconds < 60; seconds += 20)
        {
            lastOnTheWay = Clock.RealTime;
            Loop.Run(20);
        }
        Assert.Empty(reported);
        Loop.Run(15);
        Assert.Equal(["lonely"], reported);
    }

    double IMatchOrder.LastOnTheWay => lastOnTheWay;
    bool IMatchOrder.Knows(string account, string proof) => false;
    void IMatchOrder.Ready() => isReady = true;
    void IMatchOrder.Over(GameReport report) => reported.Add(report.GameId);
}
