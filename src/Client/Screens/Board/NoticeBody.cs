using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Shows what a notice has to say, on the board as in its own box: a picture, a text, both, or pictures that turn.</summary>
static class NoticeBody
{
    const int Image = 1, Text = 2, Images = 4;

    public static void Show(Notice notice, SceneObject scroll, UIImage image, UIText text, Slideshow slides)
    {
        var pictures = notice.img.Split(',', StringSplitOptions.RemoveEmptyEntries);
        (scroll.Active, slides.Owner.Active) = (notice.content != Images, notice.content == Images);
        if (notice.content == Images) slides.Init([.. pictures.Select(picture => new Slideshow.ChildData(UITexts.Say(notice.text).Replace("\n\n", " "), picture))], null);
        image.Owner.Active = notice.content != Text && pictures.Length > 0;
        if (pictures.Length > 0) image.Sprite = pictures[0];
        text.Owner.Active = notice.content != Image;
        text.Text = UITexts.Say(notice.text);
    }

    /// <summary>A pack's notice may be of no kind that has a name.</summary>
    public static string Kind(Notice notice) => $"Notice_type_{notice.type}" is var kind && UITexts.Has(kind) ? UITexts.Say(kind) : "";
}
