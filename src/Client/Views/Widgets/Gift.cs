/*
 * Turns a gift's type and id into one record that looks the same for every kind. Of picks the
 * table by type and copies what its row offers; items and props have helpers because they also
 * carry the player's own count. An id without a row gives a record with an empty name instead of
 * null, so callers needn't check for null.
 */
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;

namespace Knockabout.Client.Views;

/// <summary>What a gift is, whichever table it comes from. All texts are keys.</summary>
sealed record Gift(string Name = "", string Icon = "", int Quality = 0, bool IsPiece = false, bool IsBig = false, string Description = "", string Owned = "", string GetWay = "", bool IsCounted = false, bool IsVisit = false)
{
    const string ChallengeIcon = "Crown";

    /// <summary>
    /// GetGiftType settles the type before the choice, and whatever matches no named kind is looked
    /// up as a challenge. Roles and challenges get a fixed quality, 4 and 5, while portraits,
    /// frames and badges keep the default 0.
    /// </summary>
    public static Gift Of(string giftType, int id) => Kinds.GetGiftType(giftType) switch
    {
        GiftTypes.Item => OfItem(ItemStaticData.GetItem(id)),
        GiftTypes.Role => RoleStaticData.GetRoleByID(id) is { } role ? new(role.roleTitle, role.roleBodyIcon, 4, IsBig: true) : new(),
        GiftTypes.RoleSkin => RoleSkinStaticData.GetRoleSkinByID(id) is { } skin ? new(skin.skinName, skin.skinIcon, skin.quality, IsBig: true, Description: skin.skinText) : new(),
        GiftTypes.Prop => OfProp(PropStaticData.GetProp(id)),
        GiftTypes.Emoticon => EmoticonStaticData.GetEmoticon(id) is { } sticker ? new(sticker.emoticonName, sticker.emoticonPath, sticker.quality, Description: sticker.emoticonText) : new(),
        GiftTypes.PersonalAnimation => PersonalAnimationStaticData.GetPersonalAnimationData(id) is { } move ? new(move.animationName, move.animationIcon, move.quality) : new(),
        GiftTypes.Portrait => PortraitStaticData.GetPortrait(id) is { } portrait ? new(portrait.portraitName, portrait.portraitIcon) : new(),
        GiftTypes.PortraitFrame => PortraitFrameStaticData.GetPortraitFrame(id) is { } frame ? new(frame.portraitFrameName, frame.portraitFrameIcon) : new(),
        GiftTypes.Badge => new(BadgeStaticData.GetBadgeByID(id)?.badgeName ?? ""),
        _ => VIPChallengeStaticData.GetVIPChallenge(id) is { } challenge ? new(challenge.title, ChallengeIcon, 5) : new(),
    };

    static Gift OfItem(Item? item)
    {
        // Still marked as counted, because that depends on the kind and not on the row.
        if (item is null) return new(IsCounted: true);
        var piece = Kinds.GetPieceType(item.typeParameter);
        bool isSpentAtOnce = item.ID is ItemStaticData.StarID or ItemStaticData.SeasonExpID; // they lift a level, and none is kept
        // Empty means that no count is given, which differs from "0" for an item that the player
        // has none of.
        var owned = item.itemType == "" || isSpentAtOnce ? "" : $"{UIPlayerData.BagData.GetItemCount(item.ID)}";
        // Any kind of piece sets IsPiece, but only a character's piece is big as well.
        return new(item.itemName, item.itemIcon, item.quality, piece != PieceTypes.NotPiece, piece == PieceTypes.CharacterPiece, item.itemText, owned, item.gainMethods, IsCounted: true, IsVisit: item.Visitor is not null);
    }

    static Gift OfProp(Prop? prop) => prop is null ? new(IsCounted: true)
        : new(prop.propName, UISpecialIcon.PropIcon(prop.propIcon), prop.quality, Description: prop.propDescription, Owned: $"{UIPlayerData.PropData.GetUIPlayerPropByIndex(prop.ID).count}", IsCounted: true);
}
