using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

/// <summary>The player's puppets.</summary>
public sealed class UIPlayerPuppetsData
{
    readonly NewMarks<int> newPuppets = new(() => PlayerPrefsManager.NewPuppets, value => PlayerPrefsManager.NewPuppets = value);

    public List<UIPlayerPuppet> PuppetList { get; } = [];

    /// <summary>Whether one that doesn't live here is new in the shop, or can be sewn from the patches in the bag.</summary>
    public bool IsHaveNewOrUnlockPuppet => RoleStaticData.RoleList.Any(role => !LivesHere(role.ID) && IsWorthALook(role));

    public void Init(IEnumerable<PuppetView> puppets)
    {
        newPuppets.Reload();
        PuppetList.Clear();
        foreach (var puppet in puppets) AddPuppet(puppet, isNewPuppet: false);
    }

    public void ChangeData(IEnumerable<PuppetView> puppets)
    {
        foreach (var puppet in puppets) AddPuppet(puppet, isNewPuppet: true);
    }

    /// <summary>Also one that visits, or has done so.</summary>
    public UIPlayerPuppet? GetPuppet(int id) => PuppetList.Find(puppet => puppet.ID == id);

    public bool LivesHere(int id) => GetPuppet(id) is { IsFreeCardPuppet: false };

    /// <summary>The one that was sewn from such patches.</summary>
    public UIPlayerPuppet? GetPuppetByPieceID(int pieceID) => PuppetList.Find(puppet => puppet.GetStaticData?.Pieces?.ItemID == pieceID);

    /// <summary>The one that such a visitor's card names, if it is one and the puppet has been here.</summary>
    public UIPlayerPuppet? GetPuppetByCard(Item? card) =>
        card?.typeParameter.Split(',') is ["role", var role, ..] ? GetPuppet(int.Parse(role)) : null;

    public bool CheckIsNewPuppet(int id) => newPuppets.Ids.Contains(id);

    /// <summary>Without what is gone again: a lobby that crashes forgets its last moments, and a pack may be removed.</summary>
    public int GetNewPuppetsCount() => newPuppets.Ids.Count(id => GetPuppet(id) is not null);

    public void DeleteNewPuppet(int id) => newPuppets.Remove(id);

    void AddPuppet(PuppetView view, bool isNewPuppet)
    {
        var puppet = GetPuppet(view.TemplateId);
        bool isAdded = puppet is null;
        if (puppet is null) PuppetList.Add(puppet = new UIPlayerPuppet(view.TemplateId));

        (puppet.animID, puppet.expiryDate, puppet.badgePage) = (view.ActionId, view.ExpireTime, view.BadgePageIndex);
        puppet.skins = Clothes.PuppetSkinViewToFullSkinDic(view.SkinView);

        if (isAdded && isNewPuppet && !UIPlayerData.IsWardrobeOpen && newPuppets.Add(puppet.ID)) UIEvents.OnUserPuppetChanged.RaiseAll();
        UIEvents.OnPuppetStatusChanged.RaiseAll(puppet.ID);
    }

    static bool IsWorthALook(Role role) => role.Unlock switch
    {
        UnlockTypes.Shop => int.TryParse(role.unlockParameter, out int goods) && ShopStaticData.GetShop(goods) is { newGoods: true },
        UnlockTypes.Item => UIPlayerData.BagData.CanSew(role.Pieces),
        _ => false,
    };
}
