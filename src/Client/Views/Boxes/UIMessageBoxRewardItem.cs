using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>One reward in the box of rewards.</summary>
public sealed class UIMessageBoxRewardItem : Component, IDynamicScrollViewItem
{
    public UIGift gift = null!;

    public void Open(string type, int id, int num)
    {
        Owner.Active = true;
        gift.Open(type, id, $"{num}", null);
    }

    public void Close() => Owner.Active = false;

    public void OnUpdateItem(int index)
    {
        if (UIMessageBoxRewardData.Instance.dataList.ElementAtOrDefault(index) is { } reward) Open(reward);
        else Close();
    }

    internal void Open(UIMessageBoxRewardItemData reward) => Open(reward.type, reward.id, reward.num);
}
