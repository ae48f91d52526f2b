namespace Knockabout.Data.Texts;

/// <summary>Languages by the numbers under which settings keep them.</summary>
public enum SystemLanguage
{
    Chinese = 6,
    English = 10,
    Japanese = 22,
    ChineseSimplified = 40,
    ChineseTraditional = 41,
}
