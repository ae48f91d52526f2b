using System.Text.Json.Serialization;
using Google.Protobuf;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    [JsonIgnore]
    public Room? Room { get; set; }

    /// <summary>With nobody, in no match and no queue.</summary>
    [JsonIgnore]
    public bool IsFree => this is { Team: null, Match: null, Room: null };
}

/// <summary>Friends who fight each other: three blue seats, then three red ones. It stays after a match.</summary>
sealed class Room(LobbyRules lobby, string id, WarType type, Player master) : ICompany
{
    public const int SideSize = 3;

    /// <summary>Whom the master has added to fill the seats. Friends who were invited are none, wherever they live.</summary>
    readonly HashSet<Player> robots = [];

    readonly HashSet<Player> ready = [];

    public string Id => id;

    public WarType Type => type;

    /// <summary>Who decides about arena, robots and start.</summary>
    public Player Leader { get; private set; } = master;

    public int FreePlaces => Seats.Count(seat => seat is null);

    /// <summary>By position.</summary>
    public Player?[] Seats { get; } = new Player?[2 * SideSize];

    public int SceneId { get; set; }

    /// <summary>Everybody sees the room, and nobody the last match's result.</summary>
    public bool IsComplete => People.All(player => player == Leader || ready.Contains(player));

    /// <summary>Whoever was invited, wherever they live.</summary>
    public IEnumerable<Player> Friends => Seats.OfType<Player>().Except(robots);

    public bool IsRobot(Player player) => robots.Contains(player);

    public IEnumerable<Player> People => Seats.OfType<Player>().Where(player => !player.IsInvented);

    public CustomRoomView View => new()
    {
        RoomId = id,
        Type = type,
        SceneId = SceneId,
        MasterAccount = Leader.Account,
        Members =
        {
            Seats.Index().Where(seat => seat.Item is not null).Select(seat => new CustomRoomMemberView
            {
                Position = seat.Index, Account = seat.Item!.Account, Name = seat.Item.Role.Name, HeadImage = seat.Item.Role.HeadImage, IsRobot = IsRobot(seat.Item),
                Ok = seat.Item.IsInvented || ready.Contains(seat.Item),
            }),
        },
    };

    public static Camp SideOf(int position) => position < SideSize ? Camp.Blue : Camp.Red;

    /// <summary>On the emptier side, so that two friends are rivals. None if the room is full.</summary>
    public int? FreeSeat() =>
        Enumerable.Range(0, Seats.Length).Where(position => Seats[position] is null).OrderBy(CrowdAt).Select(position => (int?)position).FirstOrDefault();

    public void Take(int position, Player player)
    {
        Seats[position] = player;
        player.Room = this;
    }

    /// <summary>Whoever is busy elsewhere sits here only by name.</summary>
    public void AddRobot(int position, Player player)
    {
        Seats[position] = player;
        if (player.IsFree) player.Room = this;
        robots.Add(player);
    }

    public void Free(Player player)
    {
        robots.Remove(player);
        Seats[Array.IndexOf(Seats, player)] = null;
        if (player.Room == this) player.Room = null;
        ready.Remove(player);
        if (player == Leader) Leader = People.FirstOrDefault(player);
    }

    public void SetReady(Player player, bool isReady)
    {
        if (isReady ? ready.Add(player) : ready.Remove(player)) TellChange();
    }

    /// <summary>After the match everybody has to come back first.</summary>
    public void Begin()
    {
        ready.Clear();
        TellChange();
    }

    public void Swap(int one, int other) => (Seats[one], Seats[other]) = (Seats[other], Seats[one]);

    public void Tell(IMessage message)
    {
        foreach (var player in People) player.Send(message);
    }

    public void TellChange() => lobby.TellNowAndThen(this, ICompany.Moment, () => Tell(new RoomChangeNotify { RoomView = View }));

    int CrowdAt(int position) => Seats.Index().Count(seat => seat.Item is not null && SideOf(seat.Index) == SideOf(position));
}
