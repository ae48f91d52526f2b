/*
 * Keeps the skins the player owns, one entry per ID, and answers which are owned, lacking or
 * wearable. Init rebuilds the list and ChangeData merges into it, both through AddSkin. Only
 * ChangeData can mark skins as new, and it alone raises the change event here.
 */
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

/// <summary>What the player's puppets can wear.</summary>
public sealed partial class UIPlayRoleSkinsData
{
    readonly NewMarks<int> newSkins = new(() => PlayerPrefsManager.NewRoleSkin, value => PlayerPrefsManager.NewRoleSkin = value);

    public List<UIPlayerSkin> SkinList { get; } = [];

    public void Init(IEnumerable<RolePuppetSkinView> skins)
    {
        newSkins.Reload();
        SkinList.Clear();
        foreach (var skin in skins) AddSkin(skin, isNewSkin: false);
    }

    public void ChangeData(IEnumerable<RolePuppetSkinView> skins)
    {
        foreach (var skin in skins) AddSkin(skin, isNewSkin: true);
        // Raised once after the whole batch, so listeners find the list complete, even if only an
        // expiry date moved.
        UIEvents.OnUserRoleSkinChanged.RaiseAll();
    }

    public UIPlayerSkin? GetRoleSkinBySkinID(int roleSkinID) => SkinList.Find(skin => skin.ID == roleSkinID);

    /// <summary>The one that was sewn from such patches.</summary>
    public UIPlayerSkin? GetRoleSkinBySkinPieceID(int skinPieceID) => SkinList.Find(skin => skin.GetStaticData?.Pieces?.ItemID == skinPieceID);

    /// <summary>What can be worn in one place. Pieces of suits that the player lacks show with their suit alone.</summary>
    public List<RoleSkin> GetSkinListBySubType(string skinSubType) => [.. RoleSkinStaticData.RoleSkinList.Where(skin =>
        skin.skinSubtype == skinSubType && (skinSubType == "suit" || skin.Type != SkinTypes.Suit || GetRoleSkinBySkinID(skin.ID) is not null))];

    /// <summary>What this puppet could wear and the player lacks.</summary>
    public List<RoleSkin> GetNotOwnSkinListByRole(Role role) =>
        [.. NotOwned.Where(skin => skin.Unlock != UnlockTypes.FollowRole && RoleSkinStaticData.CheckCanUseThisBody(skin, role))];

    /// <summary>
    /// Goes by presence in SkinList alone, so a lent skin whose time is over still counts as owned.
    /// </summary>
    IEnumerable<RoleSkin> NotOwned => RoleSkinStaticData.RoleSkinList.Where(skin => GetRoleSkinBySkinID(skin.ID) is null);

    void AddSkin(RolePuppetSkinView view, bool isNewSkin)
    {
        if (GetRoleSkinBySkinID(view.TemplateId) is { } owned)
        {
            // A skin already held keeps its entry and gets no new mark.
            owned.expiryDate = view.ExpireTime;
            return;
        }
        var skin = new UIPlayerSkin(view.TemplateId) { expiryDate = view.ExpireTime };
        SkinList.Add(skin);
        // An ID without a design row gives null, which differs from FollowRole, so it is marked,
        // yet NewSkins leaves it out.
        if (isNewSkin && !UIPlayerData.IsWardrobeOpen && skin.GetStaticData?.Unlock != UnlockTypes.FollowRole) newSkins.Add(skin.ID);
    }
}
