using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>Opens what belongs on the screen during a match, and clears it away afterwards.</summary>
public sealed class FightScreens : Component
{
    static readonly string[] screens = [UINames.UIFightScore, UINames.UIFightKillEvent, UINames.UIFight];

    /// <summary>Nobody counts in a practice.</summary>
    public static void Open()
    {
        foreach (var screen in UIFightData.Kind == MatchKind.Practice ? [UINames.UIFight] : screens) UIViewManager.Instance.OpenUI(screen);
        // On a match server the numbers may have begun while this device was still loading.
        if (UIFightData.GameState == GameManager.GameState.CountDown) UIEvents.OnChangeFightState?.Invoke(UIFightData.GameState, UIFightData.RecentGameType);
    }

    protected override void OnCreate() => Open();

    protected override void OnDestroy() => UIViewManager.Instance.ClearUI();
}
