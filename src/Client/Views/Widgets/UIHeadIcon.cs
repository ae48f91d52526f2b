using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>A player's portrait in the frame that the player has chosen. Both come as numbers in texts; what isn't known changes nothing.</summary>
[Supplied(typeof(UIImage))]
public class UIHeadIcon : Component
{
    const string FramePath = "frames/";

    UIImage Image => Get<UIImage>()!;

    public void Open() => Owner.Active = true;

    public void Close() => Owner.Active = false;

    public void SetHeadIcon(string portrait, string frame)
    {
        SetPortrait(portrait);
        SetFrame(frame);
    }

    public void SetPortrait(string portrait)
    {
        if (int.TryParse(portrait, out int id) && PortraitStaticData.GetPortrait(id) is { } row) Image.Sprite = row.portraitIcon;
    }

    /// <summary>Frames are named after the colour of the ring around the portrait.</summary>
    public void SetFrame(string frame)
    {
        if (int.TryParse(frame, out int id) && PortraitFrameStaticData.GetPortraitFrame(id) is { } row) Image["tone"] = row.portraitFrameIcon[FramePath.Length..];
    }
}
