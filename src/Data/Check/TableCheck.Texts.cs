/*
 * Checks the language table, the texts of packs and the places that refer to texts. CheckTexts
 * looks for double codes and bad translations first, then compares the table with the texts in
 * UITexts in both directions to find out whether it must be made anew. Screens, error codes and
 * the names for robots and players follow. What it finds is only reported through Fault.
 */
using System.Text.RegularExpressions;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Ui;

namespace Knockabout.Data.Check;

/// <summary>Every text says the same in both languages, and nothing rude.</summary>
public sealed partial class TableCheck
{
    void CheckTexts()
    {
        foreach (var twice in LanguageStaticData.Instance.Data.CountBy(row => row.Code).Where(code => code.Value > 1)) Fault("Language", null, twice.Key, "stands here twice");
        foreach (var row in LanguageStaticData.Instance.Data) CheckText("Language", row.ID, row.Code, (row.English, row.ChineseSimplified));
        foreach (var (key, text) in UITexts.Added) CheckText("a pack's Texts", null, key, text);
        // A lookup allows a code that stands twice, where a dictionary would throw, and gives an
        // empty group for one that is missing. So a text that the table lacks counts as changed
        // below.
        var known = LanguageStaticData.Instance.Data.ToLookup(row => row.Code, row => (row.English, row.ChineseSimplified));
        // Broken turns a written \n into a real line break before comparing. Only the first
        // difference is named; without one the default pair has a null key and the pattern fails.
        if (UITexts.Own.FirstOrDefault(text => !known[text.Key].Contains((Broken(text.Value.English), Broken(text.Value.Chinese)))).Key is { } older)
            Fault("Language", null, older, "is older than its text: run make/Language.cs in content/");
        if (LanguageStaticData.Instance.Data.FirstOrDefault(row => !UITexts.Has(row.Code)) is { } left)
            Fault("Language", left.ID, left.Code, "its text is gone, or its line can't be read: mend that, then run make/Language.cs in content/");
        CheckScreens();
        foreach (var row in ErrorCodeStaticData.Instance.Data)
            if (!HasText(row.language)) Fault("ErrorCode", row.ID, "language", $"no text {row.language}");
        // The other direction: the loop above finds codes without a text, this one texts without a
        // code.
        foreach (var row in LanguageStaticData.Instance.Data.Where(row => row.Code.StartsWith("Error_Code_", StringComparison.Ordinal)))
            if (!ErrorCodeStaticData.Instance.Data.Any(code => code.language == row.Code)) Fault("ErrorCode", null, row.Code, "belongs to no code, so that players read a number");
        foreach (var row in PartyRobotStaticData.Instance.Data)
            if (SensitiveWordsStaticData.CheckSensitiveWords(row.robotName)) Fault("PartyRobot", row.ID, "robotName", "is a rude word");
        foreach (var row in RandomNameStaticData.Instance.Data)
            if (new[] { row.Adjective, row.Noun_1, row.Noun_2 }.Any(SensitiveWordsStaticData.CheckSensitiveWords)) Fault("RandomName", row.ID, "", "is a rude word");
    }

    void CheckText(string place, int? row, string key, (string English, string Chinese) text)
    {
        if (text.English == "" || text.Chinese == "") Fault(place, row, key, "isn't translated");
        // Sets are compared, so order and repetition are free: "{0} of {1}" may be turned round in
        // Chinese, but not lose {1}.
        if (!Holes(text.English).SetEquals(Holes(text.Chinese))) Fault(place, row, key, "other {0} in Chinese than in English");
    }

    /// <summary>A key that no file of texts has would be shown to players as it stands.</summary>
    void CheckScreens()
    {
        // Only a value that starts with a capital and has an underscore is taken for a key:
        // text="Item_StarText" is looked up, text="Hello" isn't. The space in the lookbehind keeps
        // out attributes that merely end in one of these names.
        foreach (var screen in Assets.Below("Screens").Concat(Assets.Below("Scenes")).Where(path => Assets.Exists(path, ".xml")))
            if (Assets.Text(screen, ".xml") is not { } text) Fault(screen, null, "", "can't be read");
            else foreach (Capture key in Regex.Matches(text, """(?<= (text|title|titleText|hint|note|says|words)=")[A-Z][A-Za-z0-9]*_\w+(?=")"""))
                if (!HasText(key.Value)) Fault(screen, null, "", $"no text {key.Value}");
    }

    static string Broken(string text) => text.Replace("\\n", "\n");

    /// <summary>
    /// Finds holes with a single digit only, each counted once.
    /// </summary>
    static HashSet<string> Holes(string text) => [.. Regex.Matches(text, @"\{\d\}").Select(hole => hole.Value)];
}
