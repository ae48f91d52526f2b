using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>What the player owns in numbers and can use or sell. Patches, chests and badges have screens of their own.</summary>
public sealed class UIBag : UIView
{
    /// <summary>What the tabs show, by the word of the item table; the first shows all of them.</summary>
    static readonly string[] kinds = ["", "common", "freecard", "activity", "gift"];

    /// <summary>Nobody can guess from its name what would lie there.</summary>
    const int Visits = 2;

    public UIRoleTop topView = null!;
    public ButtonToggle[] tabs = [];
    public SceneObject[] dots = [];
    public UIBagItem originItem = null!;
    public SceneObject empty = null!;
    public UIText emptyText = null!;
    public UIText pocketText = null!;
    public SceneObject rightParent = null!;
    public UISpecialIcon itemIcon = null!;
    public UIText itemName = null!;
    public UIText itemCount = null!;
    public UIText itemIntroduction = null!;
    public SceneObject runningGo = null!;
    public UIText runningText = null!;
    public UIText itemPrice = null!;
    public UIText notForSale = null!;
    public UIButton sellButton = null!;
    public UIButton useButton = null!;

    UIRows<UIBagItem>? itemList;
    UIPlayerItem? current;
    int tab;

    static UIPlayerBagData Bag => UIPlayerData.BagData;

    public override void BeforeOpen()
    {
        topView.Open(OnClickBack);
        pocketText.Text = UIFightChoose.IsOpen(LimitedFunctions.Prop) ? UITexts.Say("Bag_Pocket") : UIFightChoose.WhenOpen(LimitedFunctions.Prop, "Bag_PocketLater");
        current = null;
        tabs[0].isOn = true;
        Turn(0);
    }

    protected override void OnCreate()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            int place = i;
            tabs[i].onValueChanged += isOn =>
            {
                if (isOn && place != tab) Turn(place);
            };
        }
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable()
    {
        Listen(false);
        NoteSeen();
    }

    /// <summary>A card that is over leaves the bag.</summary>
    protected override void OnUpdate()
    {
        if (itemList?.Shown.Any(cell => cell.IsOver) == true) Refresh();
        else if (runningGo.Active) ShowTimeLeft();
    }

    void Listen(bool isOn)
    {
        HubExtensions.Hook(ref UIEvents.OnUserItemsChanged, Refresh, isOn);
        HubExtensions.Hook(ref UIEvents.OnBuffMapDicChanged, Refresh, isOn);
    }

    void Turn(int place)
    {
        NoteSeen();
        (tab, current) = (place, null);
        Refresh();
    }

    /// <summary>A large stack takes several cells. What came last stands first.</summary>
    void Refresh()
    {
        var cells = new List<(UIPlayerItem Item, int Before, int Count)>();
        foreach (var item in Items(tab).Reverse())
        {
            int most = Math.Max(1, item.itemData!.maxStackNumber);
            for (int before = 0; before == 0 || before < item.Count; before += most) cells.Add((item, before, Math.Min(most, item.Count - before)));
        }
        (itemList ??= new(originItem)).Fill(cells, (cell, part) => cell.Open(part.Item, part.Count, part.Before, Select));
        empty.Active = cells.Count == 0;
        emptyText.Text = UITexts.Say(tab == Visits ? "Bag_NoVisits" : "Bag_Empty");
        for (int i = 0; i < dots.Length; i++) dots[i].Active = Items(i).Any(item => Bag.CheckNewItemsCount(item.ID) > 0);
        bool isGone = current is not null && !cells.Exists(cell => cell.Item.ID == current.ID);
        Show(cells.Select(cell => cell.Item).FirstOrDefault(item => item.ID == current?.ID) ?? cells.FirstOrDefault().Item);
        if (isGone) GoOnInList();
    }

    /// <summary>The buttons are for another thing now, which nobody has chosen.</summary>
    void GoOnInList()
    {
        if (itemList!.Shown.FirstOrDefault(cell => cell.GetPlayerItem == current)?.Get<UIButton>() is not { } next) return;
        UIFocus.Replace(useButton, next);
        UIFocus.Replace(sellButton, next);
    }

    static IEnumerable<UIPlayerItem> Items(int tab) => Bag.GetItemListByType(kinds[tab]).Concat(Bag.GetSpentCardsByType(kinds[tab]));

    /// <summary>The first thing of a tab needs no press: all about it stands beside.</summary>
    void NoteSeen()
    {
        if (current is not null) Bag.DeleteNewItem(current.ID);
    }

    void Select(UIPlayerItem item)
    {
        NoteSeen();
        Bag.DeleteNewItem(item.ID);
        current = item;
        Refresh();
    }

    void Show(UIPlayerItem? item)
    {
        current = item;
        rightParent.Active = item is not null;
        foreach (var cell in itemList!.Shown) cell.isOn = cell.GetPlayerItem == item;
        if (item?.itemData is not { } row) return;
        itemIcon.SetIcon(row.quality, row.itemIcon, isPiece: false);
        (itemName.Text, itemIntroduction.Text, itemCount.Text) = (UITexts.Say(row.itemName), UITexts.Say(row.itemText), $"{item.Count}");
        itemPrice.Text = $"{row.packagePrice}";
        runningGo.Active = item.TimeLeft > TimeSpan.Zero;
        ShowTimeLeft();
        sellButton.Owner.Active = row.packagePrice >= 0 && item.Count > 0;
        notForSale.Owner.Active = row.packagePrice < 0 && item.Count > 0;
        useButton.Owner.Active = Use(row) is not null && item.Count > 0;
        if (IsSettled(row)) itemIntroduction.Text = UITexts.Say("Bag_Settled");
    }

    void ShowTimeLeft() => runningText.Text = UIUtilities.Say("Bag_Running", UIUtilities.GetTime2((int)(current?.TimeLeft.TotalSeconds ?? 0)));

    void OnClickSell()
    {
        if (current is not null) UIMessageBoxSell.Show(current, null);
    }

    void OnClickUse()
    {
        if (current is not { itemData: { } row }) return;
        Select(current); // it may be the first, which nobody had to choose
        Use(row)?.Invoke();
    }

    /// <summary>The card of a visitor who has moved in for good.</summary>
    static bool IsSettled(Item row) => row.Visitor is not null && UIPlayerData.PuppetData.GetPuppetByCard(row) is { CanUse: true, IsFreeCardPuppet: false };

    /// <summary>What its button does; null for what has none.</summary>
    Action? Use(Item row) => row.typeParameter.Split(',')[0] switch
    {
        "role" when IsSettled(row) => null,
        "buff" => () => UIMessageBoxGainCard.Show(row, Request, null),
        "role" or "treasure" => () => Request(1),
        "renamecard" => () => UIMessageBoxRename.ShowOwn(),
        "loudspeake" => ChatDoors.OpenTrumpet,
        _ => null,
    };

    void Request(int count)
    {
        if (current is not { itemData: { } row } item || count < 1) return;
        bool isThere = UIPlayerData.PuppetData.GetPuppetByCard(row) is { CanUse: true };
        Lobby.Ask<UseItemResponse>(this, new UseItemRequest { Id = (int)item.DynamicID, Count = count }, _ =>
        {
            if (row.typeParameter.Split(',') is not ["role", var role, var days]) return;
            if (isThere) UIMessageBoxToast.Show($"Code_RoleTip|{UITexts.Say(RoleStaticData.GetRoleByID(int.Parse(role))!.roleName)}|{days}");
            else UIGetNewRole.After(() => UIMessageBoxFreeCard.Show(row, null));
        });
    }

    void OnClickBack()
    {
        NoteSeen(); // the lobby opens first, and looks for news at once
        FlowScreens.Switch(UINames.UIBag, UINames.UIMain);
    }
}
