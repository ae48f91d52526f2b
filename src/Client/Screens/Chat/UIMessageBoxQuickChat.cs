/*
 * Shows a list of ready-made lines beside a button and hands the chosen one to the caller. Show
 * opens the box with the lines as its data, then stores the callback and places the panel. A click
 * goes from the item through Select to that callback, after which the box closes.
 */
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Ready-made lines for who has no hand free to type.</summary>
public sealed class UIMessageBoxQuickChat : UIMessageBox
{
    public RectTransform panel = null!;
    public UIMessageBoxQuickChatItem originalItem = null!;

    UIRows<UIMessageBoxQuickChatItem>? itemList;
    Action<string>? onChangeConfirm;

    /// <param name="button">Called for it.</param>
    public static void Show(IReadOnlyList<string> quickMsgs, RectTransform button, Action<string> onChangeConfirm)
    {
        if (Show<UIMessageBoxQuickChat>(null, null, quickMsgs, null, MessageBoxButtons.None) is not { } box) return;
        box.onChangeConfirm = onChangeConfirm;
        box.StandBeside(button);
    }

    /// <summary>
    /// Data that isn't a list of strings gives no lines. The row pool is made once and filled again
    /// on later calls.
    /// </summary>
    public override void SetData(object? data) =>
        (itemList ??= new(originalItem)).Fill(data as IReadOnlyList<string> ?? [], (line, text) => line.Open(text, Select));

    /// <summary>Above a button at the foot of the screen, below any other.</summary>
    void StandBeside(RectTransform button)
    {
        bool isLow = button.WorldCentre.Y < 0;
        panel.AnchorMin = panel.AnchorMax = new(0, isLow ? 0 : 1);
        // With an offset of 80 or -80, a low button gives 80 from anchor 0 and another -80 from
        // anchor 1.
        panel.AnchoredPosition = new(panel.AnchoredPosition.X, MathF.Abs(panel.AnchoredPosition.Y) * (isLow ? 1 : -1));
    }

    void Select(string text)
    {
        onChangeConfirm?.Invoke(text);
        CloseSelf();
    }
}

/// <summary>One of them.</summary>
public sealed class UIMessageBoxQuickChatItem : Component
{
    public UIText stringText = null!;

    Action<string>? onSelectThis;

    internal void Open(string text, Action<string> onSelect) => (stringText.Text, onSelectThis) = (text, onSelect);

    void OnClick() => onSelectThis?.Invoke(stringText.Text);
}
