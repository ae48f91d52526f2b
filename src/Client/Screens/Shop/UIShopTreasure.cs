namespace Knockabout.Client.Screens;

/// <summary>The page of the treasures, of which only the chests have contents yet.</summary>
public sealed class UIShopTreasure : UIShopBase
{
    public UIShopChest shopChest = null!;

    /// <param name="flag">Begins at the top.</param>
    public void Open(bool flag)
    {
        Owner.Active = true;
        shopChest.Open(flag);
        ShowView();
    }

    public override void Close()
    {
        base.Close();
        shopChest.Close();
    }
}
