/*
 * Plays a new player's first session against the test lobby: login, one won match, then a welcome
 * parcel opened and its patches sewn into a skin. The client's stores are static, so the test
 * drives requests and reads what the answers left in UIPlayerData and UIResultData. Play.Until
 * carries the exchange on until an answer has arrived, and Ask applies each answer before the next
 * request depends on it.
 */
using Google.Protobuf;
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Tests.Link;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Stores;

public class FirstMatchTests : LobbyGame
{
    [Fact]
    public void A_new_player_logs_in_wins_a_match_and_finds_everything_in_the_stores()
    {
        UIDataManager.ResetData();
        NetworkManager.Screens = new FakeScreens();
        LoginDriver.AccountServer = $"127.0.0.1:{Server.Port}";
        LoginDriver.Instance.Begin();
        // Both values start out empty, so neither can be mistaken for an answer that has come.
        Play.Until(() => UIPlayerData.PuppetData.PuppetList.Count > 0 && LobbyTime.ServerTime != default);

        Assert.Equal([10001, 10002, 10003], UIPlayerData.PuppetData.PuppetList.Select(puppet => puppet.ID));
        Assert.Equal(10, UIPlayerData.BagData.Strength);
        Assert.Equal(3, UIPlayerData.BaseData.UsedEmoticons.Count(id => UIPlayerData.EmoticonData.GetEmoticon(id) is not null));

        // The match's notify supplies the scene and players for the report, so the second request
        // is sent from inside the first answer.
        Lobby.Request<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Free }, match => Lobby.Request<GameOverNotify>(Win(match), UIResultData.SetResult));
        Play.Until(() => UIResultData.GameResult is not null);
        // The whole purse equals this match's gain, which holds only because a new player starts
        // without coins.
        Assert.Equal(UIPlayerData.BagData.GameCoin, UIResultData.GameResultLimitedReward[ItemStaticData.GameCoinID].ChangeNum);
        Assert.Equal(1, UIPlayerData.BaseData.GetBattleTimes(WarType.Free));

        // The welcome parcel opens at once, and its patches make a whole skin.
        long parcel = UIPlayerData.BagData.GetItemByID(10023)!.DynamicID;
        Ask<UnlockChestResponse>(new UnlockChestRequest { Id = parcel });
        Ask<SpeedUpChestResponse>(new SpeedUpChestRequest { Id = parcel });
        Ask<OpenChestResponse>(new OpenChestRequest { Id = parcel });
        // Exactly one skin in the whole table may be ready; none or two would fail here.
        var skin = Assert.Single(RoleSkinStaticData.RoleSkinList, UIPlayRoleSkinsData.CheckSkinCanCombine);
        Ask<CombinePieceResponse>(new CombinePieceRequest { Id = skin.ID, CombineType = CombineType.Puppetskin });
        Assert.True(UIPlayerData.RoleSkinData.CheckIsNewSkin(skin.ID));
    }

    static void Ask<T>(IMessage request) where T : IMessage
    {
        bool isAnswered = false;
        Lobby.Request<T>(request, answer =>
        {
            Assert.Equal(0, answer.Descriptor.FindFieldByName("code").Accessor.GetValue(answer));
            // An answer type without changedData yields null here instead of an exception.
            UIPlayerData.ChangePlayerData(answer.Descriptor.FindFieldByName("changedData")?.Accessor.GetValue(answer) as RoleChangedData, false, false, true);
            isAnswered = true;
        });
        Play.Until(() => isAnswered);
    }

    public override void Dispose()
    {
        UIDataManager.ResetData();
        // ServerTime is static; left set, it would already satisfy half of the login wait in a
        // later test.
        LobbyTime.ServerTime = default;
        base.Dispose();
    }

    static LocalBattleCompleteRequest Win(LocalBattleNotify match)
    {
        var report = new GameReport { Duration = 60000 };
        foreach (var player in match.Players) report.RecordsMap[player.Account] = new RoleBattleRecord { Account = player.Account, Camp = player.Camp, PupetId = player.PuppetId };
        var me = report.RecordsMap[UIPlayerData.BaseData.UID];
        (report.WinCamp, me.Kill) = (me.Camp, 3);
        return new LocalBattleCompleteRequest { SceneId = match.SceneId, Report = report };
    }
}
