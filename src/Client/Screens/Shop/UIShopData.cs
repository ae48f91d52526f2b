/*
 * Translates between the words in the price list's rows and the enums that the shop's pages work
 * with, and answers what screens ask about a row. Words and enums are tied by position alone:
 * Place turns a word into a number, ElementAtOrDefault turns the number back. Sold finds the thing
 * behind a row in the table of its kind, and picture, text and quality draw on it. Nothing is kept
 * here: conditions, tickets and ownership are read from the player's data at each call, so a
 * screen has to ask again after a purchase.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>What a row of the price list sells.</summary>
public enum GoodsTypes { none, item, role, roleSkin, prop, emoticon, iap, personalAnimation }

/// <summary>Pages of the mall.</summary>
public enum MallTypes { none, hot, daily, newbies, gift }

public enum RoleTypes { none, role }

/// <summary>Lists of recommendations.</summary>
public enum RecommeTypes { advert, newest, selling }

/// <summary>What the shop's screens say of goods: the row's own words and picture, or those of the thing that it sells.</summary>
public static class UIShopData
{
    /// <summary>
    /// A word's index is the number of its GoodsTypes member, so both must keep the same order:
    /// "roleskin" at 3 is roleSkin. The comparison minds capitals, so "roleSkin" would come out as
    /// none.
    /// </summary>
    static readonly string[] goodsTypes = ["", "item", "role", "roleskin", "prop", "emoticon", "iap", "personalAnimation"];
    /// <summary>
    /// Tied to MallTypes in the same way: "item2" at index 2 is the daily page.
    /// </summary>
    static readonly string[] mallTypes = ["", "item1", "item2", "item3", "item4"];
    static readonly string[] roleTypes = ["", "role1"];

    /// <summary>
    /// Null and unknown words give none, so callers need no check of their own.
    /// </summary>
    public static GoodsTypes GoodsTypeFromDataTypeToUIType(string? dataType) => (GoodsTypes)Place(goodsTypes, dataType);

    public static string GoodsTypeFromUITypeToDataType(GoodsTypes uiType) => goodsTypes.ElementAtOrDefault((int)uiType) ?? "";

    public static MallTypes MallTypeFromDataTypeToUIType(string? dataType) => (MallTypes)Place(mallTypes, dataType);

    public static string MallTypeFromUITypeToDataType(MallTypes uiType) => mallTypes.ElementAtOrDefault((int)uiType) ?? "";

    public static RoleTypes RoleTypeFromDataTypeToUIType(string? dataType) => (RoleTypes)Place(roleTypes, dataType);

    public static string RoleTypeFromUITypeToDataType(RoleTypes uiType) => roleTypes.ElementAtOrDefault((int)uiType) ?? "";

    /// <summary>
    /// A picture in the row wins; only an empty one sends the question on to the thing sold.
    /// </summary>
    public static string GetShopIcon(Shop goods) => goods.goodsIcon != "" ? goods.goodsIcon : Sold(goods).Icon;

    public static string GetShopText(Shop goods) => UITexts.Say(goods.goodsText != "" ? goods.goodsText : Sold(goods).Text);

    /// <summary>What nobody should find out after they have paid.</summary>
    public static string GetCondition(Shop goods) => goods.goodsType switch
    {
        "item" when RewardStaticData.GetRewardByItemID(goods.itemID) is { HasNoLock: false } chest => UIUtilities.Say("Shop_OpensLater", chest.unlockTime),
        "prop" or "item" when HoldsProps(goods) && !UIFightChoose.IsOpen(LimitedFunctions.Prop) => UIFightChoose.WhenOpen(LimitedFunctions.Prop, "Shop_PocketLater"),
        "item" when ItemStaticData.GetItem(goods.itemID)?.Visitor is not null => UITexts.Say("Shop_VisitLater"),
        "roleskin" when int.TryParse(RoleSkinStaticData.GetRoleSkinByID(goods.itemID)?.matchRole, out int only) && RoleStaticData.GetRoleByID(only) is { } wearer =>
            UIUtilities.Say(UIPlayerData.PuppetData.LivesHere(only) ? "Shop_OnlyFor" : "Shop_OnlyForGuest", UITexts.Say(wearer.roleName)),
        _ => "",
    };

    /// <summary>Coins and gems stand at the top of the page, tickets don't.</summary>
    public static string GetTickets(Shop goods) =>
        goods.priceType == ItemStaticData.ExchangeCoinID ? UIUtilities.Say("Shop_Tickets", UIPlayerData.BagData.GetItemCount(goods.priceType)) : "";

    /// <summary>
    /// The row has no say in this: the quality is that of the thing sold, or 0 if its table doesn't
    /// know it.
    /// </summary>
    public static int GetShopQuality(Shop goods) => Sold(goods).Quality;

    public static bool CheckIsPiece(Shop goods) =>
        goods.goodsType == "item" && Kinds.GetPieceType(ItemStaticData.GetItem(goods.itemID)?.typeParameter) != PieceTypes.NotPiece;

    /// <summary>Nobody needs it twice, nor a visit of a puppet that lives here. What is only lent can be had for good.</summary>
    public static bool IsOwned(Shop goods) => GoodsTypeFromDataTypeToUIType(goods.goodsType) switch
    {
        GoodsTypes.role => UIPlayerData.PuppetData.LivesHere(goods.itemID),
        GoodsTypes.roleSkin => UIPlayerData.RoleSkinData.GetRoleSkinBySkinID(goods.itemID) is { IsFreeCard: false },
        GoodsTypes.emoticon => UIPlayerData.EmoticonData.GetEmoticonByID(goods.itemID) is not null,
        GoodsTypes.personalAnimation => UIPlayerData.AnimsData.GetPlyerAnimByAnimID(goods.itemID) is not null,
        GoodsTypes.item => UIPlayerData.PuppetData.GetPuppetByCard(ItemStaticData.GetItem(goods.itemID)) is { IsFreeCardPuppet: false },
        _ => false,
    };

    /// <summary>
    /// True for a prop itself, or for an item whose parameter has exactly two parts, the first
    /// being "treasure". "treasure,abc" looks up the list abc, and one gift that isn't a prop makes
    /// the answer false.
    /// </summary>
    static bool HoldsProps(Shop goods) => goods.goodsType == "prop"
        || ItemStaticData.GetItem(goods.itemID)?.typeParameter.Split(',') is ["treasure", var list] && RewardListStaticData.GetRewardListByName(list).TrueForAll(gift => gift.itemType == "prop");

    /// <summary>
    /// IndexOf gives -1 for a word that isn't there, and Max lifts it to 0, which is none in each
    /// of the enums: "prop" gives 4, "hat" gives -1 and so 0.
    /// </summary>
    static int Place(string[] words, string? word) => Math.Max(0, Array.IndexOf(words, word));

    /// <summary>
    /// Each arm counts only if the table has the ID. Otherwise, as for iap and none, the last arm
    /// gives empty strings and 0 rather than null. Puppets get a fixed quality of 4. The text is
    /// still untranslated; GetShopText passes it through UITexts.
    /// </summary>
    static (string Icon, string Text, int Quality) Sold(Shop goods) => GoodsTypeFromDataTypeToUIType(goods.goodsType) switch
    {
        GoodsTypes.item when ItemStaticData.GetItem(goods.itemID) is { } item => (item.itemIcon, item.itemText, item.quality),
        GoodsTypes.role when RoleStaticData.GetRoleByID(goods.itemID) is { } role => (role.roleBodyIcon, role.roleName, 4),
        GoodsTypes.roleSkin when RoleSkinStaticData.GetRoleSkinByID(goods.itemID) is { } skin => (skin.skinIcon, skin.skinName, skin.quality),
        GoodsTypes.prop when PropStaticData.GetProp(goods.itemID) is { } prop => (UISpecialIcon.PropIcon(prop.propIcon), prop.propDescription, prop.quality),
        GoodsTypes.emoticon when EmoticonStaticData.GetEmoticon(goods.itemID) is { } sticker => (sticker.emoticonPath, sticker.emoticonText, sticker.quality),
        GoodsTypes.personalAnimation when PersonalAnimationStaticData.GetPersonalAnimationData(goods.itemID) is { } move => (move.animationIcon, move.animationName, move.quality),
        _ => ("", "", 0),
    };
}
