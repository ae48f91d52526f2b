using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;

namespace Knockabout.Data.Texts;

/// <summary>Every text that players read, by key.</summary>
public sealed class LanguageStaticData : BaseStaticData<LanguageStaticData, Language>
{
    public override string TableName => "Language";

    Dictionary<string, Language>? byCode;

    /// <summary>The text in the player's language; a key that has none is shown itself.</summary>
    public static string GetInformationByCode(string code) => Instance.GetLanguageByCode(code) is { } row ? GetInformation(row) : code;

    public static string? GetInformationByID(int id) => Instance.ById(id) is { } row ? GetInformation(row) : null;

    public Language? GetLanguageByCode(string code)
    {
        byCode ??= Data.DistinctBy(row => row.Code).ToDictionary(row => row.Code);
        return byCode.GetValueOrDefault(code);
    }

    public override void ReloadData()
    {
        base.ReloadData();
        byCode = null;
    }

    /// <summary>What isn't translated is shown in the language that the reader most likely knows.</summary>
    static string GetInformation(Language row)
    {
        string[] wanted = PlayerPrefsManager.Language switch
        {
            SystemLanguage.ChineseSimplified or SystemLanguage.Chinese => [row.ChineseSimplified, row.English],
            SystemLanguage.ChineseTraditional => [row.ChineseTraditional, row.ChineseSimplified, row.English],
            SystemLanguage.Japanese => [row.Japanese, row.English],
            _ => [row.English],
        };
        return Array.Find(wanted, text => text != "") ?? row.Code;
    }
}

public sealed class Language : IRow
{
    public int ID { get; init; }
    public string Code = "";
    public string ChineseSimplified = "";
    public string ChineseTraditional = "";
    public string English = "";
    public string Japanese = "";
}
