using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

/// <summary>What a table's row promises.</summary>
sealed record Gift(string Kind, int Id, int Count)
{
    /// <summary>Several gifts as tables write them in one cell: kind,id,number.</summary>
    public static IEnumerable<Gift> In(string cell)
    {
        foreach (var gift in cell.Split(';'))
            if (gift.Split(',') is [var kind, var id, var count] && int.TryParse(id, out int number) && int.TryParse(count, out int many)) yield return new(kind, number, many);
    }
}

sealed partial class Player
{
    const int CoinsForSpare = 100;

    /// <summary>Gives what a table's row promises. What the player has already becomes coins, and its visit another one's.</summary>
    /// <returns>Whether it came as promised.</returns>
    public bool Give(string kind, int id, int count)
    {
        if (kind.Length == 0 || id <= 0 || count <= 0) return false;
        var type = Kinds.GetGiftType(kind);
        if (type == GiftTypes.Item && IsSpareVisit(id) && OtherVisit is { } other)
        {
            Gain(other.ID, count);
            return false;
        }
        if (CoinsInstead(type, id, count) is > 0 and var coins)
        {
            Gain(ItemStaticData.GameCoinID, coins);
            return false;
        }
        switch (type)
        {
            case GiftTypes.Item or GiftTypes.Badge:
                Gain(id, count);
                break;
            case GiftTypes.Prop:
                GainProp(id, count);
                break;
            case GiftTypes.Role:
                Welcome(id);
                break;
            case GiftTypes.RoleSkin:
                GainSkin(id);
                break;
            case GiftTypes.Emoticon:
                GainSticker(id);
                break;
            case GiftTypes.PersonalAnimation:
                GainMove(id);
                break;
            case GiftTypes.Portrait:
                Role.ExtHeadImage = With(Role.ExtHeadImage, id);
                Set(RoleProperty.ExtHeadImage, Role.ExtHeadImage);
                break;
            case GiftTypes.PortraitFrame:
                Role.ExtHeadFrame = With(Role.ExtHeadFrame, id);
                Set(RoleProperty.ExtHeadBorder, Role.ExtHeadFrame);
                break;
            case GiftTypes.VipChallenge:
                OpenSeries(id);
                break;
        }
        return true;
    }

    /// <summary>Patches of what the player has already, or can sew: they are of no use any more, unless somebody swaps them for something.</summary>
    public bool IsSparePatch(int item)
    {
        if (ActivityStaticData.ActivityList.Any(row => row.IsSwap && ActivityStaticData.IsActivityInDate(row.ID) && row.Price.Any(need => need.ItemID == item))) return false;
        if (RoleStaticData.GetRoleByPieceID(item) is { Pieces: { } forPuppet } role) return Owns(role.ID) || Count(item) >= forPuppet.Count;
        return RoleSkinStaticData.GetRoleSkinByPieceID(item) is { Pieces: { } forSkin } skin && (OwnsSkin(skin.ID) || Count(item) >= forSkin.Count);
    }

    /// <summary>Whoever lives with the player has no need to visit them.</summary>
    public bool IsSpareVisit(int item) => ItemStaticData.GetItem(item)?.Visitor is { } role && Owns(role);

    /// <summary>By a puppet that doesn't live here yet.</summary>
    Item? OtherVisit => ItemStaticData.Instance.Data.FirstOrDefault(card => card.itemType == "freecard" && !IsSpareVisit(card.ID));

    int CoinsInstead(GiftTypes type, int id, int count) =>
        type == GiftTypes.Item && (IsSparePatch(id) || IsSpareVisit(id)) ? count * ItemStaticData.GetItem(id)!.packagePrice : CoinsForSpare * WorthOfSpare(type, id);

    /// <summary>Of what the player has already and nobody needs twice, by its quality; 0 for everything else.</summary>
    int WorthOfSpare(GiftTypes type, int id) => !Has(type, id) ? 0 : type switch
    {
        GiftTypes.Role => 5,
        GiftTypes.RoleSkin => RoleSkinStaticData.GetRoleSkinByID(id)?.quality ?? 1,
        GiftTypes.Emoticon => EmoticonStaticData.GetEmoticon(id)?.quality ?? 1,
        GiftTypes.PersonalAnimation => PersonalAnimationStaticData.GetPersonalAnimationData(id)?.quality ?? 1,
        _ => 3,
    };

    /// <summary>Of what nobody needs twice.</summary>
    bool Has(GiftTypes type, int id) => type switch
    {
        GiftTypes.Role => Owns(id),
        GiftTypes.RoleSkin => OwnsSkin(id),
        GiftTypes.Emoticon => OwnsSticker(id),
        GiftTypes.PersonalAnimation => OwnsMove(id),
        GiftTypes.Portrait => Numbers.Read(Role.ExtHeadImage).Contains(id),
        GiftTypes.PortraitFrame => Numbers.Read(Role.ExtHeadFrame).Contains(id),
        _ => false,
    };

    /// <summary>All that the tables give away, also what is younger than the player.</summary>
    /// <returns>Whether something was missing.</returns>
    public bool GainFreeThings()
    {
        (string Kind, int Id, string Unlock)[] things =
        [
            .. RoleStaticData.Instance.Data.Select(row => ("role", row.ID, row.unlockType)),
            .. RoleSkinStaticData.Instance.Data.Select(row => ("roleSkin", row.ID, row.unlockType)),
            .. EmoticonStaticData.Instance.Data.Select(row => ("emoticon", row.ID, row.unlockType)),
            .. PersonalAnimationStaticData.Instance.Data.Select(row => ("personalAnimation", row.ID, row.unlockType)),
            .. PortraitStaticData.Instance.Data.Select(row => ("portrait", row.ID, row.unlockType)),
            .. PortraitFrameStaticData.Instance.Data.Select(row => ("portraitFrame", row.ID, row.unlockType)),
        ];
        bool wasMissing = false;
        foreach (var (kind, id, _) in things.Where(thing => Kinds.GetRoleUnlockType(thing.Unlock) == UnlockTypes.Default))
            if (!Has(Kinds.GetGiftType(kind), id)) wasMissing |= Give(kind, id, 1);
        return wasMissing;
    }

    public void Give(ThreeGiftsRow row)
    {
        foreach (var (kind, id, count) in row.Gifts) Give(kind, id, count);
    }

    /// <summary>All gifts of a cell.</summary>
    public void Give(string cell)
    {
        foreach (var gift in Gift.In(cell)) Give(gift.Kind, gift.Id, gift.Count);
    }

    /// <summary>Doubles what matches bring of that item for a while.</summary>
    public void Buff(int item, int minutes)
    {
        Role.BuffMap[$"{item}"] = Stamp.Prolong(Role.BuffMap.GetValueOrDefault($"{item}", ""), TimeSpan.FromMinutes(minutes));
        TellBuffs();
    }

    public void TellBuffs() => Set(RoleProperty.Buff, System.Text.Json.JsonSerializer.Serialize(Role.BuffMap));

    public bool HasBuff(int item) => Stamp.Read(Role.BuffMap.GetValueOrDefault($"{item}", "")) > Clock.Now;

    public bool OwnsSticker(int id) => Role.Emoticons.Any(owned => owned.TemplateId == id);

    public bool OwnsMove(int id) => Role.Actions.Any(owned => owned.TemplateId == id);

    void GainSticker(int id)
    {
        do LastId++;
        while (Role.Emoticons.Any(owned => owned.Id == LastId)); // somebody wrote that one into their file themselves
        var sticker = new EmoticonView { TemplateId = id, Id = LastId };
        Role.Emoticons.Add(sticker);
        Changes.Emoticons[sticker.Id] = sticker;
    }

    void GainMove(int id)
    {
        var move = new ActionView { TemplateId = id };
        Role.Actions.Add(move);
        Changes.ActionMap[id] = move;
    }

    static string With(string list, int id) => Numbers.Write(Numbers.Read(list).Append(id).Distinct());
}
