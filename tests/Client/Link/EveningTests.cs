/*
 * Plays a long session against the test lobby and checks that the client's stores, changed bit by
 * bit by the answers, end up the same as what the lobby sends when asked for everything anew. The
 * constructor logs in. The test then sends requests through Ask, which waits for each answer and
 * passes its changedData to UIPlayerData. Ten matches go through Fight, which also copies the new
 * rank by hand. Stores turns the static UIPlayerData into lines of text, once before and once
 * after the stores are filled again from the lobby.
 */
using Google.Protobuf;
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Link;

/// <summary>A player spends an evening; in the end the client knows exactly what the lobby knows.</summary>
public sealed class EveningTests : LobbyGame
{
    /// <summary>
    /// The address has to be set before Begin, and the wait lets the test body start with a player
    /// who is logged in and whose stores can be read.
    /// </summary>
    public EveningTests()
    {
        NetworkManager.Screens = new FakeScreens();
        LoginDriver.AccountServer = $"127.0.0.1:{Server.Port}";
        LoginDriver.Instance.Begin();
        Play.Until(() => NetworkManager.Instance.IsLogin);
    }

    [Fact]
    public void Client_and_lobby_agree_on_everything_in_the_end()
    {
        // Ask takes over only changedData, so the season itself has to be handed to Init. This
        // comes first because the day tasks and the season are read further down.
        var season = Ask<GetSeasonInfoResponse>(new GetSeasonInfoRequest());
        UIPlayerData.BattlePassData.Init(season);
        Ask<CheckinResponse>(new CheckinRequest());
        Ask<OneKeyReadMailResponse>(new OneKeyReadMailRequest());
        Ask<UseCdkResponse>(new UseCdkRequest { Cdk = "KNOCKABOUT" });
        // Matches 0, 2, 4, 6 and 8 are won and the other five lost, so both outcomes move rank,
        // tasks and trophies.
        for (int match = 0; match < 10; match++) Fight(isWon: match % 2 == 0);
        // ToList fixes the choice before the first request, because each answer may change the
        // very tasks that are being walked through. The two loops below do the same.
        foreach (var task in UIPlayerData.BattlePassData.dayTasks.Where(task => task.CanGetRewards).ToList())
            Ask<GetDayTaskRewardsResponse>(new GetDayTaskRewardsRequest { TaskId = task.ID });
        foreach (var task in UIPlayerData.NewbieTaskData.NewbieTaskList.Where(task => task.CanGetRewards).ToList())
            Ask<GetNewbieTaskRewardsResponse>(new GetNewbieTaskRewardsRequest { TaskId = task.ID });
        foreach (var trophy in UIPlayerData.AchieveData.achievementDic.Values.Where(trophy => trophy.CanGetRewards).ToList())
            Ask<GetAchievementRewardsResponse>(new GetAchievementRewardsRequest { AchievementId = trophy.ID });
        Ask<BuyGoodsResponse>(new BuyGoodsRequest { GoodsMap = { [10026] = 10, [16102] = 1 } });
        Ask<GetClassLevelRewardsResponse>(new GetClassLevelRewardsRequest());
        Ask<SetEmoticonResponse>(new SetEmoticonRequest { Index = 2, UserEmoticonID = UIPlayerData.EmoticonData.GetAllEmoticon()[0].ID });

        Assert.Equal(10, UIPlayerData.BaseData.GetAllBattleTimes());
        Assert.True(UIPlayerData.BattlePassData.PlayerSeasonClassLevel() > 1);
        // Taken before the stores are filled again. These are finished strings, so nothing that
        // happens to the stores later can alter them.
        var known = Stores();
        UIPlayerData.BattlePassData.Init(Ask<GetSeasonInfoResponse>(new GetSeasonInfoRequest()));
        // The reconnect answer carries the whole role view, which replaces what the client had
        // worked out from single changes.
        UIPlayerData.SetPlayerBaseData(Ask<ReconnectResponse>(new ReconnectRequest
        {
            Account = UIPlayerData.BaseData.UID, ReconnectToken = UICommonData.ReconnectToken,
        }).Data.RoleView);
        Assert.Equal(Stores(), known);
    }

    /// <summary>
    /// Plays one ranked match from the request to the reward, without a real battle: the report is
    /// made up here.
    /// </summary>
    void Fight(bool isWon)
    {
        var match = Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank });
        var own = match.Players.Single(player => player.Account == UIPlayerData.BaseData.UID).Camp;
        // A player on Blue who loses gets Red as the winner, and one on Red who loses gets Blue.
        var report = new GameReport { Duration = 60_000, WinCamp = isWon ? own : own == Camp.Blue ? Camp.Red : Camp.Blue };
        foreach (var player in match.Players) report.RecordsMap[player.Account] = new() { Account = player.Account, Camp = player.Camp, PupetId = player.PuppetId, Kill = 3 };
        // SceneId ties the report to the match just begun. The new rank comes in the reward's
        // RankView, so the statement after this one puts it into the store itself.
        var over = Ask<GameOverNotify>(new LocalBattleCompleteRequest { SceneId = match.SceneId, Report = report });
        (UIPlayerData.BaseData.Grading, UIPlayerData.BaseData.GradingStar) = (over.Reward.RankView.NewLevel, over.Reward.RankView.NewStar);
    }

    /// <summary>Asks and takes over what the answer has changed, as every screen does.</summary>
    static T Ask<T>(IMessage request) where T : class, IMessage
    {
        T? answer = null;
        Assert.True(Lobby.Request<T>(request, received => answer = received));
        Play.Until(() => answer is not null, what: typeof(T).Name);
        // The answer types share no member for this, so the field is looked up by name. A message
        // without a code passes unchecked; one with a code must have 0.
        if (answer!.Descriptor.FindFieldByName("code")?.Accessor.GetValue(answer) is int code) Assert.Equal(0, code);
        // Without a changedData field the store is given null.
        UIPlayerData.ChangePlayerData(answer.Descriptor.FindFieldByName("changedData")?.Accessor.GetValue(answer) as RoleChangedData, false, false, false);
        return answer;
    }

    /// <summary>
    /// The lists are sorted, so only their content counts and not the order in which things
    /// arrived. A value that is missing here is not compared at all. The season must have been set
    /// by Init before.
    /// </summary>
    static List<string> Stores() =>
    [
        .. UIPlayerData.BagData.ItemList.Select(item => $"item {item.ID} {item.DynamicID} {item.Count}").Order(),
        .. UIPlayerData.PropData.PropList.Select(prop => $"prop {prop.ID} {prop.count}").Order(),
        .. UIPlayerData.RoleSkinData.SkinList.Select(skin => $"skin {skin.ID}").Order(),
        .. UIPlayerData.PuppetData.PuppetList.Select(puppet => $"puppet {puppet.ID}").Order(),
        .. UIPlayerData.EmoticonData.GetAllEmoticon().Select(sticker => $"sticker {sticker.ID}").Order(),
        .. UIPlayerData.AnimsData.AnimList.Select(move => $"move {move.ID}").Order(),
        .. UIPlayerData.AchieveData.achievementDic.Values.Select(trophy => $"trophy {trophy.ID} {trophy.progress} {trophy.isGetRewards}").Order(),
        .. UIPlayerData.NewbieTaskData.NewbieTaskList.Select(task => $"step {task.ID} {task.progress} {task.isGetRewards}").Order(),
        .. UIPlayerData.BattlePassData.dayTasks.Select(task => $"today {task.ID} {task.progress} {task.isGetRewards}").Order(),
        .. UIPlayerData.BattlePassData.weekTasks.Select(task => $"week {task.ID} {task.progress} {task.isGetRewards}").Order(),
        $"level {UIPlayerData.BaseData.Level} {UIPlayerData.BaseData.Exp}",
        $"rank {UIPlayerData.BaseData.Grading} {UIPlayerData.BaseData.GradingStar}",
        $"trophies {UIPlayerData.BaseData.AchevementLevel} {UIPlayerData.BaseData.AchevementExp}",
        $"pass {UIPlayerData.BattlePassData.season!.classLevel} {UIPlayerData.BattlePassData.season.starNum} {UIPlayerData.BattlePassData.season.freeRewardsLevel}",
        $"season {UIPlayerData.BattlePassData.season.level} {UIPlayerData.BattlePassData.season.exp}",
        $"slots {string.Join(' ', UIPlayerData.BaseData.UsedEmoticons)}",
        $"portraits {string.Join(' ', UIPlayerData.BaseData.PortraitList)}; {string.Join(' ', UIPlayerData.BaseData.PortraitFrameList)}",
        $"check-in {UIPlayerData.BaseData.CheckinID} {UIPlayerData.BaseData.CheckinTime}",
        $"bought {string.Join(' ', UIPlayerData.BaseData.BuyDataList)}",
    ];
}
