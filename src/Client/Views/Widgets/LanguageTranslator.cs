using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>Writes the text of a key once, when it is made.</summary>
public sealed class LanguageTranslator : Component
{
    public string _textCode = "";

    protected override void OnCreate()
    {
        if (_textCode != "" && Get<UIText>() is { } text) text.Text = UITexts.Say(_textCode);
    }
}

/// <summary>Shows the picture that the player's language has under a name.</summary>
public sealed class ImageTranslator : Component
{
    public string _imageName = "";
    public bool setNative;

    protected override void OnCreate()
    {
        if (_imageName == "" || Get<UIImage>() is not { } image) return;
        image.Sprite = $"Bundles/ImageTranslator/{UICommonData.Language}/{_imageName}";
        image.Enabled = Icons.Exists(image.Sprite);
        if (setNative) image.SetNativeSize();
    }
}
