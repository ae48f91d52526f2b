using Knockabout.Engine.Scenes;
using Knockabout.Game.App;
using Knockabout.Game.Match;

namespace Knockabout.Game.Screens;

/// <summary>Opens what belongs on the screen during a match, and clears it away afterwards.</summary>
public sealed class FightScreens : Component
{
    static readonly string[] screens = [UINames.UIFightScore, UINames.UIFightKillEvent, UINames.UIFight];

    protected override void OnCreate()
    {
        foreach (var screen in screens) UIViewManager.Instance.OpenUI(screen);
    }

    protected override void OnDestroy() => UIViewManager.Instance.ClearUI();
}
