using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Match.Rules;

namespace Knockabout.Client.Screens;

/// <summary>Waits for others on a developer's host, unless somebody wants to begin at once.</summary>
public sealed class UIFightPrepare : UIView
{
    protected override void OnEnable() => UIEvents.OnChangeFightState += Close;

    protected override void OnDisable() => UIEvents.OnChangeFightState -= Close;

    void OnClickBeginStart() => UIEvents.OnRequestToStartServer?.Invoke();

    static void Close(GameManager.GameState state, GameManager.GameType type)
    {
        if (state > GameManager.GameState.Preparation) UIViewManager.Instance.DestroyUI(UINames.UIFightPrepare);
    }
}
