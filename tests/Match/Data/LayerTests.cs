/*
 * Lays folders of packs over the game's own content and checks what the tables, texts and arenas
 * then say. The tests either take the real packs or write small ones into a temporary folder, lay
 * them with Assets.Lay and read the result through the same tables the game uses. TableCheck and
 * ArenaCheck return their faults as lines of text, which are searched for the expected words. The
 * layer is shared by the whole process, so Dispose removes it after each test.
 */
using Knockabout.Data.Check;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Ui;
using Knockabout.Match.Arenas;

namespace Knockabout.Match.Tests.Data;

/// <summary>What arrives after the game was built lies over content/.</summary>
public sealed class LayerTests : FreshGame
{
    const string Packs = "../packs";

    public override void Dispose()
    {
        Assets.Lay(null);
        base.Dispose();
    }

    [Fact]
    public void What_lies_in_packs_fits_the_tables_and_takes_nothing_away()
    {
        Toybox.Toys.Register();
        ScenePictures.Register();
        // The count and the pool are taken before the packs are laid, because afterwards the same
        // tables answer with the packs' rows included.
        int maps = SceneStaticData.Instance.Data.Count;
        var pool = MapPoolStaticData.Instance.ById(50003);
        Assets.Lay(new FolderLayer(Directory.GetDirectories(Path.Combine(Assets.Folder, Packs))));

        Assert.Empty(TableCheck.Run());
        Assert.Empty(ArenaCheck.Run());
        Assert.True(SceneStaticData.Instance.Data.Count > maps);
        // The packs may add maps, but this pool has to keep its list as it was.
        Assert.Equal(pool?.mapList, MapPoolStaticData.Instance.ById(50003)?.mapList);
        Assert.All(SceneStaticData.Instance.Data, map => Assert.NotNull(LevelDataRuntTime.GetMap(map.mapID)));
        Assert.Equal("阁楼", LanguageStaticData.Instance.GetLanguageByCode("Map_Attic")?.ChineseSimplified);
        Assert.Equal("The Attic", UITexts.Say("Map_Attic"));

        Assets.Lay(null);
        // A key without a text is shown as itself, which proves that the pack's texts went with
        // the pack.
        Assert.Equal("Map_Attic", UITexts.Say("Map_Attic"));
        Assert.Equal(maps, SceneStaticData.Instance.Data.Count);
    }

    [Theory]
    [InlineData("Won in {0} days\t赢了", "other {0}")]
    [InlineData("A hat\t", "isn't translated")]
    public void What_a_pack_says_is_checked_as_well(string texts, string fault)
    {
        var pack = Directory.CreateTempSubdirectory("pack").FullName;
        // A line holds the key, the English text and the Chinese one, with tabs between. The first
        // case has {0} in English only, the second has nothing after its last tab.
        File.WriteAllText(Path.Combine(Directory.CreateDirectory($"{pack}/Texts").FullName, "test.tsv"), $"Test_Text\t{texts}\n");
        Assets.Lay(new FolderLayer([pack]));
        Assert.Contains(TableCheck.Run(), told => told.Contains($"Test_Text: {fault}", StringComparison.Ordinal));
        Directory.Delete(pack, recursive: true);
    }

    /// <summary>
    /// Each case replaces a piece of the Attic's file with a faulty one and expects words of the
    /// complaint. The numbers after Attic.xml are lines of that file, so a line added above them
    /// there shifts them here. Limits have to hold for nested pieces as well: three groups of 500
    /// copies each would make 125 million.
    /// </summary>
    [Theory]
    [InlineData("<barrel", "<barell", "Arenas/Attic.xml:50: <barell>: there is no such piece")]
    [InlineData("<barrel", "<barrel copies=\"4000000\"", "Arenas/Attic.xml:50: <barrel>: copies can be")]
    [InlineData("turn=\"14\"/>", "turn=\"14\"><ball copies=\"500\" radius=\"1\"/></crate>", "Arenas/Attic.xml:49: <crate>: A mesh holds")] // nothing of the arena was seen any more
    [InlineData("turn=\"14\"/>", "turn=\"14\"><group copies=\"500\"><group copies=\"500\"><group copies=\"500\"/></group></group></crate>", "Arenas/Attic.xml:49: <crate>: copies can be")]
    [InlineData("turn=\"14\"/>", "turn=\"14\"/><ball radius=\"1\" rings=\"9000\"/>", "Arenas/Attic.xml:49: <ball>: rings can be")]
    [InlineData("turn=\"14\"/>", "turn=\"14\"/><cutout star=\"9000 1 1\"/>", "Arenas/Attic.xml:49: <cutout>: star can be")]
    [InlineData("turn=\"14\"/>", "turn=\"14\"/><blob eggs=\"0 0 0 1\" cell=\"0.002\"/>", "Arenas/Attic.xml:49: <blob>: ")]
    [InlineData("turn=\"14\"/>", "turn=\"14\"/><ball radius=\"1\" rings=\"150\" copies=\"500\"/>", "Arenas/Attic.xml:49: <ball>: there is too much to see")]
    [InlineData("turn=\"14\"/>", "turn=\"14\"/><box solid=\"yes\"/>", "Arenas/Attic.xml:49: <box>: nothing solid")] // nobody could move in the whole match
    [InlineData("turn=\"14\"/>", "turn=\"14\"/><box size=\"2000 1 1\" solid=\"yes\"/>", "Arenas/Attic.xml:49: <box>: nothing solid")]
    [InlineData("turn=\"14\"/>", "turn=\"14\"/><volume tag=\"pit\"/>", "Arenas/Attic.xml:49: <volume>: it has no size")] // neither could they here
    [InlineData("turn=\"14\"/>", "turn=\"14\"/><box size=\"1 1 1\" slip=\"10\" solid=\"yes\"/>", "Arenas/Attic.xml:49: <box>: slip goes from 0 to 1")] // the game stood still
    [InlineData("<spawns>", "<light shadows=\"0 0 0 700\"/><spawns>", "<light>: shadows reach 50 m at most")] // it took gigabytes
    [InlineData("turn=\"14\"/>", "turn=\"14\"/><mover><key at=\"0 NaN 0\"/><key time=\"1\"/></mover>", "Arenas/Attic.xml:49: <mover>: NaN is no number")]
    [InlineData("turn=\"14\"/>", "turn=\"14\"><ball at=\"0 O 0\"/></crate>", "Arenas/Attic.xml:49: <crate>: ")]
    [InlineData("<barrel at", "<barrel att", "Arenas/Attic.xml:50: <barrel>: nobody reads att")]
    [InlineData("time=\"7\"", "time=\"9\"", "Arenas/Attic.xml: the keys of the mover ball don't follow")]
    [InlineData("<mover name=\"ball\"", "<mover name=\"ball\" carries=\"1\"", "Arenas/Attic.xml: the mover ball carries places")] // what lay on it stayed behind
    [InlineData("felt=\"sun\"", "felt=\"snu\"", "Arenas/Attic.xml:36: <pipe>: there is no colour snu")]
    [InlineData("size=\"2.2 0 3.5\"", "size=\"2200 0 3500\"", "Arenas/Attic.xml:21: <deck>: ")] // nothing of the arena was seen any more
    [InlineData("-5.8 0 3.2,", "-5.8 0 3.2", "Arenas/Attic.xml:8: <spawns>: -5.8 0 3.2 -3.8 0 3.6 is no place")]
    [InlineData("-5.8 0 3.2", "-12 0 3.2", "Arenas/Attic.xml: -12 0 3.2: there is no ground")]
    [InlineData("</spawns>", ", 11 0 0</spawns><deck at=\"11 0 0\" size=\"1.5 0 3\"/>", "Arenas/Attic.xml: 11 0 0: robots find no way there")]
    public void A_slip_in_an_arena_is_told_with_its_place(string right, string wrong, string fault)
    {
        var pack = Directory.CreateTempSubdirectory("pack").FullName;
        var attic = File.ReadAllText(Path.Combine(Assets.Folder, Packs, "attic/Arenas/Attic.xml"));
        // Replace changes each occurrence. If the Attic no longer contains the text, its file
        // stays as it was, and the case fails because nobody complains.
        File.WriteAllText(Path.Combine(Directory.CreateDirectory($"{pack}/Arenas").FullName, "Attic.xml"), attic.Replace(right, wrong, StringComparison.Ordinal));
        Toybox.Toys.Register();
        // The later folder wins, so the spoiled arena covers the real one while the tables and
        // texts still come from the attic pack.
        Assets.Lay(new FolderLayer([Path.Combine(Assets.Folder, Packs, "attic"), pack]));
        Assert.Contains(ArenaCheck.Run(), told => told.Contains(fault, StringComparison.Ordinal));
        Directory.Delete(pack, recursive: true);
    }

    /// <summary>The second pack's tables once stood in place of the first one's, whose arena had no name any more.</summary>
    [Fact]
    public void Rows_of_several_packs_stand_side_by_side()
    {
        // The game's own row is kept from before the packs are laid, to compare the merged one
        // with it.
        var own = MapPoolStaticData.GetMapPoolByID(50002)!;
        var packs = Directory.CreateTempSubdirectory("packs").FullName;
        // Both packs bring notice 900002, and each picture is named after its pack, so it shows
        // whose row won: the later one's. The check has to tell of the double ID all the same.
        Write("beach", 900001, 900002);
        Write("cellar", 900002, 900003);
        File.WriteAllText($"{packs}/beach/StaticData/SkinModelData.json", """{"990001":{"10001":{"pos":{"x":0,"y":0.3,"z":0},"pBone":10}}}""");
        Assets.Lay(new FolderLayer([$"{packs}/beach", $"{packs}/cellar"]));
        Assert.Equal(["beach", "cellar", "cellar"], new[] { 900001, 900002, 900003 }.Select(id => NoticeStaticData.GetNoticeByID(id)?.img));
        Assert.Contains(TableCheck.Run(), told => told.StartsWith("Notice 900002 ID: stands in packs twice", StringComparison.Ordinal));
        // Both packs have this key too, and again the later one is heard.
        Assert.Equal("cellar", UITexts.Say("Test_Place"));
        // The game's own notices are still there beside those of the packs.
        Assert.NotNull(NoticeStaticData.GetNoticeByID(1));
        var pool = MapPoolStaticData.GetMapPoolByID(50002)!;
        // The packs' maps are added behind the game's own in the order of the packs. Columns that
        // a pack leaves out, such as the robots' role and level, keep their values.
        Assert.Equal(($"{own.mapList},901,902", own.robotRole, own.robotLevel), (pool.mapList, pool.robotRole, pool.robotLevel));
        Assert.NotNull(SkinModelData.GetOffsetInfo(10001, 990001));
        Assert.NotNull(SkinModelData.GetOffsetInfo(10001, RoleSkinStaticData.RoleSkinList.First(RoleSkinStaticData.IsDecorate).ID)); // the game's own hats sit where they sat
        Directory.Delete(packs, recursive: true);

        // Writes a pack's three files: its notices, one text under a key that both packs share,
        // and a row for map pool 50002 that adds map 901 for the beach and 902 for the other.
        void Write(string pack, params int[] notices)
        {
            var rows = notices.Select(id => $$"""{"ID":{{id}},"startTime":20260101,"endTime":20991231,"img":"{{pack}}"}""");
            File.WriteAllText(Path.Combine(Directory.CreateDirectory($"{packs}/{pack}/StaticData").FullName, "Notice.json"), $"[{string.Join(',', rows)}]");
            File.WriteAllText(Path.Combine(Directory.CreateDirectory($"{packs}/{pack}/Texts").FullName, "places.tsv"), $"Test_Place\t{pack}\t{pack}\n");
            File.WriteAllText($"{packs}/{pack}/StaticData/MapPool.json", $$"""[{"ID":50002,"mapList":"90{{(pack == "beach" ? 1 : 2)}}"}]""");
        }
    }
}
