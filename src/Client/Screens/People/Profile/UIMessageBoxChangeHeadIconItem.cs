/*
 * Shows one portrait or frame and passes its ID to the callback when clicked; Open sets everything
 * the row depends on, so it can be filled again with other data.
 */
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A face or a frame to choose.</summary>
public sealed class UIMessageBoxChangeHeadIconItem : Component
{
    public UIHeadIcon iconImage = null!;
    public UIButton iconBtn = null!;

    public string ID { get; private set; } = "";

    Action<string>? onSelectThis;

    public void Open(string id, string face, string frame, bool isUnlocked, Action<string> mOnSelectThis)
    {
        (ID, onSelectThis) = (id, mOnSelectThis);
        iconImage.SetHeadIcon(face, frame);
        // Set in both cases, or a row filled again could keep its disabled look.
        iconImage.Get<UIImage>()!["state"] = isUnlocked ? null : "disabled";
        iconBtn.Interactable = isUnlocked;
    }

    void OnClick() => onSelectThis?.Invoke(ID);
}
