using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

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
        var rows = Data;
        byCode ??= Index(rows);
        return byCode.GetValueOrDefault(code);
    }

    public override void ReloadData()
    {
        base.ReloadData();
        byCode = null;
    }

    /// <summary>The table is written by hand, with content/make/Language.cs; what packs bring stands in these alone.</summary>
    static Dictionary<string, Language> Index(IEnumerable<Language> rows)
    {
        var found = rows.DistinctBy(row => row.Code).ToDictionary(row => row.Code);
        foreach (var (code, text) in UITexts.Added)
            found[code] = new() { Code = code, English = text.English.Replace("\\n", "\n"), ChineseSimplified = text.Chinese.Replace("\\n", "\n") };
        return found;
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
