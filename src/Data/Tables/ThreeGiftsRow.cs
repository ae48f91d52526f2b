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

    public (string Kind, int ID, int Count)[] Gifts => [(giftType1, giftID1, giftNum1), (giftType2, giftID2, giftNum2), (giftType3, giftID3, giftNum3)];
}
