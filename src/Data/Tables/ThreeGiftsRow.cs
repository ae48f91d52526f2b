namespace Knockabout.Data.Tables;

/// <summary>The columns of a row that gives up to three things.</summary>
public abstract class ThreeGiftsRow : GiftRow
{
    public string giftType2 = "";
    [RowOfKind(nameof(giftType2))] public int giftID2;
    public int giftNum2;
    public string giftType3 = "";
    [RowOfKind(nameof(giftType3))] public int giftID3;
    public int giftNum3;
}
