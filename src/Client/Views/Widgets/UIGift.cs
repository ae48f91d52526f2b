using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>One thing that somebody gets: picture, name and number, and what it is while it is held down.</summary>
[Supplied(typeof(UIImage))]
public sealed class UIGift : Component
{
    public Vector2 normalSize, bigSize;

    Action? action;

    /// <param name="giftType">One of <see cref="GiftTypes"/>, in any case.</param>
    public void Open(string giftType, int giftID, string num, Action? action)
    {
        Owner.Active = true;
        var gift = Gift.Of(giftType, giftID);
        Owner.GetOrAdd<UISpecialIcon>().SetIcon(gift.Quality, gift.Icon, gift.IsPiece);
        var size = gift.IsBig ? bigSize : normalSize;
        if (size != default) Get<UISpecialIcon>()!.SetIconSize(size.X, size.Y);

        var face = Get<UIImage>()!;
        face.Enabled = true;
        if (face.HasLabel) face.Words = UITexts.Say(gift.Name);
        face["count"] = gift.IsCounted ? num : null;
        Get<ButtonToolTip>()?.Init(gift, giftType);
        Listen(action);
    }

    public void Close() => Owner.Active = false;

    /// <summary>Shows what a row gives, and hides the cells for which it has nothing.</summary>
    public static void Fill(UIGift[] cells, ThreeGiftsRow? row)
    {
        var gifts = row?.Gifts ?? [];
        for (int i = 0; i < cells.Length; i++)
        {
            if (i < gifts.Length && gifts[i].Kind != "") cells[i].Open(gifts[i].Kind, gifts[i].ID, $"{gifts[i].Count}", null);
            else cells[i].Close();
        }
    }

    void Listen(Action? next)
    {
        action = next;
        if (Get<UIButton>() is not { } button) return;
        button.RemoveAllListeners();
        if (action is not null) button.Clicked += action;
    }
}
