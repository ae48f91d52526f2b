/*
 * Lists the playable puppets and finds them by id or by the patches that unlock them. A patch
 * search walks the rows in table order and stops at the first match, parsing unlockType and
 * unlockParameter of each row again on the way, since nothing is cached.
 */
namespace Knockabout.Data.Tables;

/// <summary>The puppets that one can play.</summary>
public sealed class RoleStaticData : BaseStaticData<RoleStaticData, Role>
{
    public override string TableName => "Role";

    public static IReadOnlyList<Role> RoleList => Instance.Data;

    public static int GetTotalRoleCount => Instance.Data.Count;

    public static Role? GetRoleByID(int roleID) => Instance.ById(roleID);

    /// <summary>The puppet that is sewn from such patches.</summary>
    public static Role? GetRoleByPieceID(int pieceID) => Instance.Data.FirstOrDefault(role => role.Pieces?.ItemID == pieceID);

    /// <summary>How many patches it takes; -1 when nobody is sewn from them.</summary>
    public static int GetRolePieceCountByPieceID(int pieceID) => GetRoleByPieceID(pieceID)?.Pieces?.Count ?? -1;
}

public sealed class Role : IRow
{
    public int ID { get; init; }
    [TextKey] public string roleName = "";
    [TextKey] public string roleTitle = "";
    public int order;
    [Picture] public string roleIcon = "";
    [Picture] public string rolePortrait = "";
    [Picture] public string roleFullBodyIcon = "";
    [Picture] public string roleBodyIcon = "";
    public string roleBackground = "";
    public string roleModel = "";
    public int roleBody;
    [RowOf("Skill")] public int skillID;
    [RowOf("Skill")] public int smallSkillID;
    public int smallSkillCD;
    public string fightModelPath = "";
    public string lobbyModelPath = "";
    [RowOf("RoleSkin")] public string originalSkinList = "";
    [RowOf("PersonalAnimation")] public int animNameInLobby;
    public string unlockType = "";
    public string unlockParameter = "";

    /// <summary>
    /// Worked out from the text at each call; RowReader fills fields and ID, so a column named
    /// Unlock would be passed over.
    /// </summary>
    public UnlockTypes Unlock => Kinds.GetRoleUnlockType(unlockType);
    /// <summary>
    /// With an Item unlock, "12,30" gives patch 12 and count 30, "12,x" gives count -1, and "12"
    /// gives null because there must be exactly two parts.
    /// </summary>
    public Pieces? Pieces => Tables.Pieces.Parse(Unlock, unlockParameter);
}
