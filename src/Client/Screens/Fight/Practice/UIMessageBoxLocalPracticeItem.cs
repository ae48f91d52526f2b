using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A puppet or prop that one can practise with.</summary>
public sealed class UIMessageBoxLocalPracticeItem : Component
{
    public UIImage iconImage = null!;
    public SceneObject selectBorder = null!;

    Action<int>? onSelectThis;

    public int Value { get; private set; }

    public bool IsSelected { set => selectBorder.Active = value; }

    public void Show(int value, string icon, bool isSelected, Action<int> onSelect)
    {
        (Value, onSelectThis) = (value, onSelect);
        iconImage.Sprite = icon;
        IsSelected = isSelected;
    }

    void OnClick() => onSelectThis?.Invoke(Value);
}
