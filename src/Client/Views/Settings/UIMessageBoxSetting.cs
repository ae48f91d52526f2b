/*
 * Shows the stored settings when the box opens, then writes the player's choices back one at a
 * time. SetData fills the controls. The handlers assign to private properties, whose setters store
 * the value and, for most settings, raise an event of their own. After that the graphics handlers
 * notify RenderGraphicsManager, and the sound handlers call AdjustSound. Both of these work from
 * the stored values, so storing has to come first. Quitting and changing the language ask a
 * question before they act.
 */
using Knockabout.Client.Stores;
using Knockabout.Data.Helpers;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Engine.Ui;
using Knockabout.Match.Presentation;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Views;

/// <summary>Quality, sound, keys and language, and in a fight the way out of it. Everything acts at once and is kept.</summary>
public sealed class UIMessageBoxSetting : UIMessageBox
{
    /// <summary>Many screens show 59.94 pictures a second, of which some systems tell the whole ones.</summary>
    const int RateForHighFPS = 59;

    public SwitchLight qualitySwitch = null!;
    public SwitchLight fpsSwitch = null!;
    public SwitchLight gameMusicSwitch = null!;
    public SwitchLight gameSoundSwitch = null!;
    /// <summary>
    /// Lit by the same 1 or 0 as gameMusicSwitch; the volume itself is on gameMusicSlider.
    /// </summary>
    public SwitchLight gameMusicValue = null!;
    public SwitchLight gameSoundValue = null!;
    public SwitchLight languageSwitch = null!;
    public UISlider gameMusicSlider = null!;
    public UISlider gameSoundSlider = null!;
    public UIToggle fullScreen = null!;
    public SceneObject leaveButton = null!;
    public SceneObject soundTip = null!;
    public SceneObject silenceTip = null!;

    /// <summary>
    /// Null outside a fight, which hides the leave button and keeps EndsFight false.
    /// </summary>
    Action? leaveFight;

    /// <summary>Who is in the lobby that ends with this program.</summary>
    public static Func<IEnumerable<string>> Guests { get; set; } = () => [];

    /// <summary>Only the lobby keeps a place for whoever comes back.</summary>
    bool EndsFight => leaveFight is not null && UICommonData.GameType == EGameType.LocalGame;

    static RenderGraphicsManager Graphics => RenderGraphicsManager.instance;

    int quality
    {
        get => PlayerPrefsManager.SettingQuality;
        // The assignment is itself the argument, so the value is stored before Keep lights the
        // switch and raises the event; a listener that reads the preference finds the new one.
        set => Keep(PlayerPrefsManager.SettingQuality = value, UIEvents.OnSettingQualityChanged, qualitySwitch);
    }

    int fps
    {
        get => PlayerPrefsManager.SettingFPS;
        set => Keep(PlayerPrefsManager.SettingFPS = value, UIEvents.OnSettingFPSChanged, fpsSwitch);
    }

    int musicSwitch
    {
        get => PlayerPrefsManager.SettingMusic;
        set => Keep(PlayerPrefsManager.SettingMusic = value, UIEvents.OnSettingMusicSwitchChanged, gameMusicSwitch, gameMusicValue, gameMusicSlider);
    }

    int soundSwitch
    {
        get => PlayerPrefsManager.SettingSound;
        set => Keep(PlayerPrefsManager.SettingSound = value, UIEvents.OnSettingSoundSwitchChanged, gameSoundSwitch, gameSoundValue, gameSoundSlider);
    }

    float musicValue
    {
        get => PlayerPrefsManager.SettingMusicValue;
        set
        {
            // Neither moves the slider nor calls AdjustSound; the callers see to both.
            PlayerPrefsManager.SettingMusicValue = value;
            UIEvents.OnSettingMusicValueChanged?.Invoke(value);
        }
    }

    float soundValue
    {
        get => PlayerPrefsManager.SettingSoundValue;
        set
        {
            PlayerPrefsManager.SettingSoundValue = value;
            UIEvents.OnSettingSoundValueChanged?.Invoke(value);
        }
    }

    SystemLanguage language
    {
        get => UICommonData.Language;
        set
        {
            UICommonData.Language = value;
            ShowLanguage();
        }
    }

    public static UIMessageBoxSetting? Show() => ShowInFight(null);

    /// <summary>The fight goes on meanwhile.</summary>
    public static UIMessageBoxSetting? ShowInFight(Action? leave) => Show<UIMessageBoxSetting>(null, null, leave, null, MessageBoxButtons.None);

    public override void SetData(object? data)
    {
        // Set anew on each call, and anything but an Action gives null, so a way out of an earlier
        // fight doesn't linger.
        leaveFight = data as Action;
        leaveButton.Active = leaveFight is not null;
        // Until somebody chooses a quality, the window finds out what the machine can do. A look at the settings must not end that.
        qualitySwitch.Show(quality);
        (fps, musicSwitch, soundSwitch) = (fps, musicSwitch, soundSwitch);
        (musicValue, soundValue) = (musicValue, soundValue);
        ShowLanguage();
        // Set silently because the value was just read from the settings and need not come back
        // through the slider's handler.
        gameMusicSlider.SetSilently(musicValue);
        gameSoundSlider.SetSilently(soundValue);
        fullScreen.SetSilently(Graphics.IsFullScreen);
        AdjustSound();
        (soundTip.Active, silenceTip.Active) = (Audio.IsHeard, !Audio.IsHeard);
    }

    void OnClickQualityLow() => SetQuality(0);

    void OnClickQualityHigh() => SetQuality(1);

    void SetQuality(int value)
    {
        quality = value;
        // Raises Changed and ignores its argument: listeners read the quality back from the
        // setting stored above.
        Graphics.ChangeQuality(value);
    }

    void OnClickFPSLow()
    {
        fps = 0;
        Graphics.ChangeFPS(0);
    }

    void OnClickFPSHigh()
    {
        // A screen that reports 59 passes, one that reports 50 gets the message, and the stored
        // rate and its switch stay as they were.
        if (Graphics.RefreshRate < RateForHighFPS)
        {
            Show("HighFPS_Not_Support", "MessageBox_001", null, null, MessageBoxButtons.Confirm);
            return;
        }
        fps = 1;
        Graphics.ChangeFPS(1);
    }

    void OnFullScreenChanged(bool isOn) => Graphics.IsFullScreen = isOn;

    /// <summary>
    /// The setter runs first, as the argument; AdjustSound ignores the number and reads the four
    /// values afresh.
    /// </summary>
    void OnClickMusicON() => AdjustSound(musicSwitch = 1);

    void OnClickMusicOFF() => AdjustSound(musicSwitch = 0);

    void OnClickSoundON() => AdjustSound(soundSwitch = 1);

    void OnClickSoundOFF() => AdjustSound(soundSwitch = 0);

    void OnMusicSliderValueChanged(float value)
    {
        musicValue = gameMusicSlider.Value;
        AdjustSound();
    }

    void OnSoundSliderValueChanged(float value)
    {
        soundValue = gameSoundSlider.Value;
        AdjustSound();
    }

    void OnClickLanguageChinese() => AskForLanguage(SystemLanguage.ChineseSimplified);

    void OnClickLanguageEnglish() => AskForLanguage(SystemLanguage.English);

    void OnClickQuit()
    {
        string[] guests = [.. Guests()];
        var question = guests.Length > 0 ? UIUtilities.Say("Setting_QuitHost", string.Join(UITexts.Say("UI_Comma"), guests)) : UITexts.Say("Setting_QuitAsk");
        // In a local game the question also says that the fight ends, whether or not there are
        // guests.
        if (EndsFight) question = UITexts.Join(question, UITexts.Say("Setting_QuitFight"));
        Warn(question, "Setting_Quit", Loop.End);
    }

    void OnClickLeave()
    {
        CloseSelf();
        leaveFight?.Invoke();
    }

    void AskForLanguage(SystemLanguage wanted)
    {
        // Choosing the language in use asks nothing.
        if (language == wanted) return;
        if (wanted.IsChinese() && !Fonts.HasChinese)
        {
            Show("Setting_NoChinese", null, null, null, MessageBoxButtons.Confirm);
            return;
        }
        var question = UITexts.Say("UI_ConfirmChangeLanguage");
        if (EndsFight) question = UITexts.Join(question, UITexts.Say("Setting_QuitFight"));
        Show(question, null, null, answer =>
        {
            // Cancelling or closing changes nothing; the switch moves only once the setter has
            // run.
            if (answer == DialogResult.Confirm) language = wanted;
        }, MessageBoxButtons.ConfirmCancelClose);
    }

    /// <summary>
    /// Any third language gives -1, which lights neither face.
    /// </summary>
    void ShowLanguage() => languageSwitch.Show(language == SystemLanguage.ChineseSimplified ? 1 : language == SystemLanguage.English ? 0 : -1);

    /// <summary>Shows what was kept, and tells whoever wants to know.</summary>
    static void Keep(int value, Action<bool>? tell, SwitchLight choice, SwitchLight? light = null, UISlider? slider = null)
    {
        // 1 lights ON and enables the slider, while 0 lights OFF and locks it. The volume is left
        // alone, so it is still there when the sound is switched on again.
        choice.Show(value);
        light?.Show(value);
        if (slider is not null) slider.Interactable = value == 1;
        tell?.Invoke(value == 1);
    }

    /// <summary>Hands the four values to whoever plays the sounds.</summary>
    void AdjustSound(int _ = 0) => SoundEvents.onClientAdjustMusicSetting?.Invoke(soundValue, musicValue, soundSwitch, musicSwitch);
}
