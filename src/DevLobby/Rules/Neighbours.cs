using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;

namespace Knockabout.DevLobby.Rules;

/// <summary>Thirty players who only live here, so that lists, rankings, teams and matches are never empty.</summary>
static class Neighbours
{
    /// <summary>Of everybody who is new.</summary>
    public const int FirstFriends = 4;

    /// <summary>In degrees, around whoever looks for them. People tell only their province, so nobody is next door.</summary>
    const float Spread = 1.6f;

    const float GreetingSeconds = 2.9f;

    /// <summary>Each has a Chinese one before it, in content/Texts/company.tsv.</summary>
    static readonly string[] names =
    [
        "Biscuit", "Marlow", "Pippin", "Juniper", "Otto", "Clementine", "Figaro", "Noodle", "Wren", "Bartholomew",
        "Tilly", "Sprocket", "Maple", "Gus", "Peaches", "Rollo", "Saffron", "Dumpling", "Hazel", "Monty",
        "Olive", "Waffles", "Ziggy", "Poppy", "Barnaby", "Pickle", "Luna", "Crumpet", "Felix", "Bobbin",
    ];

    static readonly string[] girls = ["Juniper", "Clementine", "Wren", "Tilly", "Maple", "Peaches", "Saffron", "Hazel", "Olive", "Poppy", "Luna", "Crumpet"];

    static readonly string[] accounts = [.. names.Select((_, i) => $"QR{PlayerBook.LastInvented - names.Length + 1 + i}")];

    /// <summary>One in so many says nothing of themselves. The others have mottos of their own, from Company_Sign1 on.</summary>
    const int Silent = 4;

    /// <summary>Some of them say hello to their visitors, by files in content/Sounds/greetings.</summary>
    static readonly string[] voices = ["Rusk", "Mochi", "Plop", "Hugs", "Adun"];

    /// <summary>Those that robots can play. A pack may name some that there aren't.</summary>
    static int[] Puppets => [.. Util.ToNumbers(MapPoolStaticData.GetMapPoolByID(MapPoolStaticData.CustomRooms)?.robotRole ?? "").Where(role => RoleStaticData.GetRoleByID(role) is not null)];

    /// <summary>They are always the same at first, so only those who have done something since are kept in files. Older files hold mottos that several shared.</summary>
    public static void MoveIn(PlayerBook players)
    {
        if (Puppets.Length == 0) return; // a table is broken, and has said so
        for (int i = 0; i < names.Length; i++)
        {
            if (players.Find(accounts[i]) is { } known) known.Signature = MottoOf(i);
            else players.Add(Invent(i));
        }
    }

    static string MottoOf(int i) => i % Silent > 0 ? $"Company_Sign{i - i / Silent}" : "";

    public static Player Invent(int i)
    {
        var player = Invent(accounts[i], names[i], new Random(i));
        Befriend(player, new Random(i));
        player.Signature = MottoOf(i);
        if (i % (names.Length / voices.Length) == 0) (player.Greeting, player.GreetingSeconds) = (voices[i * voices.Length / names.Length], GreetingSeconds);
        player.IsChanged = false;
        return player;
    }

    static Player Invent(string account, string name, Random chance)
    {
        var player = Newcomer.Make(account, name, isInvented: true);
        int favourite = Puppets[chance.Next(Puppets.Length)];
        player.Welcome(favourite);
        player.TakeChanges();

        var role = player.Role;
        player.Show(favourite);
        role.Sex = girls.Contains(name) ? Sex.Female : Sex.Male;
        role.Level = chance.Next(2, 28);
        role.PvpLevel = player.BestRank = chance.Next(1, 13);
        role.PvpStar = chance.Next(4);
        Past.Play(player, chance);
        (player.Longitude, player.Latitude) = ((chance.NextSingle() - 0.5f) * Spread, (chance.NextSingle() - 0.5f) * Spread);
        return player;
    }

    /// <summary>Some make friends with whoever is new, so that nobody has to play alone, and some would like to.</summary>
    public static void Greet(Player newcomer, Player[] everybody)
    {
        const int admirers = 2;
        Player[] neighbours = [.. everybody.Where(player => player.IsOnline)];
        Random.Shared.Shuffle(neighbours);
        foreach (var friend in neighbours.Take(FirstFriends))
        {
            friend.Follow(newcomer);
            newcomer.Follow(friend);
            friend.IsChanged = true;
        }
        foreach (var admirer in neighbours.Skip(FirstFriends).Take(admirers))
        {
            admirer.Follow(newcomer);
            newcomer.Applicants.Add(admirer.Account);
            admirer.IsChanged = true;
        }
    }

    static void Befriend(Player player, Random chance)
    {
        foreach (var other in chance.GetItems(accounts, 6).Distinct())
        {
            if (other == player.Account) continue;
            player.Follows[other] = new(Stamp.Of(Past.Moment(chance)));
            player.Likes[other] = Past.Hearts(chance);
        }
    }
}
