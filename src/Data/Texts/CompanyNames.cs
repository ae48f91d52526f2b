using Knockabout.Engine.Ui;

namespace Knockabout.Data.Texts;

/// <summary>
/// Those who only live in the lobby travel under their English name. In Chinese a Chinese one stands before it, so that friends who
/// read different languages still know whom they talk of.
/// </summary>
public static class CompanyNames
{
    const string Key = "Name_";

    public static bool Has(string name) => UITexts.Has(Key + name);

    /// <summary>As the reader knows them. People keep the name that they have chosen.</summary>
    public static string Read(string name) => Has(name) ? UITexts.Say(Key + name) : name;

    /// <summary>All by which somebody may look for them.</summary>
    public static string[] Of(string name) => LanguageStaticData.Instance.GetLanguageByCode(Key + name) is not { } row ? [name]
        : [row.English, row.ChineseSimplified, row.ChineseSimplified.Replace(row.English, "")];
}
