using System.Net;
using System.Text.Json.Serialization;
using Google.Protobuf;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

enum MatchStage
{
    Search,
    Confirm,
    Pick,
    Fight,
}

sealed partial class Player
{
    [JsonIgnore]
    public Match? Match { get; set; }

    /// <summary>The arena of the match before.</summary>
    [JsonIgnore]
    public int LastScene { get; set; }

    /// <summary>Friends in the latest match, on whichever side.</summary>
    public HashSet<string> CameWith { get; set; } = [];
}

/// <summary>Somebody's place in a match.</summary>
sealed class Seat(Player player)
{
    public Player Player => player;
    public Camp Camp { get; set; }
    public bool HasConfirmed { get; set; }
    public int PuppetId { get; set; }

    /// <summary>Friends who come along with their team are seen on its stage.</summary>
    public int Shown => !IsBorrowed && player.Team is { } team ? team.PuppetOf(player) : player.Role.ShowPuppet;

    /// <summary>The puppet with which people will come unless they choose another.</summary>
    public int Likely => PuppetId == 0 && !IsRobot ? Shown : PuppetId;

    /// <summary>Comes along into the match.</summary>
    public int PropId { get; set; }

    public bool IsReady { get; set; }

    /// <summary>Was in the match itself at some time.</summary>
    public bool HasCome { get; set; }

    public int VoiceId { get; set; }

    /// <summary>Plays by itself: an invented player, or one who left after the choice of puppets had begun.</summary>
    public bool IsRobot { get; set; } = player.IsInvented;

    /// <summary>Has left the fight itself, and wants to know how it ends.</summary>
    public bool HasForfeited { get; set; }

    /// <summary>What their profile says of it, if it was ranked.</summary>
    public BattleResultInfo? ForfeitedMatch { get; set; }

    /// <summary>What the others hear is no business of theirs any more.</summary>
    public bool HasLeft => IsRobot && !player.IsInvented;

    /// <summary>Has something else to do at the same time, and is in this match only by name.</summary>
    public bool IsBorrowed { get; init; }

    public PreMatchView Confirmation => new()
    {
        Account = player.Account,
        Name = player.Role.Name,
        HeadImage = player.Role.HeadImage,
        HeadBorder = player.Role.HeadFrame,
        Ok = HasConfirmed,
        Camp = Camp,
    };

    public BattlePuppetView Choice => new()
    {
        Account = player.Account,
        RoleName = player.Role.Name,
        PuppetId = PuppetId,
        PuppetSelected = PuppetId != 0,
        Ready = IsReady,
    };

    /// <param name="robotLevel">How well it plays if nobody steers it.</param>
    public RoleBattleInitView Start(int robotLevel) => new()
    {
        Account = player.Account,
        RoleName = player.Role.Name,
        PuppetId = PuppetId,
        SkinView = player.Puppet(PuppetId)?.SkinView ?? new(),
        ActionId = player.Puppet(PuppetId)?.ActionId ?? 0,
        Camp = Camp,
        HappyTiger = IsRobot ? robotLevel : 0,
        InitItemId = PropId,
        BadgeLevels = player.BadgeLevels(PuppetId),
    };
}

/// <summary>A match from the search for opponents to its result, as the lobby sees it.</summary>
sealed class Match(int number, WarType type)
{
    const int GoodRobot = 5;

    MapPool? pool;
    bool isForBeginner;
    double stageStart = Clock.RealTime;
    double stageSeconds;

    /// <summary>Where the first of its people is.</summary>
    public IPAddress? Orderer => Seats.Find(seat => !seat.Player.IsInvented)?.Player.Address;

    public string Id => $"G{number}";
    public int RoomId => number;
    public WarType Type => type;
    public int SceneId { get; private set; }
    public List<Seat> Seats { get; } = [];

    /// <summary>Friends have settled who fights whom, and free places stay free.</summary>
    public bool IsArranged { get; set; }

    public MatchStage Stage { get; private set; }

    /// <summary>Its arena stands, and everybody was told to come.</summary>
    public bool HasBegun { get; set; }

    /// <summary>The process that plays it, from the moment on when everybody is known.</summary>
    public MatchHost? Host { get; set; }

    /// <summary>Seconds since the stage began.</summary>
    public double Waited => Clock.RealTime - stageStart;

    int SecondsLeft => Math.Max(0, (int)Math.Ceiling(stageStart + stageSeconds - Clock.RealTime));

    public void Enter(MatchStage stage, double seconds) => (Stage, stageStart, stageSeconds) = (stage, Clock.RealTime, seconds);

    /// <summary>As those who play know it: first matches are ranked ones with easier rules.</summary>
    WarType Rules => type == WarType.Rank && isForBeginner ? WarType.RankNoviciate : type;

    /// <summary>Settles the arena, and with it how good the robots are.</summary>
    /// <param name="hasBeginner">For whom the rules are easier, and so for all.</param>
    public void Place(MapPool place, int sceneId, bool hasBeginner = false) => (pool, SceneId, isForBeginner) = (place, sceneId, hasBeginner);

    public Seat? SeatOf(Player player) => Seats.Find(seat => seat.Player == player);

    public void Tell(IMessage message) => Tell(_ => message);

    public void Tell(Func<Seat, IMessage> message)
    {
        foreach (var seat in Seats.Where(seat => !seat.HasLeft)) seat.Player.Send(message(seat));
    }

    public BeginMatchNotify SearchView => new() { GuessSeconds = (int)Math.Ceiling(stageSeconds), WaitSeconds = (int)Waited };

    public PreMatchResultNotify ConfirmView => new()
    {
        GameId = Id,
        RemainSeconds = SecondsLeft,
        Players = { Seats.ToDictionary(seat => seat.Player.Account, seat => seat.Confirmation) },
    };

    /// <summary>The room, with the reader's own side. It names no machine, since the match runs on the lobby's.</summary>
    public MatchResultNotify RoomView(Seat reader)
    {
        var side = Seats.Where(seat => seat.Camp == reader.Camp).ToList();
        return new()
        {
            Port = Host?.Port ?? 0,
            SceneId = SceneId,
            RemainSeconds = Stage == MatchStage.Pick ? SecondsLeft : 0,
            Members = { side.ToDictionary(seat => seat.Player.Account, seat => seat.Choice) },
            Type = Rules,
            GameId = Id,
            VoiceMembers = { side.Where(seat => seat.VoiceId != 0).ToDictionary(seat => seat.Player.Account, seat => seat.VoiceId) },
            Camp = reader.Camp,
            RoomId = RoomId,
        };
    }

    /// <summary>The room for its host: what to load, and for whom.</summary>
    public MatchResultNotify HostView => new() { SceneId = SceneId, Type = Rules, GameId = Id, RoomId = RoomId };

    public IEnumerable<RoleBattleInitView> Fighters => Seats.Select(seat => seat.Start(LevelOf(seat)));

    /// <summary>
    /// Where all people are on one side, good robots help them. Their rivals are gentler for each friend who has taken the place of a good robot,
    /// and for each match that the people have lost in a row, so that nobody loses all evening.
    /// </summary>
    int LevelOf(Seat robot)
    {
        var people = Seats.FindAll(seat => !seat.IsRobot);
        if (people.Count == 0) return pool!.robotLevel;
        bool areTogether = people.TrueForAll(person => person.Camp == people[0].Camp);
        if (people.Exists(person => person.Camp == robot.Camp)) return areTogether ? GoodRobot : pool!.robotLevel;
        return Math.Max(1, pool!.robotLevel - (areTogether ? people.Count - 1 : 0) - people.Min(person => person.Player.LostInARow));
    }

    public InitPlayerNotify FightView => new() { GameId = Id, RoomId = RoomId, Players = { Fighters } };

    /// <summary>They show it, or could still choose it.</summary>
    public int HowManyWant(int puppet) => Seats.Count(seat => seat.IsRobot ? seat.Shown == puppet : seat.Player.CanPlay(puppet));

    /// <summary>Who hasn't chosen plays their favourite. Friends who were asked along stand on their team's stage as that afterwards, like everybody.</summary>
    public void ChooseFor(Seat seat)
    {
        if (seat.PuppetId != 0) return;
        seat.PuppetId = FavouriteOf(seat);
        if (seat is { IsBorrowed: false, Player: { IsInvented: true, Team: { } team } friend }) team.NotePuppet(friend, seat.PuppetId);
    }

    /// <summary>
    /// The puppet that somebody plays who doesn't choose: the one they show. Robots rather take what nobody has yet, and
    /// best what nobody else could still choose. Friends who were asked along keep the one by which they are known, unless somebody
    /// else has it.
    /// </summary>
    int FavouriteOf(Seat seat)
    {
        int shown = seat.Shown;
        if (!seat.IsRobot) return shown;
        bool isGuest = seat.Player is { Team: not null } or { Room: not null };
        return Util.ToNumbers(pool!.robotRole).OrderBy(role => Seats.Count(other => other.Likely == role)).ThenByDescending(role => isGuest && role == shown)
            .ThenBy(role => Seats.Count(other => !other.IsRobot && other.Player.CanPlay(role))).ThenByDescending(role => role == shown).FirstOrDefault(shown);
    }

    /// <summary>Only what belongs to the stage, as of now.</summary>
    public MatchView ViewFor(Player player)
    {
        var view = new MatchView();
        if (Stage == MatchStage.Search) view.MatchingMsg = SearchView;
        if (Stage == MatchStage.Confirm) view.ConfirmMsg = ConfirmView;
        if (Stage >= MatchStage.Pick) view.RoomMsg = RoomView(SeatOf(player)!);
        if (HasBegun) view.GameMsg = FightView;
        return view;
    }
}
