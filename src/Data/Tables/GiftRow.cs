namespace Knockabout.Data.Tables;

/// <summary>The columns of a row that gives something.</summary>
public abstract class GiftRow
{
    public string giftType1 = "";
    [RowOfKind(nameof(giftType1))] public int giftID1;
    public int giftNum1;
}
