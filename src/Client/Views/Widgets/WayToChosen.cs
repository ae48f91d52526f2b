using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>In one direction, arrows lead from here to what is chosen in a list, however much stands between.</summary>
public sealed class WayToChosen : Component, IMove
{
    public (int Right, int Up) way;
    public Func<UIControl?> chosen = () => null;

    public bool OnMove(int right, int up)
    {
        if ((right, up) != way || chosen() is not { } goal) return false;
        UIFocus.Select(goal);
        goal.Owner.GetInParents<UIScroll>()?.Reveal(goal.Get<RectTransform>()!);
        return true;
    }
}
