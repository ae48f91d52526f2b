using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A puppet or prop that one can practise with.</summary>
public sealed class UIMessageBoxLocalPracticeItem : Component
{
    public SceneObject iconBtn = null!;
    public UIImage iconImage = null!;
    public SceneObject selectBorder = null!;

    Action<int>? onSelectThis;

    public int Value { get; private set; }

    public bool IsSelected { set => selectBorder.Active = value; }

    /// <param name="quality">Its colour tells a thing from the stronger one that looks the same.</param>
    public void Show(int value, string icon, int quality, bool isSelected, Action<int> onSelect)
    {
        (Value, onSelectThis) = (value, onSelect);
        iconBtn.Get<UIGraphic>()!["rarity"] = UISpecialIcon.RarityOf(quality);
        iconImage.Sprite = icon;
        IsSelected = isSelected;
    }

    void OnClick() => onSelectThis?.Invoke(Value);
}
