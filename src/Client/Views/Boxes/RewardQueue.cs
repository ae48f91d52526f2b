using System.Collections;
using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Views;

/// <summary>Shows one box of rewards after the other, and at the end who has moved in.</summary>
static class RewardQueue
{
    static readonly Queue<(RewardSummary Rewards, SoundEvents.UISoundTypeEx Sound)> waiting = [];

    static Routine? showing;

    /// <summary>What comes in next sounds like this.</summary>
    public static SoundEvents.UISoundTypeEx Sound { get; set; } = SoundEvents.UISoundTypeEx.Play_UI_GetAward;

    /// <summary>From the bell to the last page of the results nobody has time for gifts, and a puppet that introduces itself would hide the match.</summary>
    static bool IsInMatch => UICommonData.IsInGameScene || UIResultData.GameResult is not null
        || UIViewManager.Instance.GetUIView(UINames.UIMatchConfirm) is not null || UIViewManager.Instance.GetUIView(UINames.UISelectRole) is not null;

    public static void Add(RewardSummary rewards)
    {
        if (rewards.Count == 0) return;
        waiting.Enqueue((rewards, Sound));
        Begin();
    }

    /// <summary>Puppets that come without other gifts wait for nothing but a match.</summary>
    public static void ShowPuppets()
    {
        if (IsInMatch) Begin();
        else UIViewManager.ShowNewPuppets();
    }

    /// <summary>The gifts themselves are in the bag. A login begins with a title of its own.</summary>
    public static void Forget() => waiting.Clear();

    static void Begin()
    {
        if (showing is not { IsOver: false }) showing = UIViewManager.Instance.StartRoutine(ShowAll());
    }

    /// <summary>A box that has gone with its scene counts as closed.</summary>
    static IEnumerator ShowAll()
    {
        while (IsInMatch) yield return null;
        while (waiting.TryDequeue(out var next))
        {
            var box = UIMessageBoxReward.Show(next.Rewards, $"{next.Sound}");
            while (box.Exists() || IsInMatch) yield return null;
        }
        if (UIPlayerData.NewRoleQueue.Count > 0) UIViewManager.ShowNewPuppets();
    }
}
