using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>All ten jackets: to wear, to name, to look at and to buy.</summary>
public sealed class UIMessageBoxBadgePage : UIMessageBox
{
    public UIMessageBoxBadgePageItem[] itemList = [];
    public UIBadgePageDetail detail = null!;

    Routine? glance;
    double shownAt;

    public static UIMessageBoxBadgePage? Show() => Show<UIMessageBoxBadgePage>(null, null, null, null, MessageBoxButtons.None);

    public override void SetData(object? data) => Refresh(0);

    /// <summary>By the jacket, but halfway up, where the longest list fits on the screen.</summary>
    public void ShowDetail(UIPlayerBadgePage page, SceneObject at)
    {
        FrameScheduler.Kill(glance);
        shownAt = Clock.RealTime;
        detail.Open(page);
        detail.Get<RectTransform>()!.AnchoredPosition = new(Owner.ToLocal(at.Position).X, 0);
    }

    /// <summary>Like the tip of any other thing it stays for a while after a mere click.</summary>
    public void HideDetail()
    {
        if (Clock.RealTime - shownAt > ButtonToolTip.LongestClick) detail.Close();
        else glance = CallAfter(ButtonToolTip.GlanceSeconds, detail.Close);
    }

    /// <summary>The next press puts that jacket on.</summary>
    public void PointTo(int page) => UIFocus.Select(itemList[page - 1].edit.Get<UIButton>()!);

    protected override void OnEnable() => HubExtensions.Hook(ref UIEvents.OnBadgePageChanged, Refresh, true);

    protected override void OnDisable() => HubExtensions.Hook(ref UIEvents.OnBadgePageChanged, Refresh, false);

    void Refresh(int changed)
    {
        for (int i = 0; i < itemList.Length; i++) itemList[i].Open(BadgeManager.Page(i + 1));
    }
}
