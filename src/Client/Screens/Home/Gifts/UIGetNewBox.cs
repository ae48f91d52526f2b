using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Screens;

/// <summary>A chest that a match has brought.</summary>
public sealed class UIGetNewBox : UIView
{
    const double LeastSeconds = 1;
    const int UsualChest = 10014;

    public UIImage _image = null!;
    public UIButton _background = null!;

    double _startTime;

    protected override void OnCreate() => _background.Clicked += GotoNextPage;

    protected override void OnEnable()
    {
        _startTime = Clock.RealTime;
        var chest = ItemStaticData.GetItem(UIResultData.GameResult?.Reward?.ChestItemId ?? 0) ?? ItemStaticData.GetItem(UsualChest);
        _image.Sprite = chest?.itemIcon ?? "";
        UISounds.Play(SoundEvents.UISoundTypeEx.Play_UI_GetAward);
    }

    void GotoNextPage()
    {
        if (Clock.RealTime - _startTime <= LeastSeconds) return;
        UIViewManager.Instance.ClearUI();
        UIViewManager.Instance.OpenUI(UINames.UIFightRankResult);
    }
}
