using System.Collections;
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Views;

/// <summary>What many screens say and count in the same way.</summary>
public static class UIUtilities
{
    const int ToastSeconds = 3;

    /// <summary>Says what an answer's code means.</summary>
    public static void ShowError(int errorCode, int duration = ToastSeconds)
    {
        if (ErrorCodeStaticData.GetErrorCode(errorCode) is { } row) UIMessageBoxToast.Show(LanguageStaticData.GetInformationByCode(row.language), duration);
        else UIMessageBoxToast.Show(Say("未知错误，错误码{0}", errorCode), ToastSeconds);
    }

    /// <summary>The text of a key with its {0}, {1} and so on filled in. Names of players can't bring their own tags.</summary>
    public static string Say(string key, params ReadOnlySpan<object> parts)
    {
        var text = UITexts.Say(key);
        for (int i = 0; i < parts.Length; i++) text = UITexts.Fill(text, i, ChatText.Plain($"{parts[i]}"));
        return text;
    }

    /// <summary>A player's name as the reader knows it, safe to stand in a text with tags.</summary>
    public static string NameOf(string name) => ChatText.Plain(CompanyNames.Read(name));

    /// <summary>Some places are kept as keys of the texts, so that each friend reads them in their own language; the others are called what they are.</summary>
    public static string PlaceOf(string name) => ChatText.Plain(LanguageStaticData.GetInformationByCode(name));

    /// <summary>The same, unless the player calls them something else.</summary>
    public static string NameOf(string account, string name) => ChatText.Plain(UIPlayerData.FriendData.NameOf(account, name));

    /// <summary>Says what the player has too few of to pay with, and how many that are.</summary>
    public static void ShowTooFew(params IEnumerable<(int Item, int Price)> needs) =>
        UIMessageBoxToast.Show(Say("Lab_NotEnough", string.Join(UITexts.Say("UI_Comma"), needs.Select(need => SayHeld(need.Item, need.Price)))));

    static string SayHeld(int item, int price) => $"{UITexts.Say(ItemStaticData.GetItem(item)?.itemName ?? "")} {UIPlayerData.BagData.GetItemCount(item)}/{price}";

    /// <summary>Says why nothing can be started now.</summary>
    public static void ShowGameState(EGameType state)
    {
        var reason = state switch
        {
            EGameType.Match or EGameType.MatchTeam => "GameState_001",
            EGameType.MatchRankSolo or EGameType.MatchRank or EGameType.LocalGame or EGameType.LocalPractice => "GameState_002",
            EGameType.MatchPoint or EGameType.MatchBounty or EGameType.MatchBomb or EGameType.MatchFootball => "GameState_006",
            _ => "",
        };
        if (reason != "") UIMessageBoxToast.Show(reason, ToastSeconds);
    }

    /// <summary>62:05</summary>
    public static string GetTime(int time) => time < 0 ? "00:00" : $"{time / 60:D2}:{time % 60:D2}";

    /// <summary>1:05</summary>
    public static string GetTime1(int time) => time < 0 ? "0:00" : $"{time / 60}:{time % 60:D2}";

    /// <summary>Hours and minutes in words, or seconds where there are neither.</summary>
    public static string GetTime2(int time)
    {
        var span = TimeSpan.FromSeconds(time);
        var minutes = span.Minutes > 0 ? $"{span.Minutes}{UITexts.Say("UI_Minute")}" : "";
        if (span.TotalHours >= 1) return $"{(int)span.TotalHours}{UITexts.Say("UI_Hour")}{minutes}".TrimEnd();
        if (minutes != "") return minutes;
        return span.Hours < 0 || span.Minutes < 0 ? "" : $"{span.Seconds}{UITexts.Say("UI_Seconds")}";
    }

    /// <summary>01:02:05, 02:05 or 05</summary>
    public static string GetTime3(int time) => time switch
    {
        <= 0 => "00:00",
        < 60 => $"{time:D2}",
        < 3600 => GetTime(time),
        _ => $"{time / 3600:D2}:{time / 60 % 60:D2}:{time % 60:D2}",
    };

    public static bool IsInDate(DateTime dt, DateTime dt1, DateTime dt2) => dt >= dt1 && dt <= dt2;

    /// <summary>Counts a text up from a to b within a second. On the way it passes a number at which something may happen.</summary>
    public static IEnumerator RollNumToTarget(int a, int b, UIText targetText, Action? completeAction, int combineCount = 0, Action? showCombineAction = null)
    {
        const int mostSteps = 15;
        const float longest = 0.8f, singleStep = 0.1f;

        targetText.Text = $"{a}";
        int distance = b - a;
        if (distance < 1) yield break;
        int steps = distance < 9 ? distance : Math.Min(mostSteps, distance);
        float total = distance < 9 ? distance * singleStep : longest;
        double start = Clock.RealTime;
        for (int shown = a; Clock.RealTime - start < total - Clock.Step / 4;)
        {
            Combine(shown);
            shown = Math.Min(b, shown + distance / steps);
            targetText.Text = $"{shown}";
            yield return Wait.Seconds(total / steps);
        }
        targetText.Text = $"{b}";
        Combine(b);
        completeAction?.Invoke();

        void Combine(int shown)
        {
            if (combineCount == 0 || shown < combineCount) return;
            showCombineAction?.Invoke();
            showCombineAction = null;
        }
    }

    /// <summary>Fills a bar, then runs what follows on the component.</summary>
    public static IEnumerator RollSliderToTarget(float from, float to, UISlider targetSlider, float speed, Func<IEnumerator>? rollToMaxAction = null, Component? mb = null)
    {
        to = Math.Min(to, 1); // no bar is more than full
        targetSlider.Value = from;
        if (from >= to) yield break;
        while (targetSlider.Value < to)
        {
            yield return null;
            targetSlider.Value = Math.Min(to, targetSlider.Value + Clock.FrameTime * speed);
        }
        if (rollToMaxAction is not null && mb is not null) yield return mb.StartRoutine(rollToMaxAction());
        targetSlider.Value = to;
    }
}
