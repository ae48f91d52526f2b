using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    public string Signature { get; set; } = "";

    /// <summary>The place that the player shows; empty hides it.</summary>
    public string Place { get; set; } = "";

    /// <summary>The voice greeting's file.</summary>
    public string Greeting { get; set; } = "";
    public float GreetingSeconds { get; set; }
    public int GreetingPlays { get; set; }

    /// <summary>Notes about others that only the player sees.</summary>
    public Dictionary<string, string> Remarks { get; init; } = [];
}

/// <summary>What players change about themselves and note about others.</summary>
sealed class Profile
{
    const int RenameCard = 10010;
    static readonly TimeSpan renamePause = TimeSpan.FromDays(3);

    readonly LobbyRules lobby;

    public Profile(LobbyRules lobby)
    {
        this.lobby = lobby;
        lobby.Answer<ChangeNicknameRequest, ChangeNicknameResponse>(Rename);
        lobby.Answer<ChangeSignatureRequest, ChangeSignatureResponse>((player, request) =>
        {
            player.Signature = request.Signature;
            return Changed<ChangeSignatureResponse>(player);
        });
        lobby.Answer<ChangeSexRequest, ChangeSexResponse>((player, request) =>
        {
            player.Role.Sex = request.Sex == 1 ? Sex.Male : Sex.Female;
            return Changed<ChangeSexResponse>(player);
        });
        lobby.Answer<ChangeHeadIconRequest, ChangeHeadIconResponse>(ChangeHead);
        lobby.Answer<ChangeLocationRequest, ChangeLocationResponse>(ChangePlace);
        lobby.Answer<ChangeRemarkRequest, ChangeRemarkResponse>((player, request) =>
        {
            if (lobby.Players.Find(request.Account) is null) throw new Refusal(Codes.UnknownPlayer);
            player.Remarks[request.Account] = request.Remark;
            return Changed<ChangeRemarkResponse>(player);
        });
        lobby.Answer<ChangeMediaInfoRequest, ChangeMediaInfoResponse>((player, request) =>
        {
            (player.Greeting, player.GreetingSeconds, player.GreetingPlays) = (request.MediaPath, request.Duration, 0);
            return Changed<ChangeMediaInfoResponse>(player);
        });
        lobby.Answer<ChangeMediaPlayTimesRequest, ChangeMediaPlayTimesResponse>((_, request) =>
        {
            if (lobby.Players.Find(request.Account) is not { } owner || owner.Greeting != request.MediaPath) throw new Refusal(Codes.UnknownPlayer);
            owner.GreetingPlays++;
            return Changed<ChangeMediaPlayTimesResponse>(owner);
        });
    }

    static T Changed<T>(Player player) where T : new()
    {
        player.IsChanged = true;
        return new();
    }

    /// <summary>The first new name is free, each later one takes a card and three days.</summary>
    ChangeNicknameResponse Rename(Player player, ChangeNicknameRequest request)
    {
        var name = request.Nickname;
        int width = name.Sum(letter => letter > 255 ? 2 : 1);
        if (width is < 4 or > 14 || name.Any(letter => !char.IsLetterOrDigit(letter) && letter != '-')) throw new Refusal(Codes.BadName);
        if (lobby.Players.All.Any(other => other.Role.Name == name)) throw new Refusal(Codes.NameTaken);
        if (Stamp.Read(player.Role.RenameTime) is { } last)
        {
            if (Clock.Now - last < renamePause) throw new Refusal(Codes.Later);
            player.Spend(RenameCard, 1);
        }
        player.Role.Name = name;
        player.Role.RenameTime = Stamp.Now;
        player.Set(RoleProperty.Nickname, name);
        player.Set(RoleProperty.RenameTime, player.Role.RenameTime);
        return new() { ChangedData = player.TakeChanges() };
    }

    static ChangeHeadIconResponse ChangeHead(Player player, ChangeHeadIconRequest request)
    {
        bool ownsImage = Numbers.Read(player.Role.ExtHeadImage).Contains(Numbers.One(request.HeadImage));
        bool ownsFrame = request.HeadBorder.Length == 0 || Numbers.Read(player.Role.ExtHeadFrame).Contains(Numbers.One(request.HeadBorder));
        if (!ownsImage || !ownsFrame) throw new Refusal(Codes.NotOwned);
        player.Role.HeadImage = request.HeadImage;
        if (request.HeadBorder.Length > 0) player.Role.HeadFrame = request.HeadBorder;
        return Changed<ChangeHeadIconResponse>(player);
    }

    static ChangeLocationResponse ChangePlace(Player player, ChangeLocationRequest request)
    {
        player.Place = request.Location;
        player.Role.UpdateLocationTime = Stamp.Now;
        player.Set(RoleProperty.LocationTime, player.Role.UpdateLocationTime);
        return new() { ChangedData = player.TakeChanges() };
    }
}
