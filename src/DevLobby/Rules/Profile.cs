/*
 * Answers the requests by which players change their name, signature, sex, head image, place,
 * greeting and notes. The constructor registers one handler for each request with the lobby, and a
 * handler that can refuse throws a Refusal before it writes to the player's fields, so a refused
 * request leaves them as they were. Most handlers end in Changed, which marks the player and gives
 * an empty answer. A new name and a new place go through Set instead, and their answer carries
 * what TakeChanges hands out.
 */
using System.Text.Json.Serialization;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    public string Signature { get; set; } = "";

    /// <summary>Where the player says they live. Only they see it while it is hidden.</summary>
    public string Place { get; set; } = "";
    /// <summary>
    /// Hiding leaves Place as it is, so the same place can be shown again later without counting as
    /// a move.
    /// </summary>
    public bool IsPlaceHidden { get; set; }

    /// <summary>
    /// Worked out from the two properties above and so not saved. Provinces asks it before telling
    /// anybody else the province.
    /// </summary>
    [JsonIgnore]
    public bool ShowsPlace => !IsPlaceHidden && Place.Length > 0;

    /// <summary>The voice greeting's file.</summary>
    public string Greeting { get; set; } = "";
    /// <summary>
    /// Comes from the lobby's greetings when the file is set, not from the request.
    /// </summary>
    public float GreetingSeconds { get; set; }
    /// <summary>
    /// Starts again at 0 whenever a greeting is set.
    /// </summary>
    public int GreetingPlays { get; set; }

    /// <summary>Notes about others that only the player sees.</summary>
    public Dictionary<string, string> Remarks { get; init; } = [];
}

/// <summary>What players change about themselves and note about others.</summary>
sealed class Profile
{
    public static readonly TimeSpan RenamePause = TimeSpan.FromDays(3);

    /// <summary>
    /// A day of the month, itself included. Who moved on 3 May may move again from 1 to 7 June, but
    /// neither on 5 May nor on 8 June.
    /// </summary>
    const int LastMovingDay = 7;
    /// <summary>
    /// What may be left of a name once its number and hyphens are gone for it to pass as a number.
    /// The empty entry catches the bare number.
    /// </summary>
    static readonly string[] titles = ["", "QR", "Player", "玩家"];

    readonly LobbyRules lobby;

    public Profile(LobbyRules lobby)
    {
        this.lobby = lobby;
        lobby.Answer<ChangeNicknameRequest, ChangeNicknameResponse>(Rename);
        lobby.Answer<ChangeSignatureRequest, ChangeSignatureResponse>((player, request) =>
        {
            CheckWords(request.Signature, NameRules.LongestSign);
            player.Signature = request.Signature;
            return Changed<ChangeSignatureResponse>(player);
        });
        lobby.Answer<ChangeSexRequest, ChangeSexResponse>((player, request) =>
        {
            // Other numbers are not refused but pulled into range: 5 becomes 1, and -3 becomes 0.
            player.Role.Sex = (Sex)Math.Clamp(request.Sex, 0, 1);
            return Changed<ChangeSexResponse>(player);
        });
        lobby.Answer<ChangeHeadIconRequest, ChangeHeadIconResponse>(ChangeHead);
        lobby.Answer<ChangeLocationRequest, ChangeLocationResponse>(ChangePlace);
        lobby.Answer<ChangeRemarkRequest, ChangeRemarkResponse>((player, request) =>
        {
            if (lobby.Players.Find(request.Account) is null) throw new Refusal(Codes.UnknownPlayer);
            player.Note(player.Remarks, request.Account, request.Remark);
            return Changed<ChangeRemarkResponse>(player);
        });
        lobby.Answer<ChangeMediaInfoRequest, ChangeMediaInfoResponse>((player, request) =>
        {
            float seconds = lobby.Greetings.Take(player.Account, request.MediaPath, player.Greeting);
            // No length means that there is no such file to take, except with an empty path, which
            // is how a greeting is removed.
            if (seconds == 0 && request.MediaPath != "") throw new Refusal(Codes.UnknownTicket);
            (player.Greeting, player.GreetingSeconds, player.GreetingPlays) = (request.MediaPath, seconds, 0);
            return Changed<ChangeMediaInfoResponse>(player);
        });
        lobby.Answer<ChangeMediaPlayTimesRequest, ChangeMediaPlayTimesResponse>((_, request) =>
        {
            // The path must be that of the greeting the owner has now, so plays of a replaced one
            // don't count for its successor. The length test keeps an empty path from matching a
            // player without a greeting.
            if (lobby.Players.Find(request.Account) is not { Greeting.Length: > 0 } owner || owner.Greeting != request.MediaPath) throw new Refusal(Codes.UnknownPlayer);
            owner.GreetingPlays++;
            // The count belongs to the owner, so the owner is marked as changed and not the one
            // who listened.
            return Changed<ChangeMediaPlayTimesResponse>(owner);
        });
    }

    static T Changed<T>(Player player) where T : new()
    {
        player.IsChanged = true;
        return new();
    }

    /// <summary>
    /// A text of exactly the longest length passes. Length counts UTF-16 units, so most emoji take
    /// two or more.
    /// </summary>
    static void CheckWords(string text, int longest)
    {
        if (text.Length > longest) throw new Refusal(Codes.TooMuch);
        if (SensitiveWordsStaticData.CheckSensitiveWords(text)) throw new Refusal(Codes.BadWords);
    }

    /// <summary>The first new name is free, each later one takes a card and three days. Nobody is called like another one's number, by which friends look for them.</summary>
    ChangeNicknameResponse Rename(Player player, ChangeNicknameRequest request)
    {
        var name = request.Nickname;
        if (!NameRules.Fits(name) || !NameRules.isLegalNumber(name)) throw new Refusal(Codes.BadName);
        if (SensitiveWordsStaticData.CheckSensitiveWords(name)) throw new Refusal(Codes.BadWords);
        // The player is among those searched, but IsTaken compares their own name with capitals:
        // "Bob" may become "BOB", while asking for "Bob" again is refused.
        if (IsNumberOfAnother(name, player) || IsNews(name) || lobby.Players.All.Any(other => IsTaken(name, other, player))) throw new Refusal(Codes.NameTaken);
        if (Stamp.IsWithin(RenamePause, player.Role.RenameTime)) throw new Refusal(Codes.Later);
        // An empty time means that the player was never renamed, so this must come before the time
        // is written below, or the first new name would cost a card, too. The name is also still
        // untouched should Spend throw.
        if (player.Role.RenameTime != "") player.Spend(ItemStaticData.RenameCardID, 1);
        player.Role.Name = name;
        player.Role.RenameTime = Stamp.Now;
        player.Set(RoleProperty.Nickname, name);
        player.Set(RoleProperty.RenameTime, player.Role.RenameTime);
        return new() { ChangedData = player.TakeChanges() };
    }

    /// <summary>Also behind a word by which the game calls those without a name, and before that one has come.</summary>
    static bool IsNumberOfAnother(string name, Player player)
    {
        // "Player-123456" gives the number 123456 and leaves "Player", which is among the titles,
        // so only the player with that number may take it. The account's number starts after its
        // first two characters. The length test has to come before Replace, which throws on an
        // empty search text.
        var number = string.Concat(name.Where(char.IsAsciiDigit));
        return number.Length >= PlayerBook.ShortestNumber && number != player.Account[2..] && titles.Contains(name.Replace(number, "").Replace("-", ""), StringComparer.OrdinalIgnoreCase);
    }

    /// <summary>With it a trumpet would sound like the lobby itself.</summary>
    static bool IsNews(string name) =>
        LanguageStaticData.Instance.GetLanguageByCode("Chat_System") is { } news && new[] { news.English, news.ChineseSimplified }.Contains(name.Replace("-", ""), StringComparer.OrdinalIgnoreCase);

    /// <summary>Searches ignore capitals, and so do readers. One's own name may change them.</summary>
    static bool IsTaken(string name, Player other, Player player) =>
        CompanyNames.Of(other.Role.Name).Contains(name, other == player ? StringComparer.Ordinal : StringComparer.OrdinalIgnoreCase);

    static ChangeHeadIconResponse ChangeHead(Player player, ChangeHeadIconRequest request)
    {
        bool ownsImage = Numbers.Read(player.Role.ExtHeadImage).Contains(Numbers.One(request.HeadImage));
        // An empty border means that the frame stays as it is, so it needs no owning.
        bool ownsFrame = request.HeadBorder.Length == 0 || Numbers.Read(player.Role.ExtHeadFrame).Contains(Numbers.One(request.HeadBorder));
        // Both are checked before either is written, so an owned image isn't put on when its frame
        // is refused.
        if (!ownsImage || !ownsFrame) throw new Refusal(Codes.NotOwned);
        player.Role.HeadImage = request.HeadImage;
        if (request.HeadBorder.Length > 0) player.Role.HeadFrame = request.HeadBorder;
        return Changed<ChangeHeadIconResponse>(player);
    }

    /// <summary>Hiding it and showing it again is always possible, a new one only once a month, in its first week.</summary>
    static ChangeLocationResponse ChangePlace(Player player, ChangeLocationRequest request)
    {
        // With "Rome" stored, "" hides it and "Rome" shows it again, neither of them new; "Oslo"
        // is new and has to pass the monthly rule.
        bool isNew = request.Location.Length > 0 && request.Location != player.Place;
        // Who has never said where they live doesn't move.
        if (isNew && Stamp.Read(player.Role.UpdateLocationTime) is { } last && (Clock.Now.Day > LastMovingDay || Util.IsSameMonth(last, Clock.Now))) throw new Refusal(Codes.Later);
        if (SensitiveWordsStaticData.CheckSensitiveWords(request.Location)) throw new Refusal(Codes.BadWords);
        player.IsPlaceHidden = request.Location.Length == 0;
        if (!player.IsPlaceHidden) player.Place = request.Location;
        // Hiding and showing leave the time alone, so they don't use up the month's move.
        if (!isNew) return Changed<ChangeLocationResponse>(player);
        player.Role.UpdateLocationTime = Stamp.Now;
        player.Set(RoleProperty.LocationTime, player.Role.UpdateLocationTime);
        return new() { ChangedData = player.TakeChanges() };
    }
}
