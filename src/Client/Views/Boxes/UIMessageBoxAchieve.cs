using System.Collections;
using System.Numerics;
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>The road of achievement levels that carry gifts. It rolls to the next one.</summary>
public sealed class UIMessageBoxAchieve : UIMessageBox
{
    public UIScroll scrollRect = null!;
    public UIMessageBoxAchieveItem orginalItem = null!;

    UIRows<UIMessageBoxAchieveItem>? rows;

    public static UIMessageBoxAchieve? Show() => Show<UIMessageBoxAchieve>(null, null, null, null, MessageBoxButtons.ConfirmClose);

    public override void SetData(object? data)
    {
        int reached = UIPlayerData.BaseData.LatestAchievementLevel;
        var gifts = AchieveExpStaticData.GetAchieveExpGiftList();
        int next = (AchieveExpStaticData.GetAchieveExpWhichContainGift(reached) ?? AchieveExpStaticData.GetAchieveExpByLevel(reached))?.level ?? -1;
        rows ??= new(orginalItem);
        rows.Fill(gifts, (row, gift) =>
        {
            row.Open(gift);
            row.ShowGet(gift.level <= reached);
            row.ShowNext(gift.level == next && next > reached);
        });
        if (rows.Shown.FirstOrDefault(row => row.achieveExp?.level == next) is { } stop) StartRoutine(CenterItem(stop.Get<RectTransform>()!));
    }

    /// <summary>Waits until everything has its place.</summary>
    public IEnumerator CenterItem(RectTransform target)
    {
        yield return Wait.TickEnd;
        CenterOnItem(target);
    }

    public void CenterOnItem(RectTransform target)
    {
        var window = scrollRect.Get<RectTransform>()!;
        var way = window.Owner.ToLocal(target.WorldCentre) - window.Owner.ToLocal(window.WorldCentre);
        var room = scrollRect.ContentSize - scrollRect.ViewportSize;
        var now = scrollRect.NormalizedPosition;
        var goal = new Vector2(room.X > 0 ? now.X + way.X / room.X : now.X, room.Y > 0 ? now.Y + way.Y / room.Y : now.Y);
        scrollRect.ScrollTo(Vector2.Clamp(goal, Vector2.Zero, Vector2.One), 1);
    }
}
