using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Which jacket it is: others hang in the list, and new ones cost something.</summary>
public sealed class UIBadgeEquipTop : Component
{
    public UIText pageName = null!;
    public UIText totalLevel = null!;

    public void Open(UIPlayerBadgePage pageData) => (pageName.Text, totalLevel.Text) = (UIMessageBoxBadgePageItem.NameOf(pageData), $"{BadgeManager.LevelOf(pageData)}");

    void OnClickRename() => UIMessageBoxRenameBadgePage.Show(BadgeManager.currentPageData);

    /// <summary>A new one hangs in the list, ready to be worn.</summary>
    void OnClickAdd()
    {
        int next = Enumerable.Range(1, BadgeManager.TOTAL_BADGE_PAGE).FirstOrDefault(page => BadgeManager.Page(page).isLocked);
        if (next > 0) BadgeManager.BuyPage(this, next, () => UIMessageBoxBadgePage.Show()?.PointTo(next));
        else UIMessageBoxToast.Show($"Badge_AllPages|{BadgeManager.TOTAL_BADGE_PAGE}");
    }

    void OnClickTop() => UIMessageBoxBadgePage.Show();
}
