using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A jacket with thirty seats, and beside it what the chosen seat is about.</summary>
public sealed class UIBadgeEquip : Component
{
    public UIBadgeEquipTop uiBadgeEquipTop = null!;
    public UIBadgeEquipItem[] itemList = [];
    public UIBadgeEquipTotal uiBadgeEquipTotal = null!;
    public UIBadgeEquipSingle uiBadgeEquipSingle = null!;
    public UIBadgeChoice uiBadgeEquipBag = null!;

    /// <summary>The badge for which the player looks for another one.</summary>
    int swapped;

    public void Open()
    {
        var page = BadgeManager.currentPageData;
        uiBadgeEquipTop.Open(page);
        var before = BadgeEquipItemStatus.Full;
        for (int i = 0; i < itemList.Length; i++) before = itemList[i].Open(page.badgeDic.GetValueOrDefault(i + 1, -1), i + 1, before);
        ShowPane(page.badgeDic.GetValueOrDefault(BadgeManager.currentSeatID));
    }

    /// <summary>The seat that is chosen; 0 shows what all of them do together.</summary>
    public void Choose(int seat, bool isSwapping = false)
    {
        (BadgeManager.currentSeatID, swapped) = (seat, isSwapping ? BadgeManager.currentPageData.badgeDic.GetValueOrDefault(seat) : 0);
        Open();
        if (uiBadgeEquipBag.Owner.Active) GoToBadges();
    }

    void GoToBadges()
    {
        UIFocus.ComeBackTo(itemList[BadgeManager.currentSeatID - 1].Get<UIButton>()!);
        if (uiBadgeEquipBag.First is { } first) UIFocus.GoInto(first);
    }

    void ShowPane(int badge)
    {
        int seat = BadgeManager.currentSeatID;
        if (badge != swapped) swapped = 0;
        bool isChoosing = seat > 0 && badge == swapped, hasUnpicked = isChoosing && uiBadgeEquipSingle.Owner.Active && !UIViewManager.Instance.HasDialog; // there another jacket is put on
        (uiBadgeEquipTotal.Owner.Active, uiBadgeEquipSingle.Owner.Active, uiBadgeEquipBag.Owner.Active) = (seat == 0, seat > 0 && !isChoosing, isChoosing);
        if (seat == 0) uiBadgeEquipTotal.Open(BadgeManager.currentPageData);
        else if (isChoosing) uiBadgeEquipBag.Open(badge);
        else if (BadgeStaticData.GetBadgeByID(badge) is { } row) uiBadgeEquipSingle.Open(row);
        if (hasUnpicked) GoToBadges();
    }
}
