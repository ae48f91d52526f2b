using Knockabout.Data.Tables;

namespace Knockabout.Client.Stores;

/// <summary>Something to wear that the player owns or has borrowed.</summary>
public sealed class UIPlayerSkin(int id)
{
    public int ID => id;

    /// <summary>Until when it is lent; empty when it stays for good.</summary>
    public string expiryDate { get; set; } = "";

    public RoleSkin? GetStaticData => RoleSkinStaticData.GetRoleSkinByID(id);

    public bool IsFreeCard => Expiry.IsLimited(expiryDate);

    public bool IsExpiry => Expiry.IsOver(expiryDate);

    public bool CanUse => !IsExpiry;
}
