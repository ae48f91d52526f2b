/*
 * Answers which skins belong together, who may wear them and what patches make them. Skins form
 * families through unlockParameter: one whose unlockType is Inherit holds there the ID of the skin
 * it comes with, and GetInheritRoleSkinList follows that link both ways with WithParameter and
 * Parent. Puppets and skins are linked twice, by a skin's matchRole and by a role's
 * originalSkinList, both of them IDs with commas between. The searches keep no results, so each
 * goes through the rows again.
 */
using Knockabout.Data.Helpers;

namespace Knockabout.Data.Tables;

/// <summary>Everything that a puppet can wear.</summary>
public sealed partial class RoleSkinStaticData : BaseStaticData<RoleSkinStaticData, RoleSkin>
{
    public override string TableName => "RoleSkin";

    public static IReadOnlyList<RoleSkin> RoleSkinList => Instance.Data;

    /// <summary>How many looks there are to collect.</summary>
    public static int GetTotalSkinCount => Instance.Data.Count(IsCollectable);

    public static RoleSkin? GetRoleSkinByID(int skinID) => Instance.ById(skinID);

    /// <summary>A suit counts by its pieces, heads and what only skills use don't count.</summary>
    public static bool IsCollectable(RoleSkin? skin) => skin is not null
        && skin.Unlock == UnlockTypes.Inherit == (skin.Type == SkinTypes.Suit) && skin.skinType != "roleskin_special" && skin.skinSubtype != "body1";

    public static List<RoleSkin> GetSkinListByType(string skinType) => [.. Instance.Data.Where(skin => skin.skinType == skinType)];

    /// <summary>The skin with all that are unlocked together with it.</summary>
    public static List<RoleSkin> GetInheritRoleSkinList(RoleSkin? skin) => skin?.Unlock switch
    {
        UnlockTypes.Shop or UnlockTypes.Item => [.. WithParameter($"{skin.ID}"), skin],
        UnlockTypes.Inherit => [.. WithParameter(skin.unlockParameter).Where(other => other.unlockType == skin.unlockType), .. Parent(skin)],
        UnlockTypes.Text when skin.Type == SkinTypes.Suit => [.. WithParameter($"{skin.ID}"), skin],
        UnlockTypes.Text => [skin],
        _ => [],
    };

    /// <summary>The pieces of a suit.</summary>
    public static List<RoleSkin> GetSuitRoleSkinList(RoleSkin? suit) =>
        suit is null ? [] : [.. WithParameter($"{suit.ID}").Where(skin => skin.SubType != SkinSubTypes.Suit)];

    /// <summary>
    /// Whole entries are compared, so role 12 isn't found in "112,3".
    /// </summary>
    public static bool CheckCanUseThisBody(RoleSkin? skin, Role? role) =>
        skin is not null && role is not null && skin.matchRole.Split(',').Contains($"{role.ID}");

    /// <summary>
    /// The role's own list decides here, not the skin's originalSkin flag.
    /// </summary>
    public static bool CheckIsDefaultSkinOf(RoleSkin? skin, Role? role) =>
        skin is not null && role is not null && role.originalSkinList.Split(',').Contains($"{skin.ID}");

    public static bool CheckIsDefaultSkin(RoleSkin? skin) => CheckIsDefaultSkin(skin, out _);

    /// <summary>Whether some puppets wear it from the start, and which.</summary>
    public static bool CheckIsDefaultSkin(RoleSkin? skin, out List<Role> targetRoles)
    {
        // A null skin fits no role, so the list is then empty, never null.
        targetRoles = [.. RoleStaticData.Instance.Data.Where(role => CheckIsDefaultSkinOf(skin, role))];
        return targetRoles.Count > 0;
    }

    /// <summary>Made for this puppet, and not for everybody.</summary>
    public static bool CheckSkinIsMatchWithThisRoleButNotAll(RoleSkin? skin, Role? role)
    {
        if (skin is null || role is null || skin.originalSkin) return false;

        // The roles of the whole family together: with one piece for role 3 and another for role
        // 4, each counts as made for both. Where GetInheritRoleSkinList gives nothing, as for
        // Default or FollowRole, the set is empty and the answer false.
        var roles = GetInheritRoleSkinList(skin).SelectMany(member => Util.ToArray(member.matchRole, ',')).ToHashSet();
        // A set as large as the role table means everybody.
        return roles.Count < RoleStaticData.Instance.Data.Count && roles.Contains($"{role.ID}");
    }

    /// <summary>What a puppet wears there from the start; 0 for nothing.</summary>
    public static int GetDefaultSkinOfRole(Role? role, string skinSubtype) =>
        Util.ToNumbers(role?.originalSkinList).Select(GetRoleSkinByID).FirstOrDefault(skin => skin?.skinSubtype == skinSubtype)?.ID ?? 0;

    /// <summary>
    /// None turns into an empty text and so looks for a skin whose skinSubtype is empty.
    /// </summary>
    public static int GetDefaultSkinOfRole(Role? role, SkinSubTypes skinSubtype) =>
        GetDefaultSkinOfRole(role, SkinSubTypeFromUITypeToDataType(skinSubtype));

    /// <summary>The skin that is sewn from such patches.</summary>
    public static RoleSkin? GetRoleSkinByPieceID(int pieceID) => Instance.Data.FirstOrDefault(skin => skin.Pieces?.ItemID == pieceID);

    /// <summary>How many patches it takes; -1 when nothing is sewn from them.</summary>
    public static int GetRoleSkinPieceCountByPieceID(int pieceID) => GetRoleSkinByPieceID(pieceID)?.Pieces?.Count ?? -1;

    /// <summary>
    /// A null skin has no SubType and gives false.
    /// </summary>
    public static bool IsDecorate(RoleSkin? skin) =>
        skin?.SubType is SkinSubTypes.Decorate_Head or SkinSubTypes.Decorate_Face or SkinSubTypes.Decorate_Handing;

    /// <summary>
    /// Compares the text alone, whatever the unlockType: "5001" finds what inherits from skin 5001,
    /// but also any other row with just that text. A caller that wants one kind of unlock must
    /// filter, as GetInheritRoleSkinList does when it starts from an inherited skin.
    /// </summary>
    static List<RoleSkin> WithParameter(string parameter) => [.. Instance.Data.Where(skin => skin.unlockParameter == parameter)];

    /// <summary>
    /// One skin at most: only the first number is read, and OfType drops it when no skin has that
    /// ID.
    /// </summary>
    static IEnumerable<RoleSkin> Parent(RoleSkin skin) => Util.ToNumbers(skin.unlockParameter).Take(1).Select(GetRoleSkinByID).OfType<RoleSkin>();
}

public sealed class RoleSkin : IRow
{
    public int ID { get; init; }
    [TextKey] public string skinName = "";
    [TextKey] public string skinText = "";
    public int quality;
    public string skinType = "";
    public string skinSubtype = "";
    public string skinPath = "";
    public string skinTexture = "";
    [Picture] public string skinIcon = "";
    /// <summary>
    /// IDs of roles with commas between, no single number.
    /// </summary>
    [RowOf("Role")] public string matchRole = "";
    public bool originalSkin;
    public string unlockType = "";
    /// <summary>
    /// Its meaning hangs on unlockType: a skin's ID for Inherit, a piece and its count for Item.
    /// </summary>
    public string unlockParameter = "";

    public UnlockTypes Unlock => Kinds.GetRoleUnlockType(unlockType);
    public SkinTypes Type => RoleSkinStaticData.SkinTypeFromDataTypeToUIType(skinType);
    public SkinSubTypes SubType => RoleSkinStaticData.SkinSubTypeFromDataTypeToUIType(skinSubtype);
    /// <summary>
    /// Null means that no patches make this skin; GetRoleSkinByPieceID then passes over it, since
    /// null equals no pieceID.
    /// </summary>
    public Pieces? Pieces => Tables.Pieces.Parse(Unlock, unlockParameter);
}
