namespace Knockabout.DevLobby.Rules;

/// <summary>Lists that are read page by page, since some are very long.</summary>
static class Pages
{
    /// <summary>Rows that somebody gets at once, however many they ask for.</summary>
    public const int Longest = 50;

    /// <param name="number">Counted from 0.</param>
    public static IEnumerable<T> Page<T>(this IEnumerable<T> rows, int number, int size)
    {
        size = Math.Clamp(size, 0, Longest);
        return rows.Skip(Math.Max(0, number) * size).Take(size);
    }

    /// <summary>One from each address, then another one from each: nobody hides the others behind accounts of their own.</summary>
    public static IEnumerable<Player> InTurn(this IEnumerable<Player> people) =>
        people.GroupBy(player => player.Address).SelectMany(place => place.Index()).OrderBy(one => one.Index).Select(one => one.Item);
}
