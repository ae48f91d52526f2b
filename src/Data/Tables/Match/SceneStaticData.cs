/*
 * Finds the row of a map by its number or by its mapID text, and gives null when a mapID is
 * unknown.
 */
namespace Knockabout.Data.Tables;

/// <summary>The maps: their names, pictures and music.</summary>
public sealed class SceneStaticData : BaseStaticData<SceneStaticData, Scene>
{
    public override string TableName => "Scene";

    public static Scene? GetSceneByID(int id) => Instance.ById(id);

    /// <summary>
    /// Case counts in the comparison, and if two rows share a mapID the first one wins.
    /// </summary>
    public static Scene? GetSceneByMapID(string mapID) => Instance.Data.FirstOrDefault(s => s.mapID == mapID);
}

public sealed class Scene : IRow
{
    public int ID { get; init; }
    public string mapID = "";
    [TextKey] public string mapName = "";
    [TextKey] public string mapText = "";
    [Picture] public string mapImage = "";
    public int normalMusic;
    public int nervousMusic;
    public int overtimeMusic;
}
