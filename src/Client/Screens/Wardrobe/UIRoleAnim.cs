/*
 * Offers the victory moves of the puppet on the stage, with the sticker page on a second tab.
 * Choose plays a move and calls Refresh, which redraws cells, buttons and offers from the cached
 * role and puppet; store events lead to Refresh as well. A purchase runs through Choose and, if
 * the puppet can be used, on to OnClickSetAnim, which asks the lobby to set the move. The cached
 * role must be set before Open.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>How the puppet dances when it wins, and beside it the stickers.</summary>
public sealed class UIRoleAnim : UISubView
{
    public ButtonToggle[] tabToggle = [];
    public SceneObject animObj = null!;
    public SceneObject animOffer = null!;
    public UIEmoticon emoticonView = null!;
    public UIRoleAnimItem originalItem = null!;
    public SceneObject setActionButton = null!;
    public SceneObject inUsedObject = null!;
    public UIUnlockStatus animUnlockStatus = null!;
    public UIRoleUnlockStatus roleUnlockStatus = null!;

    UIRows<UIRoleAnimItem>? cells;
    PersonalAnimation? chosen;

    static Role Role => UIRoleData.CachedRole!;

    /// <summary>Begins with the puppet's dance.</summary>
    public void Open()
    {
        // Without a puppet the role's own move stands in, and an ID that the table lacks falls
        // back to the first move.
        int own = UIRoleData.CachedPuppet?.animID ?? Role.animNameInLobby;
        Choose(PersonalAnimationStaticData.GetPersonalAnimationData(own) ?? PersonalAnimationStaticData.AnimList[0]);
        tabToggle[0].isOn = true;
    }

    void OnAnimToggleChanged(bool isOn)
    {
        (animObj.Active, animOffer.Active) = (isOn, isOn);
        if (isOn) StagePlaces.LookFrom(StagePlaces.Wardrobe);
    }

    /// <summary>They need the place where the puppet stands.</summary>
    void OnEmoticonToggleChanged(bool isOn)
    {
        if (!isOn)
        {
            emoticonView.Close();
            return;
        }
        StagePlaces.LookFrom(StagePlaces.Away);
        emoticonView.Open();
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    /// <summary>Some prices are for a season only.</summary>
    void Listen(bool isOn)
    {
        HubExtensions.Hook(ref UIEvents.OnUserItemsChanged, Refresh, isOn);
        HubExtensions.Hook(ref UIEvents.OnBuyDataListChanged, Refresh, isOn);
    }

    /// <summary>Every puppet brings a dance of its own.</summary>
    internal static bool IsItsOwn(PersonalAnimation move) => Role.animNameInLobby == move.ID;

    /// <summary>
    /// Two ways lead to owning: a store entry that can be used, or the role's own move as soon as
    /// the player has an entry for the puppet, even one that can't be used at present.
    /// </summary>
    static bool IsOwned(PersonalAnimation move) =>
        UIPlayerData.AnimsData.GetPlyerAnimByAnimID(move.ID) is { CanUse: true } || IsItsOwn(move) && UIRoleData.CachedPuppet is not null;

    /// <summary>The puppet itself shows it.</summary>
    static string Picture(PersonalAnimation move) => move.animationIcon.Replace("moves/", $"moves/{Path.GetFileName(Role.roleModel)}/", StringComparison.Ordinal);

    /// <summary>The same again is shown again.</summary>
    void Choose(PersonalAnimation move)
    {
        chosen = move;
        // Going through idle first makes even the same move a change of status.
        UIEvents.OnNpcStatusChanged?.Invoke("idle");
        UIEvents.OnNpcStatusChanged?.Invoke(move.animation);
        Refresh();
    }

    /// <summary>
    /// False sorts before true, so the owned moves come first, and within each half the lower
    /// quality does.
    /// </summary>
    void Refresh()
    {
        // A store event may come before a move is chosen or while no role is cached; then there is
        // nothing to draw.
        if (chosen is null || UIRoleData.CachedRole is null) return;
        (cells ??= new(originalItem)).Fill([.. PersonalAnimationStaticData.AnimList.OrderBy(move => !IsOwned(move)).ThenBy(move => move.quality)], (cell, move) => cell.Open(move, Picture(move), IsOwned(move), move == chosen, Choose, Buy));
        var puppet = UIRoleData.CachedPuppet;
        // Take a usable puppet with animID 4. Choosing 4 shows the mark for in use, choosing an
        // owned 7 shows the button to set it, and choosing a 7 that isn't owned shows neither but
        // opens its offer.
        bool isHere = puppet is { CanUse: true }, isOwned = IsOwned(chosen), isUsed = puppet?.animID == chosen.ID;
        (setActionButton.Active, inUsedObject.Active) = (isHere && isOwned && !isUsed, isHere && isUsed);
        roleUnlockStatus.Open(Role, puppet);
        // Stands after Open to have the last word: a puppet that can be used needs no offer.
        if (isHere) roleUnlockStatus.Owner.Active = false;
        // A move is offered only for a puppet that can be used; until then the puppet's own status
        // stands alone.
        if (isOwned || !isHere) animUnlockStatus.Close();
        else animUnlockStatus.Open(chosen.unlockType, chosen.unlockParameter, Buy, (goods, _) => Buy(goods), null);
    }

    /// <summary>Whoever buys a dance wants to see it danced.</summary>
    void Buy(int goods)
    {
        if (ShopStaticData.GetShop(goods) is not { } row) return;
        UIMessageBoxBuy.Show(row, isBought =>
        {
            // A purchase that was called off, or an item that is no move, leaves the choice as it
            // is.
            if (!isBought || PersonalAnimationStaticData.GetPersonalAnimationData(row.itemID) is not { } move) return;
            Choose(move);
            // Choose has refilled the cells by now, so the lit one is the move just bought.
            cells!.Follow(cell => cell.IsChosen);
            if (UIRoleData.CachedPuppet is { CanUse: true }) OnClickSetAnim();
        });
    }

    void OnClickSetAnim()
    {
        // Held in locals, so that the answer is written to the puppet and move that were asked
        // for, even if others are chosen by then.
        if (chosen is not { } move || UIRoleData.CachedPuppet is not { } puppet) return;
        Lobby.Ask<SetPuppetActionResponse>(this, new SetPuppetActionRequest { PuppetId = puppet.ID, ActionId = move.ID }, onGranted: _ => LeaveButton(), onEnd: Refresh, learn: _ => puppet.animID = move.ID);
    }

    /// <summary>It goes once it has done its work, and whoever came to it by keys is back at the dance.</summary>
    void LeaveButton() => UIFocus.Replace(setActionButton.Get<UIButton>()!, cells!.Shown.First(cell => cell.IsChosen).Get<UIButton>()!);
}

/// <summary>A dance to try.</summary>
public sealed class UIRoleAnimItem : Component
{
    public UIImage myToggle = null!;
    public UISpecialIcon animIcon = null!;
    public UIText animName = null!;
    public SceneObject itemMask = null!;
    public UIUnlockStatus unlockStatus = null!;

    public bool IsChosen => myToggle.Enabled;

    PersonalAnimation? move;
    Action<PersonalAnimation>? onChosen;

    public void Open(PersonalAnimation move, string picture, bool isOwned, bool isChosen, Action<PersonalAnimation> onChosen, Action<int> buy)
    {
        (this.move, this.onChosen) = (move, onChosen);
        animIcon.SetIcon(move.quality, picture, isPiece: false);
        animName.Text = UITexts.Say(move.animationName);
        (myToggle.Enabled, itemMask.Active) = (isChosen, !isOwned);
        // Ownership is asked first, so the text for the puppet's own move is seen only while the
        // player has no entry for that puppet.
        if (isOwned) unlockStatus.ShowText("Lab_Own");
        else if (UIRoleAnim.IsItsOwn(move)) unlockStatus.Open("Text", "Moves_Own", null, null, null); // a price would sell what the puppet brings
        else unlockStatus.Open(move.unlockType, move.unlockParameter, buy, (goods, _) => buy(goods), null);
    }

    void OnClick()
    {
        if (move is not null) onChosen?.Invoke(move);
    }
}
