using Knockabout.Data.Tables;
using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

/// <summary>What the red dots of the wardrobe count: new clothes, and those that the patches in the bag are enough for.</summary>
public sealed partial class UIPlayRoleSkinsData
{
    public bool CheckIsNewSkin(int id) => newSkins.Ids.Contains(id);

    /// <summary>Without what is gone again: a lobby that crashes forgets its last moments, and a pack may be removed.</summary>
    public int GetNewSkinCount() => NewSkins(_ => true).Count;

    public List<UIPlayerSkin> GetNewSkinListByRole(Role role) => NewSkins(skin => RoleSkinStaticData.CheckCanUseThisBody(skin, role));

    public int GetNewSkinByRole(Role role) => GetNewSkinListByRole(role).Count;

    /// <summary>Only what is made for this puppet, and not for everybody.</summary>
    public int GetNewSkinByMatchRole(Role role) => NewSkins(skin => RoleSkinStaticData.CheckSkinIsMatchWithThisRoleButNotAll(skin, role)).Count;

    public int GetNewSkinCountByType(Role role, SkinTypes skinType, SkinSubTypes subType) => GetNewSkinListByRole(role)
        .Count(skin => skin.GetStaticData!.Type == skinType && (skinType == SkinTypes.Suit || skin.GetStaticData.SubType == subType));

    public void DeleteNewSkinList(IEnumerable<RoleSkin> skins)
    {
        if (newSkins.Remove(skins.Select(skin => skin.ID))) UIEvents.OnUserRoleSkinChanged.RaiseAll();
    }

    /// <summary>Whether the bag holds enough patches. A piece of a suit is sewn with the suit.</summary>
    public static bool CheckSkinCanCombine(RoleSkin? skin)
    {
        if (skin is { Unlock: UnlockTypes.Inherit }) skin = int.TryParse(skin.unlockParameter, out int suit) ? RoleSkinStaticData.GetRoleSkinByID(suit) : null;
        return UIPlayerData.BagData.CanSew(skin?.Pieces);
    }

    public int GetCanCombieSkin() => NotOwned.Count(CheckSkinCanCombine);

    public int GetCanCombineSkinByRole(Role role) => GetNotOwnSkinListByRole(role).Count(CheckSkinCanCombine);

    public int GetCanCombineSkinByMatchRole(Role role) =>
        GetNotOwnSkinListByRole(role).Count(skin => RoleSkinStaticData.CheckSkinIsMatchWithThisRoleButNotAll(skin, role) && CheckSkinCanCombine(skin));

    /// <summary>Pieces of an outfit are sewn with it, and don't count by themselves.</summary>
    public int GetCanCombineSkinByRoleAndType(Role role, SkinSubTypes subType) =>
        GetNotOwnSkinListByRole(role).Count(skin => skin.SubType == subType && skin.Unlock != UnlockTypes.Inherit && CheckSkinCanCombine(skin));

    List<UIPlayerSkin> NewSkins(Func<RoleSkin, bool> isWanted) =>
        [.. newSkins.Ids.Select(GetRoleSkinBySkinID).OfType<UIPlayerSkin>().Where(skin => skin.GetStaticData is { } row && isWanted(row))];
}
