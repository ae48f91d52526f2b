using System.Numerics;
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
    public UIText _text = null!;
    public UIButton _background = null!;
    public UIButton _openButton = null!;

    double _startTime;
    Vector2 floor;

    protected override void OnCreate()
    {
        _background.Clicked += GotoNextPage;
        floor = _image.Rect.AnchoredPosition;
    }

    protected override void OnEnable()
    {
        _startTime = Clock.RealTime;
        var chest = ItemStaticData.GetItem(UIResultData.GameResult?.Reward?.ChestItemId ?? 0) ?? ItemStaticData.GetItem(UsualChest);
        _image.Sprite = chest?.itemIcon ?? "";
        // Friends stay together after a match, and open it later; and while another lock is being waited for, there is nothing to do there.
        _openButton.Owner.Active = !FlowScreens.HasTeam && !FlowScreens.HasRoom && !UIPlayerData.ChestData.IsUnlocking;
        int hours = RewardStaticData.GetRewardByItemID(chest?.ID ?? UsualChest)?.unlockTime ?? 0;
        _text.Text = UIUtilities.Say(UIPlayerData.ChestData.IsUnlocking ? "Box_Waits" : _openButton.Owner.Active ? "Box_Text" : "Box_Later", hours);
        UISounds.Play(SoundEvents.UISoundTypeEx.Play_UI_GetAward);
        Drop();
    }

    void Drop()
    {
        const float height = 900, seconds = 0.7f;
        Tween.KillAll(_image.Owner);
        _image.Owner.LocalAngles = default;
        _image.Rect.AnchoredPosition = floor with { Y = floor.Y + height };
        _image.Rect.MoveTo(floor, seconds).With(Easing.BounceOut).Then(Rattle);
    }

    /// <summary>Something in there wants out: it shakes, and rests, and shakes.</summary>
    void Rattle()
    {
        const float seconds = 1.6f, degrees = 3, shaken = 0.3f;
        const int shakes = 3;
        Tween.Run(_image.Owner, seconds, part => _image.Owner.LocalAngles = new(0, 0, part < shaken ? degrees * MathF.Sin(part / shaken * shakes * MathF.Tau) : 0))
            .With(Easing.Linear).Repeat();
    }

    bool IsSeen => Clock.RealTime - _startTime > LeastSeconds;

    /// <summary>By way of the match's table: who did what, and hearts for them, come only now.</summary>
    void OnClickOpen()
    {
        if (!IsSeen) return;
        GotoNextPage();
        (UIViewManager.Instance.GetUIView(UINames.UIFightRankResult) as UIFightRankResult)?.LeadToChests();
    }

    void GotoNextPage()
    {
        if (!IsSeen) return;
        UIViewManager.Instance.ClearUI();
        UIViewManager.Instance.OpenUI(UINames.UIFightRankResult);
    }
}
