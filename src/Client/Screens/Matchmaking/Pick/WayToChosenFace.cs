using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Left of the big button lies the face that is chosen, however many stand between: there isn't much time.</summary>
public sealed class WayToChosenFace : Component, IMove
{
    public bool OnMove(int right, int up)
    {
        if (right >= 0 || Owner.GetInParents<UISelectRole>()?.Chosen is not { } face) return false;
        UIFocus.Select(face);
        face.Owner.GetInParents<UIScroll>()?.Reveal(face.Get<RectTransform>()!);
        return true;
    }
}
