/*
 * Lists the props a player can take into a match, filtered by tab, and lets one be chosen, bought,
 * equipped or put back. Refresh is the centre: it draws the list, the details of the chosen prop
 * and the carried one from the stores, and tab turns, clicks on cells, the change event and the
 * ends of requests all lead to it. Each cell gets its prop and two callbacks, Choose and
 * ShowBought, through UIRolePropItem.Open. The rows are made by the first Refresh, so whatever
 * reveals a cell has to run after it.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>The one thing that the player takes into matches.</summary>
public sealed class UIRoleProp : UISubView
{
    public ButtonToggle[] tabToggle = [];
    public UIRolePropItem defaultItem = null!;
    public UISpecialIcon selectedPropIcon = null!;
    public UIText propName = null!;
    public UIText propCount = null!;
    public UIText propDesc = null!;
    public UIButton equipBtn = null!;
    public UIText carriedText = null!;
    public SceneObject carriedFrame = null!;
    public UISpecialIcon rolePropIcon = null!;
    public UIButton unequipBtn = null!;

    UIRows<UIRolePropItem>? cells;
    /// <summary>
    /// Refresh replaces it with the first of the list when the open tab doesn't hold it; an empty
    /// list leaves it null.
    /// </summary>
    Prop? chosen;
    /// <summary>
    /// Compared with UIPropType; 0 lets every kind through. Turn alone changes it.
    /// </summary>
    int kind;

    /// <summary>Begins with what is in the pocket.</summary>
    public void Open()
    {
        // What is carried wins; with nothing carried, the prop chosen before stays.
        chosen = PropStaticData.GetProp(UIPlayerData.BaseData.PropID) ?? chosen;
        tabToggle[0].isOn = true;
        // Called outright, since Turn returns early when the kind is 0 already. It also makes the
        // cells that the next line needs.
        Refresh();
        cells!.Reveal(cell => cell.IsChosen);
    }

    protected override void OnEnable() => HubExtensions.Hook(ref UIRoleData.OnPuppetPropChanged, OnChanged, true);

    protected override void OnDisable() => HubExtensions.Hook(ref UIRoleData.OnPuppetPropChanged, OnChanged, false);

    void OnChanged(int prop) => Refresh();

    static int Count(Prop prop) => UIPlayerData.PropData.GetUIPlayerPropByIndex(prop.ID).count;

    void Refresh()
    {
        // False sorts before true, so props in stock come first, then lower quality, then lower
        // ID. With counts 0, 2 and 0 for the IDs 1, 2 and 3 of one quality, the order is 2, 1, 3.
        var props = PropStaticData.Instance.Data.Where(prop => prop.AvailableInGame && (kind == 0 || prop.UIPropType == kind))
            .OrderBy(prop => Count(prop) == 0).ThenBy(prop => prop.quality).ThenBy(prop => prop.ID).ToList();
        if (chosen is null || !props.Contains(chosen)) chosen = props.FirstOrDefault();
        (cells ??= new(defaultItem)).Fill(props, (cell, prop) => cell.Open(prop, Count(prop), prop == chosen, Choose, ShowBought));
        if (chosen is { } row)
        {
            selectedPropIcon.SetPropIcon(row.quality, UISpecialIcon.PropIcon(row.propIcon));
            (propName.Text, propDesc.Text, propCount.Text) = (UITexts.Say(row.propName), UITexts.Say(row.propDescription), $"{Count(row)}");
            // Needs one in stock that isn't carried already.
            equipBtn.Interactable = Count(row) > 0 && UIPlayerData.BaseData.PropID != row.ID;
        }
        var carried = PropStaticData.GetProp(UIPlayerData.BaseData.PropID);
        rolePropIcon.SetPropIcon(carried?.quality ?? 0, UISpecialIcon.PropIcon(carried?.propIcon ?? ""));
        carriedText.Text = UITexts.Say(carried is null ? "Pocket_Empty" : "Pocket_Now");
        carriedFrame.Active = unequipBtn.Interactable = carried is not null;
    }

    void Choose(Prop prop)
    {
        chosen = prop;
        Refresh();
    }

    /// <summary>It stands among the player's own now, ready to be taken along. Where it was, the next press would buy another thing.</summary>
    void ShowBought(Prop prop)
    {
        // Has to go first: it refills the list with the new counts and lights the cell that the
        // two steps below look for.
        Choose(prop);
        cells!.Reveal(cell => cell.IsChosen);
        UIFocus.Select(cells.Shown.First(cell => cell.IsChosen).Get<UIButton>());
    }

    void OnClickEquipThis()
    {
        if (chosen is not null) Lobby.Ask<BindPropResponse>(this, new BindPropRequest { PropId = chosen.ID }, onEnd: Refresh, rewards: Told.Not);
    }

    void OnClickUnequipThis() => Lobby.Ask<UnbindPropResponse>(this, new UnbindPropRequest(), onEnd: Refresh, rewards: Told.Not);

    void OnClickAllToggle(bool isOn) => Turn(isOn, 0);

    void OnClickBombToggle(bool isOn) => Turn(isOn, 1);

    void OnClickTrapToggle(bool isOn) => Turn(isOn, 2);

    void OnClickGunToggle(bool isOn) => Turn(isOn, 3);

    void OnClickEquipToggle(bool isOn) => Turn(isOn, 4);

    void OnClickGainToggle(bool isOn) => Turn(isOn, 5);

    void Turn(bool isOn, int value)
    {
        // A tab going off is ignored, and so is the one whose kind is shown already.
        if (!isOn || value == kind) return;
        kind = value;
        Refresh();
        cells!.Reveal(cell => cell.IsChosen);
    }
}

/// <summary>A prop, with how many of it the player has.</summary>
public sealed class UIRolePropItem : Component
{
    public UIImage selectedLight = null!;
    public UISpecialIcon propIcon = null!;
    public SceneObject iconMask = null!;
    public UIText ownCount = null!;
    public UIText propName = null!;
    public UIItemPrice buyButton = null!;
    public UIText textTip = null!;

    Prop? prop;
    HowToGet? way;
    Action<Prop>? onChosen, onBought;

    public void Open(Prop prop, int count, bool isChosen, Action<Prop> onChosen, Action<Prop> onBought)
    {
        (this.prop, this.onChosen, this.onBought, way) = (prop, onChosen, onBought, HowToGet.Of(prop.unlockType, prop.unlockParameter));
        selectedLight.Enabled = isChosen;
        propIcon.SetPropIcon(prop.quality, UISpecialIcon.PropIcon(prop.propIcon));
        (ownCount.Text, propName.Text, iconMask.Active) = ($"{count}", UITexts.Say(prop.propName), count == 0);
        (buyButton.Owner.Active, textTip.Owner.Active, textTip.Text) = (way.IsSold, !way.IsSold, way.Text);
        // Goods is read only for a prop that is sold.
        if (way.IsSold) buyButton.SetPrice(way.Goods[0].priceType, way.Goods[0].price, ShopStaticData.GetRealPrice(way.Goods[0]));
    }

    /// <summary>
    /// The light doubles as the state, so this tells what the last Open was given.
    /// </summary>
    public bool IsChosen => selectedLight.Enabled;

    void OnClickThis()
    {
        if (prop is not null) onChosen?.Invoke(prop);
    }

    void OnClickBuy()
    {
        // The local copy keeps the prop that was offered, even if Open gives this cell another one
        // while the box is up.
        if (way is not { IsSold: true } || prop is not { } wanted) return;
        UIMessageBoxBuy.Show(way.Goods[0], isBought =>
        {
            if (isBought) onBought?.Invoke(wanted);
        });
    }
}
