/*
 * Shows one entry of a slideshow on its own object: Open fills and shows it, Close hides it and
 * forgets the click action.
 */
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>A page of a <see cref="Slideshow"/>: a picture and a line of text.</summary>
public sealed class SlideShowItem : Component
{
    public UIImage? showImage;
    public UIText? showText;

    Action? onClickListener;

    public void Open(Slideshow.ChildData data, Action? onClick)
    {
        // Replaced, not added to, so a page that is used again hands back only its newest entry.
        onClickListener = onClick;
        if (showImage is not null) (showImage.Sprite, showImage.Enabled) = (data.imagePath, data.imagePath != "");
        if (showText is not null) showText.Text = data.displayText;
        Owner.Active = true;
    }

    public void Close()
    {
        onClickListener = null;
        Owner.Active = false;
    }

    void OnClickThis() => onClickListener?.Invoke();
}
