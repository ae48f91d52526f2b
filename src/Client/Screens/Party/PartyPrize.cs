/*
 * Finds a reward's icon by looking its item up in the table that its gift type calls for, and
 * gives an empty string when the row, the item or the type has no match.
 */
using Knockabout.Data.Tables;

namespace Knockabout.Client.Screens;

/// <summary>What a place in the week's ranking brings.</summary>
static class PartyPrize
{
    public static string IconOf(int reward)
    {
        if (RewardListStaticData.GetRewardByID(reward) is not { } row) return "";
        return Kinds.GetGiftType(row.itemType) switch
        {
            GiftTypes.Item => ItemStaticData.GetItem(row.itemID)?.itemIcon ?? "",
            GiftTypes.Role => RoleStaticData.GetRoleByID(row.itemID)?.roleIcon ?? "",
            GiftTypes.RoleSkin => RoleSkinStaticData.GetRoleSkinByID(row.itemID)?.skinIcon ?? "",
            _ => "",
        };
    }
}
