using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;

namespace Knockabout.Client.Screens;

/// <summary>Asks for the lists, one after the other: an answer doesn't say which of them it brings.</summary>
partial class UIRanking
{
    const int PartyLines = 100;

    bool isWanted, isAsking;

    protected override void OnUpdate()
    {
        if (!isWanted || isAsking) return;
        int id = UIRankingData.currentRankingID;
        if (id == UIRankingData.Party) AskForParty();
        else isAsking = Lobby.Ask<RankListResponse>(this, Request(id), answer => OnRankListResponse(id, answer), () => OnAnswered(id));
    }

    /// <summary>Meanwhile the player may have gone to another list.</summary>
    void OnAnswered(int id)
    {
        (isAsking, isWanted) = (false, id != UIRankingData.currentRankingID);
        ShowWhyEmpty();
    }

    /// <summary>What was asked for just before the line broke never comes.</summary>
    void OnReconnected(ReconnectResponse answer) => isWanted = true;

    /// <summary>Lists of the day and the week begin anew.</summary>
    void OnNewDay(GetTodayCheckinResponse answer) => isWanted = true;

    /// <summary>Of a list that was told today only the player's own place is asked for.</summary>
    static RankListRequest Request(int id) => new() { RankId = id, Size = UIRankingData.IsFresh(id) ? 0 : UIRankingData.CapacityOf(id) };

    void OnRankListResponse(int id, RankListResponse answer)
    {
        var row = RankingStaticData.GetRankingByID(id)!;
        bool isElsewhere = row.rankingSubtype > 3 && row.rankingSubtype != UIPlayerData.BaseData.Pcode;
        var own = Own(answer.MyView?.Value ?? Nothing((RankingType)row.rankingType));
        bool hasWonNothing = own.Value.NewIn(row.rankingSubtype) == 0;
        UIRankingData.SetList(id, answer.Items, own, !isElsewhere && !hasWonNothing);
        RefreshItemList();
    }

    void AskForParty()
    {
        if (UIEntertainmentData.Awards.Count == 0) Lobby.Send(new ReceiveEntertainmentRankRewardRequest());
        if (UIEntertainmentData.IsRankingFresh) ShowParty();
        else isAsking = Lobby.Ask<EntertainmentRankResponse>(this, new EntertainmentRankRequest { Offset = PartyLines }, answer =>
        {
            UIEntertainmentData.SetRanking(answer);
            ShowParty();
        }, () => OnAnswered(UIRankingData.Party));
    }

    void ShowParty()
    {
        isWanted = false;
        var players = UIEntertainmentData.Players.Select(player => new RankItemView
        {
            Account = player.Account, Name = player.Name, HeadImage = player.Icon, Value = new() { Entertainment = new() { Score = player.Score } },
        }).ToArray();
        UIRankingData.SetList(UIRankingData.Party, players, Own(new() { Entertainment = new() { Score = UIEntertainmentData.Score } }), belongs: UIEntertainmentData.Score > 0);
        RefreshItemList();
    }

    static RankItemView Own(RankValue value)
    {
        var own = new RankItemView { Account = UIPlayerData.BaseData.UID, Level = UIPlayerData.BattlePassData.season?.level ?? 0, Value = value };
        ShowWhoIAm(own);
        return own;
    }

    /// <summary>The stores know the player better than a list of this morning.</summary>
    static void ShowWhoIAm(RankItemView own)
    {
        var player = UIPlayerData.BaseData;
        (own.Name, own.HeadImage, own.HeadFrame, own.Sex) = (player.UserName, player.UserIcon, player.UserFrame, player.Sex);
    }

    static RankValue Nothing(RankingType type) => type switch
    {
        RankingType.Follower => new() { Follower = new() },
        RankingType.Commend => new() { Commend = new() },
        _ => new() { Grading = new() { Level = UIPlayerData.BaseData.Grading, Star = UIPlayerData.BaseData.GradingStar } },
    };
}
