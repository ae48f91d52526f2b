using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>How something that the player lacks can be got: it is sold, sewn from patches, or comes in the way that the text tells.</summary>
/// <param name="Goods">One row for each currency.</param>
public sealed record HowToGet(IReadOnlyList<Shop> Goods, Pieces? Pieces, string Text)
{
    const string NotYet = "Error_Code_505", WithPuppet = "Lab_FollowRole";

    public bool IsSold => Goods.Count > 0;

    public bool CanSew => UIPlayerData.BagData.CanSew(Pieces);

    public static HowToGet Of(string unlockType, string unlockParameter)
    {
        var unlock = Kinds.GetRoleUnlockType(unlockType);
        var parameter = unlockParameter.Trim();
        return unlock switch
        {
            UnlockTypes.Shop => new([.. Data.Helpers.Util.ToNumbers(parameter).Select(ShopStaticData.GetShop).OfType<Shop>()], null, ""),
            UnlockTypes.Item => new([], Pieces.Parse(unlock, parameter), ""),
            UnlockTypes.Text => new([], null, UITexts.Say(parameter)),
            _ => new([], null, UITexts.Say(unlock == UnlockTypes.FollowRole ? WithPuppet : NotYet)),
        };
    }

    /// <summary>A piece of an outfit is got with the outfit.</summary>
    public static HowToGet Of(RoleSkin skin)
    {
        if (skin.Unlock == UnlockTypes.Inherit && int.TryParse(skin.unlockParameter, out int outfit) && RoleSkinStaticData.GetRoleSkinByID(outfit) is { } whole) skin = whole;
        return Of(skin.unlockType, skin.unlockParameter);
    }

    public static HowToGet Of(Role role) => Of(role.unlockType, role.unlockParameter);
}
