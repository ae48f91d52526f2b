/*
 * Looks up rows of the Role table by id in the shared Instance; the row class only holds the
 * columns.
 */
namespace Knockabout.Game.Core;

/// <summary>The puppets that one can play.</summary>
public sealed class RoleStaticData : BaseStaticData<RoleStaticData, Role>
{
    public override string TableName => "Role";

    /// <summary>
    /// The result may be null, so check it before reading a column.
    /// </summary>
    public static Role? GetRoleByID(int roleID) => Instance.ById(roleID);
}

public sealed class Role : IRow
{
    public int ID { get; init; }
    /// <summary>
    /// Text columns start out empty instead of null, so a column that is never filled can still be
    /// read without a null check.
    /// </summary>
    public string roleName = "";
    public string roleTitle = "";
    public int order;
    public string roleIcon = "";
    public string rolePortrait = "";
    public string roleFullBodyIcon = "";
    public string roleBodyIcon = "";
    public string roleBackground = "";
    public string roleModel = "";
    public int roleBody;
    public int skillID;
    public int smallSkillID;
    public int smallSkillCD;
    public string fightModelPath = "";
    public string lobbyModelPath = "";
    public string originalSkinList = "";
    public int animNameInLobby;
    public string unlockType = "";
    public string unlockParameter = "";
}
