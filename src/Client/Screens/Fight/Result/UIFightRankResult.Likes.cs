using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>Who says well done to the player: others, and robots who know their manners.</summary>
public partial class UIFightRankResult
{
    public SceneObject _likePool = null!;

    bool hasToldWhoWaits;

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    void Listen(bool isOn)
    {
        Lobby.Hook<GoodJobNotify>(OnGoodJobNotify, isOn);
        Lobby.Hook<TeamChangeNotify>(OnTeamChanged, isOn);
    }

    /// <summary>One robot likes the player, unless that one was the best: then nobody after a defeat, and every second time after a victory.</summary>
    void PrepareLikes()
    {
        foreach (var bubble in Bubbles) bubble.Owner.Active = false;
        foreach (var (place, heart) in UIResultData.EarlyHearts.Index()) CallAfter(1 + place, () => OnGoodJobNotify(heart));
        UIResultData.EarlyHearts.Clear();
        CallAfter(1, ShowWhoWaits);
        if (UICommonData.GameType != EGameType.LocalGame || Own is not { } own) return;
        if (own.Mvp && (own.Camp != result.Report.WinCamp || Luck.Source.Next(2) == 0)) return;
        RoleBattleRecord[] others = [.. Records.Where(record => record != own && (result.Type == WarType.Point || record.Camp == result.Report.WinCamp))];
        if (others.Length > 0) CallAfter(Luck.Source.Next(1, 3), () => ShowLike(Luck.Pick(others)));
    }

    IEnumerable<UIFightResultLikeItem> Bubbles => _likePool.GetAllInChildren<UIFightResultLikeItem>(includeInactive: true);

    void OnGoodJobNotify(GoodJobNotify news)
    {
        if (news.ToAccount == Me && result.Report.RecordsMap.TryGetValue(news.FromAccount, out var sender)) ShowLike(sender);
    }

    void OnTeamChanged(TeamChangeNotify news) => ShowWhoWaits();

    /// <summary>The friend who leads the team is there again and can't begin without this player.</summary>
    void ShowWhoWaits()
    {
        var members = UIFightPrepareData.TeamInformation?.Members;
        if (hasToldWhoWaits || members?.FirstOrDefault(member => member.Account == Me) is not { Ready: false, Leader: false }) return;
        if (members.FirstOrDefault(member => member is { Ready: true, Leader: true }) is not { } leader) return;
        hasToldWhoWaits = true;
        Tell(UIUtilities.Say("Invite_Waits", leader.RoleName));
    }

    void Tell(string line) => Bubbles.FirstOrDefault(bubble => !bubble.Owner.Active)?.Show(line);

    void ShowLike(RoleBattleRecord from)
    {
        var text = from.Camp == OwnSide ? "FightResultLike_Mate" : "FightResultLike_Rival";
        var name = UIFightResultItem.Name(from, OwnSide, isEachAlone: false);
        Tell(Engine.Ui.UITexts.Say(text).Replace("{0}", name));
    }
}
