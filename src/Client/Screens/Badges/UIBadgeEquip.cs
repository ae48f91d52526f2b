using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Screens;

/// <summary>A jacket with thirty seats, and beside it what the chosen seat is about.</summary>
public sealed class UIBadgeEquip : Component
{
    public UIBadgeEquipTop uiBadgeEquipTop = null!;
    public UIBadgeEquipItem[] itemList = [];
    public UIBadgeEquipTotal uiBadgeEquipTotal = null!;
    public UIBadgeEquipSingle uiBadgeEquipSingle = null!;
    public UIBadgeChoice uiBadgeEquipBag = null!;

    bool isSwapping;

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
        (BadgeManager.currentSeatID, this.isSwapping) = (seat, isSwapping);
        Open();
    }

    void ShowPane(int badge)
    {
        int seat = BadgeManager.currentSeatID;
        bool isChoosing = seat > 0 && (badge == 0 || isSwapping);
        if (badge <= 0) isSwapping = false;
        (uiBadgeEquipTotal.Owner.Active, uiBadgeEquipSingle.Owner.Active, uiBadgeEquipBag.Owner.Active) = (seat == 0, seat > 0 && !isChoosing, isChoosing);
        if (seat == 0) uiBadgeEquipTotal.Open(BadgeManager.currentPageData);
        else if (isChoosing) uiBadgeEquipBag.Open(badge);
        else if (BadgeStaticData.GetBadgeByID(badge) is { } row) uiBadgeEquipSingle.Open(row);
    }
}
