/*
 * Turns words from table columns such as unlockType and giftType into enum values, and gift types
 * into the codes of their names. GetRoleUnlockType and GetGiftType share Kind, which logs words it
 * doesn't know, while GetPieceType lets them pass silently.
 */
using Knockabout.Engine;

namespace Knockabout.Data.Tables;

/// <summary>What a gift is.</summary>
public enum GiftTypes
{
    /// <summary>
    /// Stands first, so an empty or unknown giftType falls back on it.
    /// </summary>
    Item,
    Role,
    RoleSkin,
    Prop,
    Emoticon,
    PersonalAnimation,
    Portrait,
    PortraitFrame,
    Badge,
    VipChallenge,
}

public enum PieceTypes
{
    NotPiece,
    CharacterPiece,
    EquipmentPiece,
}

/// <summary>What tables write as a word, as a kind. They write the words in any case.</summary>
public static class Kinds
{
    public static UnlockTypes GetRoleUnlockType(string? unlockType) => Kind<UnlockTypes>(unlockType);

    public static GiftTypes GetGiftType(string? giftType) => Kind<GiftTypes>(giftType);

    /// <summary>
    /// A text that names no piece, such as a card's "buff,...", quietly becomes NotPiece.
    /// </summary>
    public static PieceTypes GetPieceType(string? typeParameter) => Enum.TryParse(typeParameter, true, out PieceTypes type) ? type : default;

    /// <summary>What players call such a gift.</summary>
    public static string GetUILocalizeType(string? giftType) => GetGiftType(giftType) switch
    {
        GiftTypes.Item => "UI_Prop",
        GiftTypes.Role => "Main_006",
        GiftTypes.RoleSkin => "UI_Appearance",
        GiftTypes.Prop => "UI_Prop2",
        GiftTypes.Emoticon => "Btn_Emoji",
        GiftTypes.PersonalAnimation => "Btn_Action",
        GiftTypes.Portrait => "UI_MyHeadIcon",
        GiftTypes.PortraitFrame => "UI_PhotoFrame",
        GiftTypes.VipChallenge => "UI_Challenge",
        _ => "",
    };

    static T Kind<T>(string? name) where T : struct, Enum
    {
        // A failed TryParse leaves the enum's zero value in kind, so a null or empty name quietly
        // means Locked or Item; a wrong word ends the same, but is logged.
        if (Enum.TryParse(name, true, out T kind) || string.IsNullOrEmpty(name)) return kind;
        Log.Error("解锁类型出错：" + name);
        return default;
    }
}
