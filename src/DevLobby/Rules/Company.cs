using System.Text.Json.Serialization;
using Google.Protobuf;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    /// <summary>Hears what the player is told, beside the client, which those who only live here don't have.</summary>
    [JsonIgnore]
    public Action<IMessage>? Heard { get; set; }

    /// <summary>Those who only live here have to sleep, too.</summary>
    [JsonIgnore]
    public bool IsAsleep { get; set; }
}

/// <summary>
/// The life of those who only live here, so that somebody who plays alone is written to, invited, followed and liked.
/// Whatever they do are requests like those of people, and the same rules answer them.
/// </summary>
sealed partial class Company
{
    const double Minute = 60;

    readonly LobbyRules lobby;
    readonly OpenInvitations invitations;

    public Company(LobbyRules lobby, OpenInvitations invitations)
    {
        this.lobby = lobby;
        this.invitations = invitations;
        foreach (var neighbour in lobby.Neighbours) neighbour.Heard = news => Hear(neighbour, news);
        lobby.Entered += person =>
        {
            person.Heard = news => Watch(person, news);
            person.IdleSince = Clock.RealTime;
            SpeakSoon("Talk", 20, Minute);
        };
        Sleep();
        FollowBack();
        PlayOn();
        Repeat(Minute, 4 * Minute, Chatter);
        Repeat(10 * Minute, 20 * Minute, BlowTrumpet);
        Repeat(10 * Minute, 20 * Minute, RiseToMetal);
        Repeat(5 * Minute, 10 * Minute, RiseWithinMetal);
        Repeat(4 * Minute, 20 * Minute, SendHeart);
        Repeat(10, 20, InviteIdle);
    }

    IEnumerable<Player> Awake => lobby.Neighbours.Where(neighbour => !neighbour.IsAsleep);

    IEnumerable<Player> People => lobby.Players.All.Where(player => player is { IsInvented: false, Session: not null });

    void Repeat(double soonest, double latest, Action action) => lobby.After(Between(soonest, latest), () =>
    {
        Repeat(Math.Max(soonest, Minute / 6), latest, action);
        if (lobby.Knobs.IsLively) action();
    });

    double Between(double soonest, double latest) => soonest + lobby.Chance.NextDouble() * (latest - soonest);

    void Later(double soonest, double latest, Action action) => lobby.After(Between(soonest, latest), action);

    Player? AnyOf(IEnumerable<Player> players) => players.ToArray() is { Length: > 0 } all ? all[lobby.Chance.Next(all.Length)] : null;

    Player? FriendOf(Player person) =>
        AnyOf(Awake.Where(neighbour => neighbour.Status == GameStatus.Online && AreFriends(neighbour, person)));

    static bool AreFriends(Player one, Player other) => one.Follows.ContainsKey(other.Account) && other.Follows.ContainsKey(one.Account);

    void Hear(Player neighbour, IMessage news)
    {
        if (!lobby.Knobs.IsLively || neighbour.IsAsleep) return;
        switch (news)
        {
            case SyncChatMsgResponse message: Listen(neighbour, message); break;
            case TeamChangeNotify: StartWhenReady(neighbour); break;
        }
    }

    void Watch(Player person, IMessage news)
    {
        if (!lobby.Knobs.IsLively || news is not GameOverNotify { Report: { } report }) return;
        FollowAfter(person, report);
        ClapAfter(person, report);
    }

    /// <summary>A third of them at a time, everybody at hours of their own; nobody in the middle of something.</summary>
    void Sleep()
    {
        const int shifts = 3, hours = 4;
        lobby.After(Minute, Sleep);
        foreach (var neighbour in lobby.Neighbours.Where(neighbour => neighbour is { Team: null, Match: null, Room: null }))
            neighbour.IsAsleep = lobby.Knobs.IsLively && (neighbour.Account[^1] + neighbour.Account[^2] + Clock.Now.Hour / hours) % shifts == 0;
    }

    /// <summary>Whoever was asleep when somebody followed them does so when they are awake.</summary>
    void FollowBack()
    {
        lobby.After(Minute, FollowBack);
        foreach (var neighbour in Awake)
            foreach (var fan in neighbour.Fans.Keys.Where(fan => !fan.IsInvented && !neighbour.Follows.ContainsKey(fan.Account)).ToArray())
                lobby.Handle(neighbour, new AcceptFollowApplyRequest { Account = fan.Account });
    }

    /// <summary>Also while nobody looks: profiles tell when their last match was, and a season begins for all at once.</summary>
    void PlayOn()
    {
        lobby.After(Minute, PlayOn);
        foreach (var neighbour in lobby.Neighbours)
            if (Past.GoOn(neighbour, lobby.Chance)) Mingle(neighbour);
    }

    /// <summary>A heart a day, and somebody new to follow each week: the rankings of today and this week would be empty without them.</summary>
    void Mingle(Player neighbour)
    {
        const int week = 7;
        var others = lobby.Neighbours.Where(other => other != neighbour).ToLookup(other => neighbour.Follows.ContainsKey(other.Account));
        if (AnyOf(others[true]) is { } liked) lobby.Handle(neighbour, new SupportRequest { Account = liked.Account });
        if (lobby.Chance.Next(week) > 0 || AnyOf(others[false]) is not { } stranger) return;
        // In place of another one who only lives here, or all would follow all in the end. People keep the fans that they have won.
        if (AnyOf(others[true]) is not { } left) return;
        lobby.Handle(neighbour, new CancelFollowRequest { Account = left.Account });
        neighbour.Follow(stranger);
    }

    /// <summary>One to three a day, from a friend.</summary>
    void SendHeart()
    {
        foreach (var person in People)
        {
            int wanted = 1 + (Clock.Now.DayOfYear + person.Account.Length + person.Account[^1]) % 3;
            int given = lobby.Neighbours.Sum(neighbour => person.Likes.GetValueOrDefault(neighbour.Account)?.TodayOn(Clock.Now) ?? 0);
            if (given < wanted && FriendOf(person) is { } friend) lobby.Handle(friend, new SupportRequest { Account = person.Account });
        }
    }

    /// <summary>One of the winners likes whoever had nobody else to clap, unless that one was the best: then nobody after a defeat, and every second time after a victory.</summary>
    void ClapAfter(Player person, GameReport report)
    {
        var others = lobby.Players.Find(report.RecordsMap.Keys).Where(player => player != person).ToList();
        if (report.RecordsMap.GetValueOrDefault(person.Account) is not { } own || others.Exists(player => !player.IsInvented)) return;
        if (own.Mvp && (own.Camp != report.WinCamp || lobby.Chance.Next(2) == 0)) return;
        var fan = AnyOf(others.Where(player => report.RecordsMap[player.Account].Camp == report.WinCamp && (person.Likes.GetValueOrDefault(player.Account)?.TodayOn(Clock.Now) ?? 0) == 0));
        if (fan is not null) Later(1, 3, () => lobby.Handle(fan, new SupportRequest { Account = person.Account }));
    }

    /// <summary>After one match in ten somebody who was in it wants to see them again. Each time it is a question between them and the next match; whom the room calls a robot has none.</summary>
    void FollowAfter(Player person, GameReport report)
    {
        var strangers = lobby.Players.Find(report.RecordsMap.Keys).Where(player => player.IsInvented && !player.Follows.ContainsKey(person.Account));
        var fan = AnyOf(strangers.Where(player => person.Room?.IsRobot(player) != true));
        if (fan is null || lobby.Chance.Next(10) > 0) return;
        Later(2, 4, () => lobby.Handle(fan, new AcceptFollowApplyRequest { Account = person.Account, Source = FollowSource.GameOver }));
    }
}
