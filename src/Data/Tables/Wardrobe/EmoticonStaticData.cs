namespace Knockabout.Data.Tables;

/// <summary>Stickers for the chat and for matches.</summary>
public sealed class EmoticonStaticData : BaseStaticData<EmoticonStaticData, Emoticon>
{
    public override string TableName => "Emoticon";

    public static IReadOnlyList<Emoticon> EmoticonList => Instance.Data;

    public static Emoticon? GetEmoticon(int id) => Instance.ById(id);
}

public sealed class Emoticon : IRow
{
    public int ID { get; init; }
    [TextKey] public string emoticonName = "";
    [Picture] public string emoticonPath = "";
    public int quality;
    [TextKey] public string emoticonText = "";
    public string unlockType = "";
    public string unlockParameter = "";

    /// <summary>What it does over a puppet, picture by picture.</summary>
    public IEnumerable<string> Film => Enumerable.Range(1, 4).Select(i => $"{emoticonPath} {i}");
}
