using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    public PuppetView? Puppet(int role) => Role.Puppets.FirstOrDefault(puppet => puppet.TemplateId == role);

    /// <summary>For good; a visitor counts only as <see cref="CanPlay"/>.</summary>
    public bool Owns(int role) => Puppet(role) is { ExpireTime: "" };

    public bool CanPlay(int role) => Puppet(role) is { } puppet && (puppet.ExpireTime == "" || Stamp.Read(puppet.ExpireTime) > Clock.Now);

    public bool OwnsSkin(int skin) => Role.PuppetSkins.Any(owned => owned.TemplateId == skin);

    /// <summary>A puppet stays, and brings its head and clothes along.</summary>
    public void Welcome(int role)
    {
        var row = RoleStaticData.GetRoleByID(role) ?? throw new Refusal(Codes.NotForSale);
        var puppet = Puppet(role) ?? Enter(row);
        puppet.ExpireTime = "";
        OnOwned();
        foreach (var skin in Util.ToNumbers(row.originalSkinList)) GainSkin(skin);
        BorrowFaces();
        Changes.Puppets[role] = puppet;
    }

    /// <summary>Whoever lives with a puppet may show its face beside their own name.</summary>
    public void BorrowFaces()
    {
        var known = Numbers.Read(Role.ExtHeadImage);
        foreach (var face in PortraitStaticData.Instance.Data)
            if (face.Unlock == UnlockTypes.FollowRole && Owns((int)Numbers.One(face.unlockParameter)) && !known.Contains(face.ID)) Give("portrait", face.ID, 1);
    }

    /// <summary>Puts a puppet on the stage of somebody new, and its face beside their name.</summary>
    public void Show(int role)
    {
        Role.ShowPuppet = role;
        Role.HeadImage = $"{PortraitStaticData.Instance.Data.FirstOrDefault(face => face.portraitIcon == RoleStaticData.GetRoleByID(role)?.roleIcon)?.ID ?? 1}";
    }

    /// <summary>A puppet comes for some days, or stays longer.</summary>
    public void Lend(int role, int days)
    {
        if (Owns(role)) throw new Refusal(Codes.OwnedAlready);
        var row = RoleStaticData.GetRoleByID(role) ?? throw new Refusal(Codes.NotForSale);
        var puppet = Puppet(role) ?? Enter(row);
        puppet.ExpireTime = Stamp.Prolong(puppet.ExpireTime, TimeSpan.FromDays(days));
        Changes.Puppets[role] = puppet;
    }

    /// <summary>An outfit brings its pieces.</summary>
    public void GainSkin(int skin)
    {
        var row = RoleSkinStaticData.GetRoleSkinByID(skin);
        foreach (int part in RoleSkinStaticData.GetSuitRoleSkinList(row).Select(piece => piece.ID).Prepend(skin))
        {
            if (OwnsSkin(part)) continue;
            var view = new RolePuppetSkinView { TemplateId = part };
            Role.PuppetSkins.Add(view);
            Changes.PuppetSkins[part] = view;
        }
        OnOwned();
    }

    PuppetView Enter(Role row)
    {
        var puppet = new PuppetView { TemplateId = row.ID, Id = $"{++LastId}", ActionId = row.animNameInLobby, SkinView = new() };
        Role.Puppets.Add(puppet);
        return puppet;
    }
}

/// <summary>Which puppet is shown, what it wears and how it greets.</summary>
sealed class Wardrobe
{
    public Wardrobe(LobbyRules lobby)
    {
        lobby.Answer<SetShowPuppetRequest, SetShowPuppetResponse>((player, request) =>
        {
            if (!player.Owns(request.TemplateId)) throw new Refusal(Codes.NotOwned);
            player.Role.ShowPuppet = request.TemplateId;
            player.IsChanged = true;
            player.Team?.TellChange(); // or friends would see the old one for a moment when they come from the match
            return new();
        });
        lobby.Answer<SetPuppetActionRequest, SetPuppetActionResponse>((player, request) =>
        {
            if (player.Puppet(request.PuppetId) is not { } puppet) throw new Refusal(Codes.NotOwned);
            bool isItsOwn = RoleStaticData.GetRoleByID(puppet.TemplateId)?.animNameInLobby == request.ActionId;
            if (!isItsOwn && player.Role.Actions.All(move => move.TemplateId != request.ActionId)) throw new Refusal(Codes.NotOwned);
            puppet.ActionId = request.ActionId;
            player.IsChanged = true;
            return new();
        });
        lobby.Answer<SavePuppetSkinRequest, SavePuppetSkinResponse>(Dress);
        lobby.Answer<SetEmoticonRequest, SetEmoticonResponse>(SetSticker);
    }

    static SavePuppetSkinResponse Dress(Player player, SavePuppetSkinRequest request)
    {
        var look = request.SkinView ?? new();
        if (player.Puppet(request.PuppetSdtId) is not { } puppet) throw new Refusal(Codes.NotYourClothes);
        var brought = Util.ToNumbers(RoleStaticData.GetRoleByID(puppet.TemplateId)?.originalSkinList);
        foreach (var place in PuppetSkinView.Descriptor.Fields.InDeclarationOrder()) // they are called like what belongs there
        {
            int skin = (int)place.Accessor.GetValue(look);
            bool fits = RoleSkinStaticData.GetRoleSkinByID(skin)?.skinSubtype == place.Name && (player.OwnsSkin(skin) || brought.Contains(skin));
            if (skin != 0 && !fits) throw new Refusal(Codes.NotYourClothes);
        }
        puppet.SkinView = look;
        player.Changes.Puppets[puppet.TemplateId] = puppet;
        player.Progress("Wear");
        return new() { ChangedData = player.TakeChanges() };
    }

    /// <summary>Slots count from 0; one sticker sits in one slot only.</summary>
    static SetEmoticonResponse SetSticker(Player player, SetEmoticonRequest request)
    {
        const int slots = 3;
        if (request.Index is < 0 or >= slots || player.Role.Emoticons.All(sticker => sticker.Id != request.UserEmoticonID)) throw new Refusal(Codes.NotOwned);
        var list = player.Role.EmoticonList.Concat(new long[slots]).Take(slots).ToArray();
        // One that lies on the wheel already changes places with the other.
        if (Array.IndexOf(list, request.UserEmoticonID) is >= 0 and var before) list[before] = list[request.Index];
        list[request.Index] = request.UserEmoticonID;
        player.Role.EmoticonList.Clear();
        player.Role.EmoticonList.Add(list);
        player.Set(RoleProperty.Emoticon, Numbers.Write(list));
        return new() { ChangedData = player.TakeChanges() };
    }
}
