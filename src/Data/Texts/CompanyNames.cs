using Knockabout.Engine.Ui;

namespace Knockabout.Data.Texts;

/// <summary>Those who only live in the lobby have a name in each language. They travel under the English one.</summary>
public static class CompanyNames
{
    const string Key = "Name_";

    public static bool Has(string name) => UITexts.Has(Key + name);

    /// <summary>As the reader knows them. People keep the name that they have chosen.</summary>
    public static string Read(string name) => Has(name) ? UITexts.Say(Key + name) : name;

    /// <summary>All by which somebody may look for them.</summary>
    public static string[] Of(string name) => LanguageStaticData.Instance.GetLanguageByCode(Key + name) is { } row ? [row.English, row.ChineseSimplified] : [name];
}
