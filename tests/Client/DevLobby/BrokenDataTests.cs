/*
 * Runs the lobby on damaged tables and save files and checks that the damage goes no further. Lay
 * puts a table with a single row over the usual ones, from a temporary pack, and Edit changes a
 * guest's save during a restart of the lobby. After an Edit the guest has to log in on a new line,
 * which Return does where only the role matters. Dispose takes the pack away again, because Assets
 * is shared with other tests.
 */
using System.Text.Json.Nodes;
using Knockabout.Data.Tables;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Scenes;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.DevLobby;

/// <summary>Friends write packs, builds change tables, and files lie on disks for years: what is wrong there costs itself, not what a player has, and never the others.</summary>
public sealed class BrokenDataTests : LobbyGame
{
    /// <summary>
    /// The tests rely on NoPuppet being in no table, and on NewGoods being free for a row of their
    /// own.
    /// </summary>
    const int Coin = 10001, Gem = 10003, BigChest = 10015, NoPuppet = 99999, NewGoods = 99001;

    readonly string pack = Directory.CreateTempSubdirectory("pack").FullName;

    public BrokenDataTests()
    {
        Loop.IsStrict = false;
        // More than the goods in these tests cost, so a refused purchase can't be due to an empty
        // purse.
        Server.Knobs.Purse = 10_000;
    }

    public override void Dispose()
    {
        // The layer has to go before its folder, or Assets would still look into a folder that is
        // deleted.
        Assets.Lay(null);
        Directory.Delete(pack, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void A_row_without_a_number_costs_nobody_the_rest_of_a_chest()
    {
        // The second part of the chest's typeParameter names its list of rewards: "a,b" would give
        // "b". So the row without an amount lands among the prizes of the very chest that is
        // opened below.
        Lay("RewardList", $$"""{"ID":1,"rewardListName":"{{ItemStaticData.GetItem(BigChest)!.typeParameter.Split(',')[1]}}","itemType":"item","itemID":10401,"probability":1}""");
        using var guest = LogIn();
        guest.Ask<UseCdkResponse>(new UseCdkRequest { Cdk = "KNOCKABOUT" });
        long chest = guest.Ask<ChestListResponse>(new ChestListRequest()).Chests.Single().Id;
        // Unlocking and then speeding up spares the test the chest's waiting time.
        guest.Ask<UnlockChestResponse>(new UnlockChestRequest { Id = chest });
        guest.Ask<SpeedUpChestResponse>(new SpeedUpChestRequest { Id = chest });
        Assert.NotEmpty(guest.Ask<OpenChestResponse>(new OpenChestRequest { Id = chest }).Items);
    }

    [Theory]
    [InlineData("role")]
    [InlineData("roleskin")]
    [InlineData("emoticon")]
    [InlineData("personalAnimation")]
    [InlineData("item")]
    [InlineData("prop")]
    public void Nobody_pays_for_what_does_not_exist(string kind)
    {
        Lay("Shop", $$"""{"ID":{{NewGoods}},"goodsType":"{{kind}}","itemID":{{NoPuppet}},"priceType":{{Gem}},"price":100,"discountPrice":-1,"limitNumber":-1}""");
        using var guest = LogIn();
        Assert.Equal(503, guest.Ask<BuyGoodsResponse>(new BuyGoodsRequest { GoodsMap = { [NewGoods] = 1 } }).Code);
        // Counted after a new login, so it shows what the lobby has kept, not what the refused
        // purchase answered.
        Assert.Equal(Server.Knobs.Purse, Count(Return(guest), Gem));
    }

    [Fact]
    public void A_puppet_that_went_with_its_pack_costs_nobody_the_rest_of_a_letter()
    {
        using var guest = LogIn();
        // The missing puppet goes in front of the other gifts, so a loop that gave up at it would
        // lose the coins behind it.
        Edit(guest, save => save["Mails"]![0]!["attachments"]!.AsArray().Insert(0, new JsonObject { ["itemType"] = "AttPuppet", ["itemId"] = NoPuppet, ["num"] = 1 }));
        using var again = new Guest(Server.Port);
        again.LogIn(guest.Account);
        // The answer carries the new total and not the gain, so the 300 coins of the letter are
        // added to what the guest had at login.
        Assert.Equal(Count(again.Role, Coin) + 300, again.Ask<OneKeyReadMailResponse>(new OneKeyReadMailRequest()).ChangedData.Items.Values.Single(stack => stack.TemplateId == Coin).Count);
    }

    [Fact]
    public void Who_reads_all_letters_keeps_what_only_a_newer_build_can_give()
    {
        using var guest = LogIn();
        // The number 99 stands for a kind of gift that this build doesn't know.
        Edit(guest, save => save["Mails"]![0]!["attachments"]![0]!["itemType"] = 99);
        using var again = new Guest(Server.Port);
        again.LogIn(guest.Account);
        int letter = Assert.Single(again.Ask<OneKeyReadMailResponse>(new OneKeyReadMailRequest()).FailedMailIdList);
        // Reading the letter alone must fail as well and leave it unread, or its gift would be
        // gone before a build that knows it could give it.
        Assert.NotEqual(0, again.Ask<ReadMailResponse>(new ReadMailRequest { MailId = letter }).Code);
        Assert.False(again.Ask<GetMailListResponse>(new GetMailListRequest()).UserMailList[0].IsRead);
    }

    /// <summary>Each of them once kept somebody out for good; the last two everybody.</summary>
    public static TheoryData<string, Action<BrokenDataTests, JsonNode>> Faults => new()
    {
        { "an old letter with something of a newer build", (_, save) => (save["Mails"]![0]!["expireTime"], save["Mails"]![0]!["attachments"]![0]!["itemType"]) = ("1", 99) },
        { "a list of faces without its end", (_, save) => save["Role"]!["extHeadImage"] = "[1,2" },
        { "a trophy that was reached by half", (_, save) => save["Role"]!["achievementMap"]!["1041"]!["progress"] = "1.5" },
        {
            "a prize that is no number, and somebody who has won it",
            (test, save) =>
            {
                // The amount is "many" instead of a number. The save gets three wins, the same as
                // rewardPara, so that the lobby really comes upon this prize.
                test.Lay("EntertainmentWinReward", """{"ID":9,"rewardPara":3,"gameRewardList":"item,10001,many"}""");
                (save["PartyWeek"], save["PartyWins"]) = ("20261214", 3);
            }
        },
        { "robots of a puppet that there isn't", (test, _) => test.Lay("MapPool", $$"""{"ID":{{MapPoolStaticData.CustomRooms}},"robotRole":"{{NoPuppet}}"}""") },
        { "arenas without robots", (test, _) => test.Lay("MapPool", $$"""{"ID":{{MapPoolStaticData.CustomRooms}},"robotRole":"x"}""") },
        { "greetings that can't be deleted", (test, _) => Directory.CreateSymbolicLink(Path.Combine(test.Players, "greetings"), "/proc/self/fdinfo") },
    };

    [Theory]
    [MemberData(nameof(Faults))]
    public void Whatever_is_wrong_with_a_file_everybody_comes_in(string what, Action<BrokenDataTests, JsonNode> fault)
    {
        using var guest = LogIn();
        // Faults in tables go through Edit too, so that they are laid during a restart, like those
        // in the save.
        Edit(guest, save => fault(this, save));
        using var other = LogIn();
        // Somebody else comes first: the fault may not shut out those whose files are in order.
        Assert.True(other.Ask<EntertainmentViewResponse>(new EntertainmentViewRequest()).Code == 0, what);
        // The same name shows that the guest got the old role back and not a new one in place of
        // the damaged file.
        Assert.Equal(guest.Role.Name, Return(guest).Name);
    }

    /// <summary>The one who had declined the update got no answer, and the other one was in a match that never began until the lobby was started anew.</summary>
    [Fact]
    public void Where_somebody_lacks_all_arenas_of_a_pack_for_a_game_it_is_played_in_the_others()
    {
        Lay("Scene", """{"ID":9612,"mapID":"Map612"}""");
        Lay("MapPool", """{"ID":50107,"mapList":"9612"}""");
        using var one = LogIn();
        using var other = LogIn();
        foreach (var guest in (Guest[])[one, other]) guest.Send(new MatchRoomRequest { Type = WarType.Point });
        Assert.Equal(6, other.Hear<PreMatchResultNotify>().Players.Count);
    }

    /// <summary>Newcomers see one arena after the other. Where a pack had changed the first, Play did nothing for those who had declined the update.</summary>
    [Fact]
    public void Whoever_lacks_a_newcomers_first_arena_plays_in_another()
    {
        Lay("Scene", """{"ID":114,"mapID":"Map114"}""");
        using var guest = LogIn();
        Assert.NotEqual(114, guest.Ask<LocalBattleNotify>(new MatchRoomRequest { Type = WarType.Rank }).SceneId);
    }

    /// <summary>Nobody saw any of their chests.</summary>
    [Fact]
    public void A_super_chest_without_a_price_costs_nobody_the_others()
    {
        Lay("Reward", $$"""{"ID":5,"treasure":{{BigChest}}}""");
        using var guest = LogIn();
        // The broken offer may be left out, but the answer with the chests still has to come.
        Assert.Null(guest.Ask<ChestListResponse>(new ChestListRequest { IncludeConfig = true }).Config);
    }

    [Fact]
    public void Whoever_is_in_a_match_that_can_not_begin_is_free_for_the_next()
    {
        using var one = LogIn();
        using var other = LogIn();
        Guest[] both = [one, other];
        // Without rows in either table there is no arena to be found, so the match fails after the
        // two have been put together.
        Empty<MapPoolStaticData, MapPool>();
        Empty<RookieLevelSeqMapStaticData, RookieLevelSeqMap>();
        try
        {
            foreach (var guest in both) guest.Send(new MatchRoomRequest { Type = WarType.Rank });
            foreach (var guest in both) guest.Hear<OpenRoomFailNotify>();
        }
        finally
        {
            // The tables are shared by the whole process, so they have to be filled again even
            // when the test fails.
            MapPoolStaticData.Instance.ReloadData();
            RookieLevelSeqMapStaticData.Instance.ReloadData();
        }
        // If the lobby still counted them as players of the failed match, this second request
        // would be refused.
        foreach (var guest in both) Assert.Equal(0, guest.Ask<BeginMatchNotify>(new MatchRoomRequest { Type = WarType.Rank }).Code);
    }

    static void Empty<T, TRow>() where T : BaseStaticData<T, TRow>, new() where TRow : class, IRow, new()
    {
        // The rows are cleared in place, which needs Data to be a List underneath. The table stays
        // empty for everybody until the next ReloadData.
        BaseStaticData<T, TRow>.Instance.ReloadData();
        ((List<TRow>)BaseStaticData<T, TRow>.Instance.Data).Clear();
    }

    void Lay(string table, string row)
    {
        // Lay("Shop", row) writes StaticData/Shop.json, a list with that one row. Tables from
        // earlier calls stay in the folder, so a test can lay several, but a second call for the
        // same table replaces its row.
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(Path.Combine(pack, "StaticData")).FullName, $"{table}.json"), $"[\n{row}\n]");
        Assets.Lay(new FolderLayer([pack]));
    }

    void Edit(Guest guest, Action<JsonNode> change) => Restart(folder =>
    {
        // The save bears the name of the account. It is changed as plain JSON, so it can take
        // values that the lobby itself would never write.
        var file = Path.Combine(folder, $"{guest.Account.account}.json");
        var save = JsonNode.Parse(File.ReadAllText(file))!;
        change(save);
        File.WriteAllText(file, save.ToJsonString());
    });

    RoleInitView Return(Guest guest)
    {
        using var again = new Guest(Server.Port);
        again.LogIn(guest.Account);
        return again.Role;
    }

    /// <summary>
    /// An item may lie in several stacks, which are added up. Without any the count is 0.
    /// </summary>
    static int Count(RoleInitView role, int item) => role.Items.Where(stack => stack.TemplateId == item).Sum(stack => stack.Count);
}
