using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The pictures that can stand in a message.</summary>
public sealed class UIChatEmoji : UIView
{
    public UIButton originButton = null!;

    Action<string>? onChosen;

    /// <summary>Stays open, as one emoji is seldom enough, until it is asked for again.</summary>
    /// <param name="onChosen">Hears the emoji's name.</param>
    public static void Toggle(Action<string> onChosen)
    {
        if (UIViewManager.Instance.IsViewOpen(UINames.UIEmoji)) Close();
        else if (UIViewManager.Instance.OpenUI(UINames.UIEmoji) is UIChatEmoji panel)
        {
            panel.onChosen = onChosen;
            UIFocus.Select(panel.originButton);
        }
    }

    protected override void OnCreate() => new UIRows<UIButton>(originButton).Fill(EmoticonStaticData.EmoticonList, (cell, emoji) =>
    {
        cell.Owner.Find("Icon")!.Get<UIImage>()!.Sprite = emoji.emoticonPath;
        cell.Clicked += () => onChosen?.Invoke(UITemplates.Last(emoji.emoticonPath));
    });

    public static void Close() => UIViewManager.Instance.DestroyUI(UINames.UIEmoji);
}
