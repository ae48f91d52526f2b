/*
 * Runs pack updates against a local server and checks which texts the game then shows, which packs
 * were requested and where the update stopped. Each test gets a temporary data folder and a
 * PackServer with version 2 of two packs; a few start a DevLobbyServer on a folder of packs
 * instead. Update drives the download manager directly and lays the packs afterwards, while other
 * tests go through AssetUpdate with its message boxes. A third group needs no server and puts
 * names and contents to the rules for packs.
 */
using System.IO.Compression;
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Packs;
using Knockabout.Data.Tables;
using Knockabout.DevLobby;
using Knockabout.Engine;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;
using Knockabout.Engine.Ui;
using Knockabout.Match.Setup;
using static Knockabout.Client.Link.AssetBundleDownloadManagerNew;

namespace Knockabout.Client.Tests.Link;

public sealed class PackUpdateTests : FreshGame
{
    readonly string folder = Directory.CreateTempSubdirectory("packs").FullName;
    readonly PackServer server = new();
    /// <summary>
    /// Holds the errors of the latest Update only, as that clears it first.
    /// </summary>
    readonly List<AssetBundleDownloadManagerNew.ErrorCode> errors = [];

    public PackUpdateTests()
    {
        Folders.Data = folder;
        Config.ASSET_URL_ROOT = $"http://127.0.0.1:{server.Port}/quilla-res";
        // Kept short so that a server that says nothing is given up soon.
        LongestSilence = TimeSpan.FromSeconds(0.2);
        // A row is key, English text and Chinese text, parted by tabs. Tests that publish version
        // 3 build on this version 2.
        server.Publish(2, ("hats.pack", "Test_Hat\tA hat\t帽子"), ("cakes.pack", "Test_Cake\tA cake\t蛋糕"));
    }

    public override void Dispose()
    {
        server.Dispose();
        base.Dispose();
        // The packs are read from the folder, so they are taken out of use before it is deleted.
        Assets.Lay(null);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Only_what_has_changed_is_fetched_and_counts_at_once()
    {
        var states = new List<ManagerState>();
        AssetBundleDownloadManagerNew.Instance.OnManagerStateChanged = states.Add;
        Assert.Equal(ManagerState.End, Update());
        // The callback hears the three working steps in this order. End is not among them and has
        // to be read from managerState.
        Assert.Equal([ManagerState.CheckServerAssets, ManagerState.DownloadServerAssets, ManagerState.UncompressServerAssets], states);
        Assert.Equal("A hat", UITexts.Say("Test_Hat"));
        Assert.Equal(2, GetPersistentVersion());

        // The server notes requests for packs only, so an empty list still allows the version to
        // have been looked up.
        server.Asked.Clear();
        Assert.Equal(ManagerState.End, Update());
        Assert.Empty(server.Asked);

        // The cakes keep their text and therefore their hash, so only the hats may be fetched,
        // from byte 0.
        server.Publish(3, ("hats.pack", "Test_Hat\tTwo hats\t两顶帽子"), ("cakes.pack", "Test_Cake\tA cake\t蛋糕"));
        Assert.Equal(ManagerState.End, Update());
        Assert.Equal(["hats.7z 0"], server.Asked);
        Assert.Equal("Two hats", UITexts.Say("Test_Hat"));
    }

    [Fact]
    public void A_lobby_that_has_not_counted_as_far_as_the_game_hands_out_its_packs()
    {
        // The lobby's number is merely equal to the one built into the game, and its packs must
        // count all the same.
        server.Publish(VersionStaticData.GetData()!.VersionID, ("hats.pack", "Test_Hat\tA hat\t帽子"));
        Assert.Equal(ManagerState.End, Update());
        Assert.Equal("A hat", UITexts.Say("Test_Hat"));
    }

    [Fact]
    public void A_pack_that_nobody_asks_for_is_closed_after_half_a_minute()
    {
        Update();
        // Laying packs leaves none open; the first read opens the one it needs. The pack is still
        // open after 29 seconds and closed after 32, and reading it again opens it anew.
        Assert.Equal(0, AssetBundleManager.Instance.OpenPacks);
        Assert.NotNull(Assets.Text("Texts/hats", ".tsv"));
        Loop.Run(29);
        Assert.Equal(1, AssetBundleManager.Instance.OpenPacks);
        Loop.Run(3);
        Assert.Equal(0, AssetBundleManager.Instance.OpenPacks);
        Assert.NotNull(Assets.Text("Texts/hats", ".tsv"));
    }

    [Fact]
    public void A_broken_connection_goes_on_where_it_ended()
    {
        // Publishes the hats alone, so that the attempts counted below are not shared with the
        // cakes.
        server.Publish(2, ("hats.pack", "Test_Hat\tA hat\t帽子"));
        server.SendsHalf = true;
        Assert.Equal(ManagerState.DownloadServerAssets, Update());
        Assert.Equal([AssetBundleDownloadManagerNew.ErrorCode.DownloadFail], errors);
        // On a busy machine an attempt may be over before the server has heard of it.
        Assert.InRange(server.Asked.Count(pack => pack.StartsWith("hats", StringComparison.Ordinal)), 2, 4);

        server.SendsHalf = false;
        server.Asked.Clear();
        Assert.Equal(ManagerState.End, Update());
        // What arrived before the break is kept, so the next request starts at a later byte. A
        // request from 0 would mean that the part was thrown away.
        Assert.DoesNotContain("hats.7z 0", server.Asked);
        Assert.Equal("A hat", UITexts.Say("Test_Hat"));
    }

    /// <summary>Whoever went on with an update read for a second that their line was faster than any.</summary>
    [Fact]
    public void What_had_come_before_is_no_speed()
    {
        // The first update leaves halves on the disk. The second goes on from them but receives no
        // byte, so the speed must stay 0 although part of each pack is there.
        server.SendsHalf = true;
        Update();
        (server.SendsHalf, server.IsSilent) = (false, true);
        long fastest = 0;
        // Looks at the speed on every turn of the loop, since a wrong figure might show only
        // briefly.
        using var watch = Loop.Add(Phase.Messages, () => fastest = Math.Max(fastest, AssetBundleDownloadManagerNew.Instance.CurrentSpeed));
        Update();
        Assert.Equal(0, fastest);
    }

    [Fact]
    public void A_damaged_pack_leaves_the_old_one_and_is_fetched_again()
    {
        Update();
        server.Publish(3, ("hats.pack", "Test_Hat\tTwo hats\t两顶帽子"), ("cakes.pack", "Test_Cake\tTwo cakes\t两块蛋糕"));
        var whole = server["hats.7z"];
        // Flips the lowest bit of byte 60 and keeps the length, so the download itself succeeds
        // and the damage comes to light only when the pack is unpacked.
        server["hats.7z"] = [.. whole[..60], (byte)(whole[60] ^ 1), .. whole[61..]];
        Assert.Equal(ManagerState.UncompressServerAssets, Update());
        Assert.Equal([AssetBundleDownloadManagerNew.ErrorCode.Unknown], errors);
        // One bad pack does not hold up the others: the cakes are new while the hats keep their
        // old text.
        Assert.Equal(("A hat", "Two cakes"), (UITexts.Say("Test_Hat"), UITexts.Say("Test_Cake")));

        server["hats.7z"] = whole;
        server.Asked.Clear();
        Assert.Equal(ManagerState.End, Update());
        // The damaged download is not taken for a beginning to go on from, hence byte 0, and the
        // cakes, already in place, are not requested again.
        Assert.Equal(["hats.7z 0"], server.Asked);
        Assert.Equal("Two hats", UITexts.Say("Test_Hat"));
    }

    [Fact]
    public void A_silent_server_is_given_up()
    {
        server.IsSilent = true;
        Assert.Equal(ManagerState.DownloadServerAssets, Update());
        Assert.Equal([AssetBundleDownloadManagerNew.ErrorCode.DownloadFail], errors);
    }

    [Fact]
    public void A_pack_of_which_nothing_was_announced_is_not_taken()
    {
        // With a size of 0 announced, no byte of a pack may reach the disk; an empty file is
        // allowed.
        Announce(size: 0);
        Assert.Equal(ManagerState.DownloadServerAssets, Update());
        Assert.DoesNotContain(Directory.GetFiles(Config.PERSISTENT_DATA_PATH_COMPRESSED_FILE), file => new FileInfo(file).Length > 0);
    }

    [Fact]
    public void A_pack_that_swells_when_it_is_opened_is_not_taken()
    {
        // 20 << 20 makes 20,971,520 spaces, which compress to very little. The announced size is
        // true here, so the pack can be refused only while it is being unpacked.
        server.Publish(3, ("hats.pack", new string(' ', 20 << 20)), ("cakes.pack", "Test_Cake\tTwo cakes\t两块蛋糕"));
        Assert.Equal(ManagerState.UncompressServerAssets, Update());
        Assert.Equal("Two cakes", UITexts.Say("Test_Cake"));
    }

    [Fact]
    public void What_is_lost_on_the_disk_is_fetched_again()
    {
        Update();
        // The lobby's version has not changed, so the update must look at the files themselves to
        // notice the loss.
        File.Delete(Config.PERSISTENT_DATA_PATH + "/hats.pack");
        server.Asked.Clear();
        Assert.Equal(ManagerState.End, Update());
        Assert.Equal(["hats.7z 0"], server.Asked);

        // Now the file exists but is no pack. Laying must pass over it, so the text is gone and
        // Say gives back its key, and the next update must not be content with the mere presence
        // of the file.
        File.WriteAllText(Config.PERSISTENT_DATA_PATH + "/hats.pack", "no pack");
        AssetBundleManager.Instance.Lay();
        Assert.Equal("Test_Hat", UITexts.Say("Test_Hat"));
        server.Asked.Clear();
        Assert.Equal(ManagerState.End, Update());
        Assert.Equal(["hats.7z 0"], server.Asked);
        Assert.Equal("A hat", UITexts.Say("Test_Hat"));
    }

    [Fact]
    public void What_is_lost_on_the_disk_is_fetched_even_after_an_update_that_broke_off()
    {
        Update();
        File.Delete(Config.PERSISTENT_DATA_PATH + "/hats.pack");
        // The update that would replace the lost file breaks off. It must not leave behind a state
        // in which the next update believes that everything is there.
        server.SendsHalf = true;
        Assert.Equal(ManagerState.DownloadServerAssets, Update());
        server.SendsHalf = false;
        Assert.Equal(ManagerState.End, Update());
        Assert.Equal("A hat", UITexts.Say("Test_Hat"));
    }

    /// <summary>No pack counted any more until the lobby had another one, but the lobby took them for there, and chose their arenas.</summary>
    [Theory]
    [InlineData("Android")]
    [InlineData("AssetBundleInfo.txt")]
    public void Packs_are_back_after_a_power_cut_has_emptied_what_tells_of_them(string file)
    {
        Update();
        // The file is emptied, not deleted, so checking that it exists would not be enough. The
        // packs themselves are still whole on the disk.
        File.WriteAllText($"{Config.PERSISTENT_DATA_PATH}/{file}", "");
        AssetBundleManager.Instance.Lay();
        Assert.Equal("Test_Hat", UITexts.Say("Test_Hat"));
        Assert.Equal(ManagerState.End, Update());
        Assert.Equal("A hat", UITexts.Say("Test_Hat"));
    }

    [Fact]
    public void Who_has_been_here_before_is_asked_and_can_say_no()
    {
        // A player who is no newcomer is asked first. The left button declines, so no pack may be
        // requested, and the right one accepts.
        var update = FrameScheduler.Run(new AssetUpdate(isNewcomer: false).Run());
        Answer(box => box.leftButton!);
        Play.Until(() => update.IsOver);
        Assert.Empty(server.Asked);

        // Saying no holds for that run only, as the next one asks again.
        update = FrameScheduler.Run(new AssetUpdate(isNewcomer: false).Run());
        Answer(box => box.rightButton!);
        Play.Until(() => update.IsOver);
        Assert.Equal("A hat", UITexts.Say("Test_Hat"));

        static void Answer(Func<UIMessageBox, UIButton> choose)
        {
            // The box appears only after the update has run for a while, so it has to be awaited
            // before it can be clicked.
            Play.Until(() => SceneTree.FindAny<UIMessageBoxDownload>().Exists());
            choose(SceneTree.FindAny<UIMessageBoxDownload>()!).Click();
        }
    }

    /// <summary>Nobody got into the lobby any more, and no update could mend it.</summary>
    [Fact]
    public void A_text_with_a_wrong_place_stops_no_update()
    {
        // Each key gets the text "{7} {" in both languages: a place for which there is no value,
        // and a brace that is never closed. Formatting either with string.Format throws.
        var texts = string.Concat(new[] { "Download_Text", "Update_Fetch", "Update_Speed", "Update_Unpack" }.Select(key => $"{key}\t{{7}} {{\t{{7}} {{\n"));
        server.Publish(2, ("hats.pack", texts));
        // Puts the broken texts into use, so that the next update has to show its own box and
        // progress with them.
        Update();
        server.Publish(3, ("hats.pack", "Test_Hat\tA new hat\t新帽子"));
        var update = FrameScheduler.Run(new AssetUpdate(isNewcomer: false).Run());
        Play.Until(() => SceneTree.FindAny<UIMessageBoxDownload>().Exists());
        SceneTree.FindAny<UIMessageBoxDownload>()!.rightButton!.Click();
        Play.Until(() => update.IsOver);
        Assert.Equal("A new hat", UITexts.Say("Test_Hat"));
    }

    [Fact]
    public void An_update_leaves_a_developers_own_figures_as_they_are()
    {
        File.WriteAllText($"{folder}/debug.ini", "[Knockabout.Match.Setup.GameSettings]\nGAME_TIME_FOR_TEAMLIFE=20\n");
        var update = FrameScheduler.Run(new AssetUpdate(isNewcomer: true).Run());
        Play.Until(() => update.IsOver);
        // Read before InitParam is called, so that the check sees what the update has left and not
        // what InitParam sets.
        uint seconds = GameSettings.GAME_TIME_FOR_TEAMLIFE;
        GameSettings.InitParam();
        Assert.Equal(("A hat", 20u), (UITexts.Say("Test_Hat"), seconds));
    }

    [Fact]
    public void Newcomers_are_asked_about_what_takes_long()
    {
        // Each pack now claims 20 megabytes. With the small packs of the other tests a newcomer is
        // not asked at all and the update runs through without a click.
        Announce(size: 20 << 20);
        var update = FrameScheduler.Run(new AssetUpdate(isNewcomer: true).Run());
        Play.Until(() => SceneTree.FindAny<UIMessageBoxDownload>().Exists());
        SceneTree.FindAny<UIMessageBoxDownload>()!.leftButton!.Click();
        Play.Until(() => update.IsOver);
        Assert.Empty(server.Asked);
    }

    [Fact]
    public void What_the_lobby_has_no_more_leaves_the_disk()
    {
        // Breaks off once and then completes, so that remains of the download would also be on the
        // disk if they were not cleared away.
        server.SendsHalf = true;
        Update();
        server.SendsHalf = false;
        Update();
        server.Publish(3, ("cakes.pack", "Test_Cake\tTwo cakes\t两块蛋糕"));
        Assert.Equal(ManagerState.End, Update());
        Assert.Equal("Two cakes", UITexts.Say("Test_Cake"));
        // The pattern finds extensions that begin with "pa" in all subfolders, so leftovers with
        // such an ending would show up beside a forgotten hats.pack.
        Assert.Equal(["cakes.pack"], Directory.GetFiles(folder, "*.pa*", SearchOption.AllDirectories).Select(Path.GetFileName));
    }

    [Fact]
    public void What_the_lobby_has_no_more_works_until_the_new_packs_are_there()
    {
        Update();
        server.Publish(3, ("cakes.pack", "Test_Cake\tTwo cakes\t两块蛋糕"));
        // The new list no longer has the hats, but the cakes do not arrive whole. Old packs may go
        // only once their successors are in place, so both old texts remain.
        server.SendsHalf = true;
        Assert.Equal(ManagerState.DownloadServerAssets, Update());
        Assert.Equal(("A hat", "A cake"), (UITexts.Say("Test_Hat"), UITexts.Say("Test_Cake")));
    }

    [Fact]
    public void An_answer_that_is_no_list_changes_nothing()
    {
        Update();
        server.Publish(3, ("cakes.pack", "Test_Cake\tTwo cakes\t两块蛋糕"));
        // The version still says 3 and the page comes with a normal status, so only its content
        // tells that this is no list. Had the update believed it, all packs would count as
        // withdrawn.
        server["AssetBundleInfo.txt"] = "<html>\nWelcome to the hotel, please log in\n</html>"u8.ToArray();
        Assert.NotEqual(ManagerState.End, Update());
        // The stored version must stay 2 as well, or the next update would have no reason to try
        // again.
        Assert.Equal(("A hat", "A cake", 2), (UITexts.Say("Test_Hat"), UITexts.Say("Test_Cake"), GetPersistentVersion()));
    }

    /// <summary>Sixteen megabytes and twenty times what is announced, for each.</summary>
    [Theory]
    [InlineData("big.pack,00,9223372036854775807\nhats.pack,00,1", "hats.pack")]
    [InlineData("big.pack,00,90000000\nhats.pack,00,90000000\ncakes.pack,00,1", "big.pack cakes.pack")]
    [InlineData("hats.pack,../../evil,1\ncakes.pack,00,1", "cakes.pack")]
    public void A_list_of_packs_can_neither_fill_the_disk_nor_lead_elsewhere(string list, string taken) =>
        Assert.Equal(taken.Split(' '), AssetBundleInfoManager.WhatHasRoom(AssetBundleInfoManager.ConvertToBundleInfoList($"head\n{list}")).Select(info => info.bundleFileName));

    /// <summary>The list of what is in them used to be what had no room.</summary>
    [Fact]
    public void A_lobby_with_too_many_packs_hands_out_those_that_have_room()
    {
        // At sixteen megabytes of allowance each, 130 packs come to 2080 megabytes before their
        // announced sizes are counted, which is more than the room there is.
        const int TooMany = 130;
        for (int i = 0; i < TooMany; i++)
        {
            // The folder name is padded with zeros, so that hat002 sorts before hat010 and the
            // first and last packs are known.
            var texts = Directory.CreateDirectory($"{folder}/packs/hat{i:000}/Texts").FullName;
            File.WriteAllText($"{texts}/hat{i}.tsv", $"Test_Hat{i}\tHat {i}\t帽子{i}\n");
        }
        using var lobby = DevLobbyServer.Start(0, folder, packs: $"{folder}/packs");
        Config.ASSET_URL_ROOT = $"http://127.0.0.1:{lobby.Port}{Config.SERVER_ROOT}";
        Assert.Equal(ManagerState.End, Update());
        // The first pack got in. The last had no room, so its key comes back instead of a text,
        // and yet the update ends well.
        Assert.Equal(("Hat 0", "Test_Hat129"), (UITexts.Say("Test_Hat0"), UITexts.Say("Test_Hat129")));
    }

    /// <summary>Texts of gigabytes came out of a megabyte, at each start.</summary>
    [Fact]
    public void A_pack_that_grows_when_it_is_read_is_refused()
    {
        var file = $"{folder}/bomb.pack";
        // A megabyte of zeros shrinks to about a thousandth. The archive has to be closed before
        // it is read, because a zip file gets its directory only then.
        using (var archive = ZipFile.Open(file, ZipArchiveMode.Create))
        using (var text = archive.CreateEntry("Texts/bomb.tsv", CompressionLevel.Optimal).Open()) text.Write(new byte[1 << 20]);
        Assert.Throws<InvalidDataException>(() => new AssetBundle(file));
    }

    [Fact]
    public void Two_packs_with_news_both_have_them_read()
    {
        // Both packs bring a file of the same path. If one simply hid the other, only one of the
        // two notices would be found.
        foreach (int notice in new[] { 900001, 900002 })
        {
            Directory.CreateDirectory($"{folder}/packs/news{notice}/StaticData");
            // With two dollar signs only doubled braces insert a value, so the single ones stay as
            // JSON.
            File.WriteAllText($"{folder}/packs/news{notice}/StaticData/Notice.json", $$"""[{"ID":{{notice}},"startTime":20260101,"endTime":20991231}]""");
        }
        using var lobby = DevLobbyServer.Start(0, folder, packs: $"{folder}/packs");
        Config.ASSET_URL_ROOT = $"http://127.0.0.1:{lobby.Port}{Config.SERVER_ROOT}";
        Assert.Equal(ManagerState.End, Update());
        Assert.All([900001, 900002], notice => Assert.NotNull(NoticeStaticData.GetNoticeByID(notice)));
    }

    /// <summary>
    /// The refused name stands before a good one, so the test also shows that a bad row is skipped
    /// without ending the list. The first line is a heading and is not read as a pack, and the line
    /// end "\r\n" must not spoil the last row.
    /// </summary>
    [Theory]
    [InlineData("../evil.pack")]
    [InlineData("/tmp/evil.pack")]
    [InlineData("c:evil.pack")]
    [InlineData("a.b/evil.pack")]
    [InlineData("Evil.pack")]
    [InlineData("evil .pack")]
    [InlineData("evil.exe")]
    public void Names_that_lead_elsewhere_are_refused(string name) =>
        Assert.Equal(["hats.pack"], AssetBundleInfoManager.ConvertToBundleInfoList($"head\n{name},0,1\nhats.pack,0,1\r\n").Select(info => info.bundleFileName));

    /// <summary>
    /// Breach gives a reason for refusing a file and null if there is none. The first rows break a
    /// rule by what they name, the last three by sheer depth or length.
    /// </summary>
    [Theory]
    [InlineData("Scenes/Map1.xml", "<object><KDRChatTests/></object>")]
    [InlineData("Scenes/Map1.xml", "<view component='UIShop'/>")]
    [InlineData("Scenes/Map1.xml", "<object use='Screens/Shop/UIShop'/>")]
    [InlineData("Arenas/Attic.xml", "<object/>")]
    [InlineData("Scenes/Map1.xml", "<object>", 40_000, "</object>")]
    [InlineData("Arenas/Attic.xml", "<arena>", 5_000, "</arena>")]
    [InlineData("Bundles/Lua/Attic.lua", "x = 1 ", 20_000)]
    public void Packs_bring_nothing_that_acts_or_breaks_the_game(string name, string text, int times = 1, string end = "")
    {
        // All beginnings come before all ends, so the elements lie within each other: twice
        // "<object>" gives "<object><object></object></object>". With 40,000 levels a reader that
        // calls itself for each one could run out of stack.
        var file = string.Concat(Enumerable.Repeat(text, times).Concat(Enumerable.Repeat(end, times)));
        Assert.NotNull(PackRules.Breach(name, System.Text.Encoding.UTF8.GetBytes(file)));
    }

    [Fact]
    public void Packs_that_end_the_game_before_its_update_wait_for_the_next_one()
    {
        Update();
        // Start stands for a launch of the game that gets no further than trying the packs on the
        // disk. No completed update follows, so the second launch finds the first one unfinished
        // and leaves the packs out.
        Start();
        Assert.Equal("A hat", UITexts.Say("Test_Hat"));
        Start(); // the last one broke off
        Assert.Equal("Test_Hat", UITexts.Say("Test_Hat"));
        // An update that runs to its end brings the packs back into use, although they were
        // already on the disk.
        var update = FrameScheduler.Run(new AssetUpdate(isNewcomer: true).Run());
        Play.Until(() => update.IsOver);
        Assert.Equal("A hat", UITexts.Say("Test_Hat"));

        static void Start()
        {
            Loop.Reset(Now);
            // Takes the packs out of use first, so that whatever text is found afterwards comes
            // from TryWhatIsThere.
            Assets.Lay(null);
            AssetUpdate.TryWhatIsThere();
        }
    }

    [Fact]
    public void The_lobby_keeps_what_players_machines_would_refuse_and_says_why()
    {
        // Lines may be written from other threads than the test's, hence a queue that allows for
        // it.
        var faults = new System.Collections.Concurrent.ConcurrentQueue<string>();
        void Hear(string line, bool isError) => faults.Enqueue(line);
        var packs = Path.Combine(folder, "packs");
        Write("Texts/scarves.tsv", "Test_Scarf\tA scarf\t围巾\n");
        Write("Scenes/Map1.xml", "<object><KDRChatTests/></object>");
        Write("Scenes/Map2.xml", "<object/>");
        // Has to listen before the lobby starts, or complaints made during the start would be
        // missed.
        Log.Written += Hear;
        using var lobby = DevLobbyServer.Start(0, folder, packs: packs);
        Config.ASSET_URL_ROOT = $"http://127.0.0.1:{lobby.Port}{Config.SERVER_ROOT}";
        Assert.Equal(ManagerState.End, Update());
        Log.Written -= Hear;
        Assert.Equal("A scarf", UITexts.Say("Test_Scarf"));
        // Only the file that breaks a rule is left out; the rest of the same pack is handed out.
        Assert.Equal(["Scenes/Map2.xml", "Texts/scarves.tsv"], AssetBundleManager.Instance.Names.Order());
        Assert.Contains(faults, line => line.Contains("Map1.xml") && line.Contains("KDRChatTests"));

        void Write(string name, string text)
        {
            var file = Path.Combine(packs, "scarves", name);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, text);
        }
    }

    /// <summary>The lobby once sent players to the maps of such a pack, which it could never hand out.</summary>
    [Fact]
    public void A_pack_whose_name_cannot_travel_counts_nowhere()
    {
        // MyHats has capital letters, which the list of packs refuses in names just as it does for
        // Evil.pack.
        foreach (var name in new[] { "hats", "MyHats" }) Directory.CreateDirectory($"{folder}/packs/{name}");
        Assert.Equal(["hats"], PackRules.FoldersIn($"{folder}/packs").Select(Path.GetFileName));
    }

    /// <summary>
    /// This judges the name alone, whereas Breach also looks at the content.
    /// </summary>
    [Theory]
    [InlineData("Scenes/Account.xml", false)]
    [InlineData("StaticData/Version.json", false)]
    [InlineData("Arenas/Pieces.xml", false)] // one that contained itself ended the game
    [InlineData("Scenes/Map1.xml", true)]
    public void No_pack_stands_in_the_way_of_the_next_one(string name, bool isAllowed) => Assert.Equal(isAllowed, PackRules.Allows(name));

    /// <summary>Lets the list say that of each pack.</summary>
    void Announce(long size)
    {
        // Rewrites the sizes in the served list and leaves the packs as they are. Publish writes
        // the list anew, so this must come after it.
        var list = AssetBundleInfoManager.ConvertToBundleInfoList(System.Text.Encoding.UTF8.GetString(server["AssetBundleInfo.txt"]));
        server["AssetBundleInfo.txt"] = System.Text.Encoding.UTF8.GetBytes(AssetBundleInfoManager.ToText(list.Select(info => info with { compressedFileSize = size })));
    }

    /// <summary>
    /// Runs one update to its end and returns the step at which it stopped: End if all went well,
    /// otherwise the step that failed.
    /// </summary>
    ManagerState Update()
    {
        errors.Clear();
        var manager = AssetBundleDownloadManagerNew.Instance;
        manager.OnError = errors.Add;
        var update = manager.StartRoutine(manager.CheckAssetBundle());
        Play.Until(() => update.IsOver, seconds: 100_000);
        // Lays the packs after a failure too, so that tests see which texts count when an update
        // breaks off.
        AssetBundleManager.Instance.Lay();
        return manager.managerState;
    }
}
