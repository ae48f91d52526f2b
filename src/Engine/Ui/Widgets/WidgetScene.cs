/*
 * Fills the widgets at the start and answers their events, mostly by writing to a text through
 * UITexts. OnCreate sets up the list, the language box and the volume display; the handlers then
 * react one by one. Changing the language loads the scene again, so OnCreate runs anew with the
 * new language.
 */
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Behind the scene in which every widget can be tried: it answers whatever is done there.</summary>
public sealed class WidgetScene : Component
{
    public DynamicScrollView rows = null!;
    public UIText shownText = null!;
    public UIInput rowInput = null!;
    public UIText volumeText = null!;
    public UISlider slider = null!;
    public UISlider progress = null!;
    public UIImage ring = null!;
    public UIDropDown languageBox = null!;
    public UIText echoText = null!;
    public UIText nameEcho = null!;
    public UIInput nameInput = null!;
    public SceneObject burst = null!;
    public SceneObject dialogLayer = null!;
    public SceneObject dialog = null!;

    /// <summary>The player whose row is lit, from 1; 0 for none.</summary>
    public int ChosenRow { get; set; }

    public void Echo(string what) => echoText.Text = UITexts.Say($"Widgets_Pressed|{what}");

    protected override void OnCreate()
    {
        rows.totalItemCount = 10000;
        languageBox.Options = ["English", "简体中文"];
        // Set without raising the change, which would otherwise reach OnLanguage and load the
        // scene again from within its own start.
        languageBox.SetSilently(UITexts.IsChinese ? 1 : 0);
        var window = rows.Get<UIScroll>()!;
        window.Scrolled += () => shownText.Text = UITexts.Say($"Widgets_Shown|{rows.FirstShown + 1}");
        // Brings the text, bar and ring in line with the slider before anybody moves it.
        OnVolume(slider.Value);
    }

    void OnVolume(float volume)
    {
        // A volume of 0.5 reads "50 %".
        volumeText.Text = $"{volume * 100:0} %";
        (progress.Value, ring.FillAmount) = (volume, volume);
    }

    void OnGoToRow(string number)
    {
        // Players count from 1 and the list from 0, so 25 moves to index 24. Input that isn't a
        // whole number is ignored.
        if (int.TryParse(number, out int row)) rows.MoveTo(row - 1);
    }

    void OnClickEnd() => rows.MoveToEnd();

    void OnName(string name) => nameEcho.Text = name == "" ? "" : UITexts.Say($"Widgets_Hello|{name}");

    void OnShake(bool isOn) => Echo(UITexts.Say("Elements_Shake"));

    void OnGift(bool isOn) => Echo(UITexts.Say("Item_Bomb"));

    void OnClickOk() => Echo(UITexts.Say("Btn_Confirm"));

    void OnClickCancel() => Echo(UITexts.Say("Btn_Cancel"));

    void OnClickLeave() => Echo(UITexts.Say("Elements_Leave"));

    void OnPunch()
    {
        // Starts small again each time, or a second punch would have nothing to grow.
        burst.LocalScale = new(0.3f, 0.3f, 1);
        burst.ScaleTo(1, 0.25f).With(Easing.BackOut);
    }

    void OnLanguage(int choice)
    {
        UITexts.IsChinese = choice == 1;
        // IsChinese is static and outlives the scene, so it must be set before loading.
        SceneTree.Load(SceneTree.ActiveScene);
    }

    void OnClickHelp()
    {
        dialogLayer.Active = true;
        dialog.LocalScale = new(0.5f, 0.5f, 1);
        dialog.ScaleTo(1, 0.2f).With(Easing.BackOut);
    }

    void OnCloseDialog() => dialogLayer.Active = false;
}
