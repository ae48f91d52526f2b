namespace Knockabout.Data.Tables;

/// <summary>The patches from which a puppet or a skin is sewn.</summary>
/// <param name="Count">-1 where the table doesn't say.</param>
public sealed record Pieces(int ItemID, int Count)
{
    /// <summary>Null for what isn't sewn.</summary>
    public static Pieces? Parse(UnlockTypes unlock, string parameter)
    {
        if (unlock != UnlockTypes.Item || parameter.Split(',') is not [var item, var count]) return null;
        if (!int.TryParse(item, out int itemID)) return null;
        return new Pieces(itemID, int.TryParse(count, out int number) ? number : -1);
    }
}
