using Knockabout.Data.Tables;
using Knockabout.Match.Actor;

namespace Knockabout.Client.Stores;

/// <summary>A puppet that lives with the player, or visits.</summary>
public sealed class UIPlayerPuppet(int id)
{
    string expiry = "";

    public int ID => id;

    /// <summary>The move that it shows.</summary>
    public int animID { get; set; }

    /// <summary>The jacket with its badges; 0 while it has none of its own.</summary>
    public int badgePage { get; set; }

    /// <summary>Until when it visits; empty when it stays for good.</summary>
    public string expiryDate { get => expiry; set => expiry = value; }

    /// <summary>What it wears in each place; 0 for nothing.</summary>
    public Dictionary<SkinSubTypes, int> skins { get; set; } = Clothes.PuppetSkinViewToFullSkinDic((PuppetSkinView?)null);

    public Role? GetStaticData => RoleStaticData.GetRoleByID(id);

    public bool IsFreeCardPuppet => Expiry.IsLimited(expiry);

    public bool IsExpiry => Expiry.IsOver(expiry);

    public bool CanUse => !IsExpiry;

    public bool UpdateExpiryDate(int seconds) => Expiry.Extend(ref expiry, seconds);

    public Dictionary<SkinSubTypes, int> SkinsClone() => new(skins);

    public bool IsSameSkins(Dictionary<SkinSubTypes, int> other) => skins.Count == other.Count && !skins.Except(other).Any();
}
