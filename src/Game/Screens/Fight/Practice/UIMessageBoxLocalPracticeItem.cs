/*
 * Shows one icon and reports its ID on a click. The border is not set by the click itself: the box
 * answers by calling Mark on all its items, which keeps a single choice visible.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Game.Screens;

/// <summary>A puppet or a prop to practise with.</summary>
public sealed class UIMessageBoxLocalPracticeItem : Component
{
    public UIImage iconImage = null!;
    public SceneObject selectBorder = null!;

    Action<int>? onSelectThis;
    int valueCache;

    public void Show(int id, string icon, Action<int> onSelect)
    {
        (valueCache, onSelectThis, Owner.Active) = (id, onSelect, true);
        iconImage.Sprite = icon;
    }

    public void Mark(int chosen) => selectBorder.Active = valueCache == chosen;

    void OnClick() => onSelectThis?.Invoke(valueCache);
}
