/*
 * Tells for a patch ID how many are needed and whether what they make is owned. Of tries skins
 * before roles, so a skin wins if both match.
 */
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;

namespace Knockabout.Client.Screens;

/// <summary>What patches are collected for.</summary>
readonly record struct PatchGoal(int PieceID, int Needed, bool IsOwned)
{
    /// <summary>
    /// Reads the bag each time, whereas IsOwned stays as it was when Of ran.
    /// </summary>
    public bool CanSew => !IsOwned && UIPlayerData.BagData.GetItemCount(PieceID) >= Needed;

    /// <summary>Null for patches of which nothing is made.</summary>
    public static PatchGoal? Of(int pieceID)
    {
        if (RoleSkinStaticData.GetRoleSkinByPieceID(pieceID) is { Pieces: { } skinPieces })
            return new(pieceID, skinPieces.Count, UIPlayerData.RoleSkinData.GetRoleSkinBySkinPieceID(pieceID) is not null);
        if (RoleStaticData.GetRoleByPieceID(pieceID) is { Pieces: { } rolePieces } role)
            return new(pieceID, rolePieces.Count, UIPlayerData.PuppetData.LivesHere(role.ID));
        return null;
    }
}
