using Knockabout.Data.Tables;

namespace Knockabout.Client.Stores;

/// <summary>A stack of one kind of thing in the bag.</summary>
/// <param name="id">Row of the item table.</param>
/// <param name="dynamicID">The lobby's name of this very stack; 0 where it has none.</param>
public sealed class UIPlayerItem(int id, long dynamicID = 0)
{
    int count;

    public int ID => id;

    public long DynamicID => dynamicID;

    public Item? itemData { get; } = ItemStaticData.GetItem(id);

    /// <summary>Never more than the player may own.</summary>
    public int Count
    {
        get => count;
        set => count = itemData is { quantityLimit: >= 0 } ? Math.Min(value, itemData.quantityLimit) : value;
    }

    /// <summary>What the lobby noted on it; for stamina, since when it comes back.</summary>
    public string attachData { get; set; } = "";

    /// <summary>How long a card that was used goes on working.</summary>
    public TimeSpan TimeLeft => itemData?.Buff is { } buff ? UIPlayerData.BaseData.BuffTimeLeft(buff) : TimeSpan.Zero;

    public PieceTypes GetPieceType => Kinds.GetPieceType(itemData?.typeParameter);
}
