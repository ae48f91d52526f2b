using Knockabout.Data.Helpers;
using Knockabout.Data.Texts;
using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

/// <summary>Whom the player follows, whom they don't want to meet, and who is new among their fans.</summary>
public sealed class UIPlayerFriendData
{
    readonly NewMarks<string> newFans = new(() => PlayerPrefsManager.NewFansList, value => PlayerPrefsManager.NewFansList = value);

    public List<SocialUserInfo> FollowList { get; } = [];

    public List<SocialUserInfo> BlackList { get; } = [];

    /// <summary>Accounts that don't want to meet the player.</summary>
    public List<string> BlackMeList { get; } = [];

    public List<string> NewFansList => newFans.Ids;

    /// <summary>Friends follow each other; nothing for somebody who doesn't.</summary>
    public SocialUserInfo? GetFriend(string account) => Followed(account) is { } card && UISocialInfo.EachFollow(card) ? card : null;

    /// <summary>What the player calls them, or else they themselves.</summary>
    public string NameOf(string account, string name) => Followed(account) is { Remarks: { Length: > 0 } given } ? given : CompanyNames.Read(name);

    /// <summary>For news that tell nothing but a name: each belongs to one player.</summary>
    public string NameOf(string name) => NameOf(FollowList.Find(card => card.Name == name)?.Account ?? "", name);

    public List<SocialUserInfo> GetFriendList() =>
        FollowList.FindAll(card => UISocialInfo.EachFollow(card) && !BlackList.Exists(unwanted => unwanted.Account == card.Account));

    public bool CheckPlayerFollowed(string account) => Followed(account) is { } card && UISocialInfo.FolllowedThisGuy(card);

    public bool CheckBlackThisGuy(string account) => BlackList.Find(card => card.Account == account) is { } card && UISocialInfo.BlackThisGuy(card);

    public bool CheckBlackedMe(string account) => BlackMeList.Contains(account);

    /// <summary>The player follows them now.</summary>
    public void AddFollowed(SocialUserInfo info)
    {
        var card = Keep(FollowList, info);
        card.Status = info.Status;
        UISocialInfo.AddFollowed(card);
        if (UISocialInfo.EachFollow(card)) UIEvents.OnAddFriend.RaiseAll(card.Account);
    }

    public void AddEachFollow(SocialUserInfo info)
    {
        var card = Keep(FollowList, info);
        UISocialInfo.AddFollow(card);
        UISocialInfo.AddFollowed(card);
        UIEvents.OnAddFriend.RaiseAll(card.Account);
    }

    /// <summary>They don't follow the player any more.</summary>
    public void RemoveFollow(string account)
    {
        RemoveNewFans(account);
        if (Followed(account) is { } card) UISocialInfo.RemoveFollow(card);
        UIEvents.OnRemoveFriend.RaiseAll(account);
    }

    /// <summary>The player doesn't follow them any more.</summary>
    public void RemoveFollowed(string account)
    {
        if (Followed(account) is not { } card) return;
        bool wasFriend = UISocialInfo.EachFollow(card);
        FollowList.Remove(card);
        UISocialInfo.RemoveFollowed(card);
        if (wasFriend) UIEvents.OnRemoveFriend.RaiseAll(account);
    }

    public void RemoveEachFollow(string account)
    {
        if (Followed(account) is not { } card) return;
        bool wasFriend = UISocialInfo.EachFollow(card);
        UISocialInfo.RemoveFollowed(card);
        UISocialInfo.RemoveFollow(card);
        if (wasFriend) UIEvents.OnRemoveFriend.RaiseAll(account);
    }

    /// <summary>Whoever has a star comes first where the player talks and invites.</summary>
    public void SetStar(string account, bool hasStar)
    {
        if (Followed(account) is not { } card) return;
        if (hasStar) UISocialInfo.AddSpecialFollowed(card);
        else UISocialInfo.RemoveSpecialFollowed(card);
    }

    public void AddBlackList(SocialUserInfo info) => UISocialInfo.AddBlacked(Keep(BlackList, info));

    public void AddBlackMeList(string account)
    {
        if (!CheckBlackedMe(account)) BlackMeList.Add(account);
    }

    /// <summary>Takes over what another source knows of them. A team's list, for one, knows neither stars nor sex.</summary>
    public void UpdateFriendProperties(SocialUserInfo info, bool containStar, bool containSex)
    {
        if (Followed(info.Account) is not { } card) return;
        var before = card.Clone();
        if (info.HeadBorder != "") card.HeadBorder = info.HeadBorder;
        if (info.HeadImage != "") card.HeadImage = info.HeadImage;
        if (info.Name != "") card.Name = info.Name;
        if (containSex) card.Sex = info.Sex;
        if (containStar) card.RankStar = info.RankStar;
        if (info.RankLevel != 0) card.RankLevel = info.RankLevel;
        if (info.Level != 0 || info.Name != "") card.Level = info.Level; // with a name it is a whole card, and a season begins at level 0
        if (!card.Equals(before)) UIEvents.OnFriendPropertyChanged.RaiseAll(card.Account);
    }

    public void UpdateFriendStatus(string account, GameStatus status)
    {
        if (Followed(account) is not { } card || card.Status == status) return;
        card.Status = status;
        UIEvents.OnFriendStatusChanged.RaiseAll(account);
    }

    public void UpdateFriendRemark(string account, string remarks)
    {
        if (Followed(account) is { } card) card.Remarks = remarks;
        UIEvents.OnFriendRemarksChanged.RaiseAll(account, remarks);
    }

    public void AddNewFans(string account)
    {
        if (newFans.Add(account)) UIEvents.OnNewFansListChanged.RaiseAll(NewFansList.Count, false);
    }

    public bool RemoveNewFans(string account)
    {
        if (!newFans.Remove(account)) return false;
        UIEvents.OnNewFansListChanged.RaiseAll(NewFansList.Count, true);
        return true;
    }

    public void RemoveAllNewFans()
    {
        newFans.Remove([.. NewFansList]);
        UIEvents.OnNewFansListChanged.RaiseAll(0, true);
    }

    SocialUserInfo? Followed(string account) => FollowList.Find(card => card.Account == account);

    /// <summary>The card that the list has of them already, else this one.</summary>
    static SocialUserInfo Keep(List<SocialUserInfo> list, SocialUserInfo info)
    {
        if (list.Find(card => card.Account == info.Account) is { } kept) return kept;
        list.Add(info);
        return info;
    }
}
