namespace Knockabout.DevLobby.Rules;

/// <summary>Thirty players who only live here, so that lists, teams and matches are never empty.</summary>
static class Neighbours
{
    static readonly string[] names =
    [
        "Biscuit", "Marlow", "Pip", "Juniper", "Otto", "Clementine", "Figaro", "Noodle", "Wren", "Bartholomew",
        "Tilly", "Sprocket", "Maple", "Gus", "Peaches", "Rollo", "Saffron", "Dumpling", "Hazel", "Monty",
        "Olive", "Waffles", "Ziggy", "Poppy", "Barnaby", "Pickle", "Luna", "Crumpet", "Felix", "Button",
    ];

    public static void MoveIn(PlayerBook players)
    {
        for (int i = 0; i < names.Length; i++)
        {
            var account = $"QR{PlayerBook.LastInvented - names.Length + 1 + i}";
            if (players.Find(account) is null) players.Add(Newcomer.Make(account, names[i], isInvented: true));
        }
    }
}
