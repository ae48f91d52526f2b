using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Who says well done to the player: others, and robots who know their manners. And who waits for the next match.</summary>
public partial class UIFightRankResult
{
    const float SecondsToLookAgain = 0.2f;

    public SceneObject _likePool = null!;
    public SceneObject waitsBox = null!;
    public UIText waitsText = null!;

    /// <summary>Those who have come into the match together.</summary>
    static IEnumerable<(string Account, string Name, bool IsBack, bool Leads)> Company => UIFightPrepareData.RoomInformation is { } room
        ? room.Members.Select(member => (member.Account, member.Name, member.Ok, member.Account == room.MasterAccount))
        : UIFightPrepareData.TeamInformation?.Members.Select(member => (member.Account, member.RoleName, member.Ready, member.Leader)) ?? [];

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    void Listen(bool isOn)
    {
        Lobby.Hook<GoodJobNotify>(OnGoodJobNotify, isOn);
        Lobby.Hook<FriendAddNotifyResponse>(OnNewFriend, isOn);
        Lobby.Hook<TeamChangeNotify>(OnCompanyChanged, isOn);
        Lobby.Hook<DisbandTeamNotify>(OnCompanyChanged, isOn);
        Lobby.Hook<RemoveFromTeamNotify>(OnCompanyChanged, isOn);
        Lobby.Hook<RoomChangeNotify>(OnCompanyChanged, isOn);
        Lobby.Hook<InvitePlayerNotify>(OnCompanyChanged, isOn);
        Lobby.Hook<InvitePlayerForRoomNotify>(OnCompanyChanged, isOn);
        Lobby.Hook<InviteEndNotify>(OnCompanyChanged, isOn);
    }

    void PrepareLikes()
    {
        foreach (var bubble in Bubbles) bubble.Owner.Active = false;
        foreach (var (place, heart) in UIResultData.EarlyHearts.Index()) CallAfter(1 + place, () => OnGoodJobNotify(heart));
        UIResultData.EarlyHearts.Clear();
        ShowWhoWaits();
    }

    IEnumerable<UIFightResultLikeItem> Bubbles => _likePool.GetAllInChildren<UIFightResultLikeItem>(includeInactive: true);

    void OnGoodJobNotify(GoodJobNotify news)
    {
        if (news.ToAccount == Me && result.Report.RecordsMap.TryGetValue(news.FromAccount, out var sender)) ShowLike(sender);
    }

    /// <summary>There is news of it, beside which nobody should read that it might come to this.</summary>
    void OnNewFriend(FriendAddNotifyResponse news)
    {
        if (!result.Report.RecordsMap.TryGetValue(news.Account, out var friend)) return;
        var hope = UIUtilities.Say("Result_Followed", UIUtilities.NameOf(friend.RoleName));
        Bubbles.FirstOrDefault(bubble => bubble._text.Text == hope)?.Owner.Active = false;
    }

    void OnCompanyChanged(Google.Protobuf.IMessage news) => ShowWhoWaits();

    /// <summary>Stays as long as a friend who has asked waits, or whoever leads is there again and can't begin without this player.</summary>
    void ShowWhoWaits()
    {
        bool isAway = Company.Any(member => member is { IsBack: false, Leads: false } && member.Account == Me);
        var friend = UIMessageReceiver.AwaitedBy ?? (isAway ? Company.FirstOrDefault(member => member is { IsBack: true, Leads: true }).Name : null);
        waitsBox.Active = friend is not null;
        waitsText.Text = UIUtilities.Say("Invite_Waits", UIPlayerData.FriendData.NameOf(friend ?? ""));
    }

    internal void Explain(string line, string icon) => Tell(bubble => bubble.Explain(line, icon));

    /// <summary>Below the rows, where it covers nothing. Whoever finds no free bubble there waits for one.</summary>
    void Tell(Action<UIFightResultLikeItem> show)
    {
        if (Bubbles.FirstOrDefault(bubble => !bubble.Owner.Active) is { } free) show(free);
        else CallAfter(SecondsToLookAgain, () => Tell(show));
    }

    void ShowLike(RoleBattleRecord from)
    {
        var text = from.Camp == OwnSide ? "FightResultLike_Mate" : "FightResultLike_Rival";
        var name = UIFightResultItem.Name(from, OwnSide, isEachAlone: false);
        Tell(bubble => bubble.Show(UITexts.Say(text).Replace("{0}", name)));
    }
}
