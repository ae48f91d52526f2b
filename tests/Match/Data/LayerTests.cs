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
        int maps = SceneStaticData.Instance.Data.Count;
        var pool = MapPoolStaticData.Instance.ById(50003);
        Assets.Lay(new FolderLayer(Directory.GetDirectories(Path.Combine(Assets.Folder, Packs))));

        Assert.Empty(TableCheck.Run());
        Assert.Equal(maps + 1, SceneStaticData.Instance.Data.Count);
        Assert.Equal(pool?.mapList, MapPoolStaticData.Instance.ById(50003)?.mapList);
        Assert.All(SceneStaticData.Instance.Data, map => Assert.NotNull(LevelDataRuntTime.GetMap(map.mapID)));
        Assert.Equal("阁楼", LanguageStaticData.Instance.GetLanguageByCode("Map_Attic")?.ChineseSimplified);
        Assert.Equal("The Attic", UITexts.Say("Map_Attic"));

        Assets.Lay(null);
        Assert.Equal("Map_Attic", UITexts.Say("Map_Attic"));
        Assert.Equal(maps, SceneStaticData.Instance.Data.Count);
    }
}
