using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A jacket in the list.</summary>
public sealed class UIMessageBoxBadgePageItem : Component
{
    const float NotYet = 0.35f;

    public UIImage wornLight = null!;
    public SceneObject shirt = null!;
    public UIText totalLevel = null!;
    public UIText pageName = null!;
    public SceneObject editing = null!;
    public SceneObject edit = null!;
    public UIItemPrice unlock = null!;
    public UIButton rename = null!;
    public UIButton detail = null!;

    UIPlayerBadgePage? page;

    UIMessageBoxBadgePage Box => Owner.GetInParents<UIMessageBoxBadgePage>()!;

    /// <summary>One without a name of its own is called by its number.</summary>
    public static string NameOf(UIPlayerBadgePage page) => page.isLocked || page.name == $"{page.index}" ? UITexts.Say("徽章页") + page.index : ChatText.Plain(page.name);

    public void Open(UIPlayerBadgePage page)
    {
        this.page = page;
        bool isWorn = page.index == BadgeManager.currentBadgePage;
        int level = BadgeManager.LevelOf(page);
        (totalLevel.Text, pageName.Text) = ($"{level}", NameOf(page));
        totalLevel.Owner.Active = rename.Owner.Active = !page.isLocked;
        detail.Owner.Active = level > 0; // without a badge there is nothing to tell
        wornLight.Enabled = isWorn;
        unlock.SetPrice(BadgeManager.PagePrice, ItemStaticData.ShopCoinID);
        shirt.GetOrAdd<CanvasGroup>().Alpha = page.isLocked ? NotYet : 1;
        (editing.Active, edit.Active, unlock.Owner.Active) = (!page.isLocked && isWorn, !page.isLocked && !isWorn, page.isLocked);
    }

    void OnClickEdit() => BadgeManager.Wear(this, page!.index, Box.CloseSelf);

    void OnClickRename() => UIMessageBoxRenameBadgePage.Show(page!);

    /// <summary>The next press is for the new jacket, and buys no other.</summary>
    void OnClickUnlock() => BadgeManager.BuyPage(this, page!.index, () => UIFocus.Replace(unlock.Get<UIButton>()!, edit.Get<UIButton>()!));

    void OnDownDetail() => Box.ShowDetail(page!, detail.Owner);

    void OnUpDetail() => Box.HideDetail();
}
