using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A stack in the bag, or a part of a large one.</summary>
public sealed class UIBagItem : Component
{
    public UIImage isOnObj = null!;
    public UISpecialIcon icon = null!;
    public UIText itemCountText = null!;
    public SceneObject newDot = null!;
    public SceneObject runningSign = null!;

    Action<UIPlayerItem>? showAction;

    public UIPlayerItem? GetPlayerItem { get; private set; }

    /// <summary>The card that this cell shows as working does so no longer.</summary>
    public bool IsOver => runningSign.Active && GetPlayerItem?.TimeLeft == TimeSpan.Zero;

    public bool isOn { set => isOnObj.Enabled = value; }

    /// <param name="beforeCount">How many of the stack other cells show.</param>
    public void Open(UIPlayerItem data, int count, int beforeCount, Action<UIPlayerItem> showAction)
    {
        (GetPlayerItem, this.showAction) = (data, showAction);
        icon.SetIcon(data.itemData?.quality ?? 0, data.itemData?.itemIcon, isPiece: false);
        (itemCountText.Text, runningSign.Active) = (count > 0 ? $"{count}" : "", data.TimeLeft > TimeSpan.Zero);
        newDot.Active = UIPlayerData.BagData.CheckNewItemsCount(data.ID) > beforeCount;
    }

    void OnClickButton()
    {
        if (GetPlayerItem is not null) showAction?.Invoke(GetPlayerItem);
    }
}
