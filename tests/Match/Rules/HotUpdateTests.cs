/*
 * Checks that figures from a pack on disk replace the static fields of GameSettings. The test
 * writes a JSON table into a temporary folder, lays that folder over the assets and only then
 * calls InitParam, which reads through the new layer. Dispose puts the shared state back.
 */
using System.Reflection;
using Knockabout.Engine.Assets;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Tests.Rules;

public sealed class HotUpdateTests : FreshGame
{
    /// <summary>Other tests count on the built-in figures, which differ from the table's.</summary>
    readonly (FieldInfo Field, object? Value)[] builtIn =
        [.. typeof(GameSettings).GetFields(BindingFlags.Public | BindingFlags.Static).Where(field => !field.IsLiteral && !field.IsInitOnly).Select(field => (field, field.GetValue(null)))];

    readonly string pack = Directory.CreateTempSubdirectory("knockabout-pack").FullName;

    public override void Dispose()
    {
        Assets.Lay(null);
        foreach (var (field, value) in builtIn) field.SetValue(null, value);
        Directory.Delete(pack, recursive: true);
        base.Dispose();
    }

    [Fact]
    public void Figures_of_a_pack_reach_the_match()
    {
        Directory.CreateDirectory(Path.Combine(pack, "StaticData"));
        // Two of the figures land in uint fields: 180.7 loses its fraction and becomes 180, and -5
        // becomes 0 instead of wrapping round.
        File.WriteAllText(Path.Combine(pack, "StaticData", "HotUpdateParam.json"), """[{"ID":10201,"num":1.5},{"ID":10301,"num":180.7},{"ID":10303,"num":-5}]""");
        Assets.Lay(new FolderLayer([pack]));
        GameSettings.InitParam();
        Assert.Equal((1.5f, 180u, 0u), (GameSettings.PROP_FORCE_PARAMETER, GameSettings.GAME_TIME_FOR_TEAMLIFE, GameSettings.GAME_TIME_FOR_TEAM_BOUNTY));
    }
}
