using System.Runtime.CompilerServices;
using System.Text.Json.Serialization;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

sealed partial class Player
{
    [JsonIgnore]
    public GameStatus Status => !IsOnline ? GameStatus.Offline
        : Match is { Stage: >= MatchStage.Confirm } || LocalMatch is not null || IsVisiting ? GameStatus.Pvping
        : HasCompany ? GameStatus.Teaming
        : Match is not null ? GameStatus.Matching // alone, and so free to join friends
        : GameStatus.Online;

    /// <summary>How followers recognise the player, and whether they can play now.</summary>
    [JsonIgnore]
    public (GameStatus Status, string Name, Sex Sex, string Face, string Frame, int Rank, int Level) Sight =>
        (Status, Role.Name, Role.Sex, Role.HeadImage, Role.HeadFrame, Role.PvpLevel, Season.Level);

    /// <summary>What the followers were told last.</summary>
    [JsonIgnore]
    public (GameStatus Status, string Name, Sex Sex, string Face, string Frame, int Rank, int Level) Told { get; set; }

    /// <summary>A card has shown somebody what the followers weren't told yet. If it passes before they are, that one still has to hear so.</summary>
    [JsonIgnore]
    public bool WasSeenBetween { get; set; }

    /// <summary>Friends whom the player has just left look for somebody to invite, and see at once that this one is free.</summary>
    public void TellOfLeaving(IEnumerable<Player> company)
    {
        WasSeenBetween = true;
        TellFollowers(company.Where(Fans.ContainsKey));
    }

    public void TellFollowers(IEnumerable<Player> followers)
    {
        var (status, name, sex, face, frame, rank, level) = Sight;
        var card = new SocialUserInfo { Account = Account, Status = status, Name = name, Sex = sex, HeadImage = face, HeadBorder = frame, RankLevel = rank, Level = level };
        Tell(followers.Where(follower => follower.Session is not null), new SyncFriendResponse { FriendInfo = card, TellsSex = true });
    }
}

/// <summary>Writes player cards, each for the one who reads it.</summary>
sealed class Cards
{
    const double NewsInterval = 1;

    readonly LobbyRules lobby;

    public Cards(LobbyRules lobby)
    {
        this.lobby = lobby;
        lobby.After(NewsInterval, TellNews);
    }

    public SocialUserInfo Make(Player player, Player reader)
    {
        var role = player.Role;
        var follow = reader.Follows.GetValueOrDefault(player.Account);
        var (latitude, longitude) = Earth.PlaceOf(player, reader);
        bool isApart = player.KeepsApartFrom(reader);
        player.WasSeenBetween |= player.Sight != player.Told;
        return new()
        {
            Account = player.Account,
            Name = role.Name,
            Sex = role.Sex,
            HeadImage = role.HeadImage,
            HeadBorder = role.HeadFrame,
            RankLevel = role.PvpLevel,
            RankStar = role.PvpStar,
            RankMaxLevel = Math.Max(role.PvpLevel, player.BestRank),
            Level = player.Season.Level, // as beside their messages
            Status = isApart ? GameStatus.Offline : player.Status,
            Remarks = reader.Remarks.GetValueOrDefault(player.Account, ""),
            SocialStatusList = { Marks(player, reader) },
            FollowNum = lobby.Players.Find(player.Follows.Keys).Count(),
            FunsNum = player.Fans.Count,
            Intimacy = reader.Together.GetValueOrDefault(player.Account),
            FollowDate = follow?.Date ?? "",
            PullBlacklistDate = reader.Blocked.GetValueOrDefault(player.Account, ""),
            SendEachFollowDate = reader.Asked.GetValueOrDefault(player.Account, ""),
            RecentAction = Deed(player, reader),
            Lng = longitude,
            Lat = latitude,
            Distance = (int)Earth.Metres(player, reader),
            Location = isApart || player.IsPlaceHidden && player != reader ? "" : player.Place,
            IsShowLocation = !isApart && player.ShowsPlace,
            Signature = isApart ? "" : player.Signature,
            RecordFilePath = isApart ? "" : player.Greeting,
            RecordDuration = player.GreetingSeconds,
            RecordPlayedTimes = player.GreetingPlays,
            OwnSupportedCount = player.Likes.Values.Sum(like => like.Total),
            SupportedTimesForToday = player.Likes.GetValueOrDefault(reader.Account)?.TodayOn(Clock.Now) ?? 0,
            LastSupportUserList = { Likers(player) },
            LastChangeNameTime = role.RenameTime,
        };
    }

    /// <summary>What has happened between them, as the key of a text with its number.</summary>
    static string Deed(Player player, Player reader)
    {
        if (reader.WonWith.TryGetValue(player.Account, out int won)) return $"Act_Won|{won}";
        if (reader.LostWith.TryGetValue(player.Account, out int lost)) return $"Act_Lost|{lost}";
        return !player.IsInvented && player.Role.BattleTimesMap.Count == 0 ? "Act_New" : "";
    }

    IEnumerable<SocialUserInfo> Likers(Player player) => lobby.Players.Find(player.LastLikers)
        .Select(liker => new SocialUserInfo { Account = liker.Account, HeadImage = liker.Role.HeadImage, HeadBorder = liker.Role.HeadFrame });

    static IEnumerable<SocialStatus> Marks(Player player, Player reader)
    {
        if (player.Follows.GetValueOrDefault(reader.Account) is { } theirs)
        {
            yield return SocialStatus.Follow;
            if (theirs.IsSpecial) yield return SocialStatus.Specialfollow;
        }
        if (reader.Follows.GetValueOrDefault(player.Account) is { } ours)
        {
            yield return SocialStatus.Followed;
            if (ours.IsSpecial) yield return SocialStatus.Specialfollowed;
        }
        if (player.Blocked.ContainsKey(reader.Account)) yield return SocialStatus.Blacklist;
        if (reader.Blocked.ContainsKey(player.Account)) yield return SocialStatus.Blacklisted;
    }

    /// <summary>Followers hear when somebody comes, goes, plays, or has a new name, face, rank or level, or says whether they are a boy or a girl; their team and room hear of name and face.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)] // as the lobby's tick
    void TellNews()
    {
        lobby.After(NewsInterval, TellNews);
        foreach (var player in lobby.Players.All)
        {
            var (before, now) = (player.Told, player.Sight);
            if (now == before && !player.WasSeenBetween) continue;
            (player.Told, player.WasSeenBetween) = (now, false);
            bool looksNew = before.Name is not null && (now.Name, now.Face, now.Frame) != (before.Name, before.Face, before.Frame);
            if (looksNew) TellCompany(player);
            player.TellFollowers(player.Fans.Keys);
        }
    }

    static void TellCompany(Player player)
    {
        player.Team?.TellChange();
        player.Room?.TellChange();
    }
}
