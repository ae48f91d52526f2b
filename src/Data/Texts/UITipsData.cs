namespace Knockabout.Data.Texts;

/// <summary>Something to read while a match loads.</summary>
public static class UITipsData
{
    const int Count = 11;

    public static string GetTips() => LanguageStaticData.GetInformationByCode($"LoadingTips_{Random.Shared.Next(Count) + 1:000}");
}
