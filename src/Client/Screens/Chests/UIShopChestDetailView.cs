using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>What may be in a chest, how long it takes, and the button for its next step.</summary>
public sealed class UIShopChestDetailView : Component
{
    /// <summary>The same button starts the clock and pays to end it: a double click mustn't do both.</summary>
    const double SecondsToLetGo = 1;

    /// <summary>Degrees, for the clock's hand.</summary>
    const float Upright = 90;

    public UIText chestStatus = null!;
    public UIItemPrice itemPrice = null!;
    public SceneObject unlockTimeGo = null!;
    public UIText unlockTime = null!;
    public SceneObject clockHand = null!;
    public UIGraphic skinPieceIcon = null!;
    public UIText skinPieceTitle = null!;
    public UIText skinPieceRewardText = null!;
    public SceneObject elseScrollGo = null!;
    public UIGift originalItem = null!;

    Action? openAction;
    UIRows<UIGift>? gifts;
    double hurriesFrom;

    public UIPlayerChest? chest { get; private set; }

    /// <summary>Costs neither time nor gems.</summary>
    bool IsFree => chest?.reward is { HasNoLock: true };

    public void Open(UIPlayerChest chest, Action openAction)
    {
        (Owner.Active, this.chest, this.openAction) = (true, chest, openAction);
        if (chest.item?.itemData is { } item)
        {
            var inside = ChestContents.Of(item);
            inside.ShowPatches(skinPieceIcon, skinPieceTitle, skinPieceRewardText);
            elseScrollGo.Active = inside.Gifts.Count > 0;
            (gifts ??= new(originalItem)).Fill(inside.Gifts, (cell, gift) => cell.Open(gift.itemType, gift.itemID, ChestContents.Range(gift), null));
        }
        ShowStatus();
    }

    public void Close()
    {
        chest = null;
        Owner.Active = false;
    }

    protected override void OnEnable() => HubExtensions.Hook(ref UIEvents.OnGetChestList, LookAgain, true);

    protected override void OnDisable() => HubExtensions.Hook(ref UIEvents.OnGetChestList, LookAgain, false);

    protected override void OnUpdate()
    {
        if (chest?.status == ChestStatus.Unlocking) Count(chest);
    }

    /// <summary>This machine may have slept, or its line was cut: only the lobby knows how long the chest still takes.</summary>
    void LookAgain()
    {
        if (chest is null || UIPlayerData.ChestData.GetChestByID(chest.id) is not { } known) return;
        chest = known;
        if (chest.IsUnlocked) openAction?.Invoke();
        else ShowStatus();
    }

    void ShowStatus()
    {
        if (chest is null) return;
        bool isCounting = chest.status == ChestStatus.Unlocking;
        unlockTimeGo.Active = chest.status != ChestStatus.Unlocked && !IsFree;
        itemPrice.Owner.Active = isCounting && !IsFree;
        chestStatus.Text = UITexts.Say(IsFree ? "Chest_OpenFree" : isCounting ? "Chest_Hurry" : chest.status == ChestStatus.Unlocked ? "Code_ChestStatus2" : "Chest_Unlock");
        if (!isCounting) (unlockTime.Text, clockHand.LocalAngles) = ($"{chest.reward?.unlockTime}{UITexts.Say("Code_ChestStatus5")}", new(0, 0, Upright));
    }

    /// <summary>The hand goes round once a minute.</summary>
    void Count(UIPlayerChest chest)
    {
        const int secondsARound = 60, degreesASecond = 6;
        clockHand.LocalAngles = new(0, 0, chest.RemaindTime % secondsARound * degreesASecond + Upright);
        unlockTime.Text = chest.GetRemaindTimeStr;
        itemPrice.SetPrice(chest.GetSpeedCost, ItemStaticData.ShopCoinID);
        if (!chest.IsUnlocked) return;
        chest.status = ChestStatus.Unlocked;
        openAction?.Invoke();
    }

    void OnClickButton()
    {
        if (chest is null || Clock.RealTime < hurriesFrom) return;
        if (chest.IsUnlocked) openAction?.Invoke();
        else if (chest.status == ChestStatus.Unlocking) AskToHurry(chest);
        else if (UIPlayerData.ChestData.IsUnlocking && !IsFree) UIMessageBoxToast.Show("Code_ChestTip3");
        else Unlock(chest);
    }

    void Unlock(UIPlayerChest locked) => Lobby.Ask<UnlockChestResponse>(this, new UnlockChestRequest { Id = locked.id }, OnUnlocked,
        learn: answer => { if (answer.View is { } view) UIPlayerData.ChestData.UnlockChest(locked, view); });

    /// <summary>What costs nothing needn't be waited for.</summary>
    void OnUnlocked(UnlockChestResponse answer)
    {
        if (chest is null || answer.View is not { } view) return;
        hurriesFrom = Clock.RealTime + SecondsToLetGo;
        chest = UIPlayerData.ChestData.GetChestByID(view.Id);
        ShowStatus();
        if (IsFree && chest is { status: ChestStatus.Unlocking }) SpeedUp(chest);
    }

    /// <summary>Who presses on because the clock seems to do nothing means to keep their gems. Once the chest is open, nobody asks any more.</summary>
    void AskToHurry(UIPlayerChest chest)
    {
        if (UIPlayerData.BagData.ShopCoin < chest.GetSpeedCost) UIMessageBoxToast.Show("Shop_003");
        else UIMessageBox.Warn($"Chest_HurryAsk|{chest.GetSpeedCost}", "Chest_Hurry", () => SpeedUp(chest))?.LapseAfter(chest.RemaindTime);
    }

    void SpeedUp(UIPlayerChest chest) => Lobby.Ask<SpeedUpChestResponse>(this, new SpeedUpChestRequest { Id = chest.id },
        _ => openAction?.Invoke(), rewards: Told.Not, learn: _ => UIPlayerData.ChestData.SpeedUpChest(chest.id));

    void OnClickBackButton() => UIShopChestDetail.GoBack();
}
