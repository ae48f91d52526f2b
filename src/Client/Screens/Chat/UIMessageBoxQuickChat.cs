using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Ready-made lines for who has no hand free to type.</summary>
public sealed class UIMessageBoxQuickChat : UIMessageBox
{
    public UIMessageBoxQuickChatItem originalItem = null!;

    UIRows<UIMessageBoxQuickChatItem>? itemList;
    Action<string>? onChangeConfirm;

    public static UIMessageBoxQuickChat? Show(IReadOnlyList<string> quickMsgs, Action<string> onChangeConfirm)
    {
        var box = Show<UIMessageBoxQuickChat>(null, null, quickMsgs, null, MessageBoxButtons.None);
        if (box is not null) box.onChangeConfirm = onChangeConfirm;
        return box;
    }

    public override void SetData(object? data) =>
        (itemList ??= new(originalItem)).Fill(data as IReadOnlyList<string> ?? [], (line, text) => line.Open(text, Select));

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
