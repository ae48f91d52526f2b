/*
 * Plays named sounds on request and sets the audio levels from the stored settings. At its start
 * it applies those settings, then hooks three handlers to the static SoundEvents, and its
 * destruction unhooks them. Two handlers post the name they are given, without an object for it to
 * come from. The third is also where ApplySettings ends: it has Fader turn each value and its
 * switch into a level.
 */
using Knockabout.Data.Helpers;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;
using Knockabout.Engine.Sound;
using Knockabout.Match.Events;

namespace Knockabout.Match.Presentation;

/// <summary>Plays what screens and the match's server ask for, as loud as the player likes it.</summary>
public sealed class SoundManager : QGSingleton<SoundManager>
{
    const float Middle = 0.5f;

    protected override void OnStart()
    {
        ApplySettings();
        RegisterClientSoundEvents();
    }

    protected override void OnDestroy()
    {
        // SoundEvents is static and outlives this component, so a handler left there would still
        // be called afterwards.
        UnrigisterClientSoundEvents();
        base.OnDestroy();
    }

    public void RegisterClientSoundEvents() => Hook(true);

    public void UnrigisterClientSoundEvents() => Hook(false);

    /// <summary>Sets the volumes that the player has chosen. Until then it is the middle, which is kept, so that the settings show what is heard.</summary>
    public static void ApplySettings()
    {
        // Asks whether the key exists, not what it holds, so a chosen 0 is kept and not raised to
        // 0.5.
        if (!Preferences.Has(PlayerPrefsManager.SettingSoundValueKey)) PlayerPrefsManager.SettingSoundValue = Middle;
        if (!Preferences.Has(PlayerPrefsManager.SettingMusicValueKey)) PlayerPrefsManager.SettingMusicValue = Middle;
        OnAdjustSoundAccordingToValues(PlayerPrefsManager.SettingSoundValue, PlayerPrefsManager.SettingMusicValue,
            PlayerPrefsManager.SettingSound, PlayerPrefsManager.SettingMusic);
    }

    public static void OnAdjustSoundAccordingToValues(float soundValue, float musicValue, int soundSwitch, int musicSwitch)
    {
        float sound = Fader(soundValue, soundSwitch);
        Audio.SetParameter("PLAYER1", sound);
        Audio.SetParameter("PLAYER3", sound);
        Audio.SetParameter("BGM_001_VOL", Fader(musicValue, musicSwitch));
    }

    void Hook(bool isOn)
    {
        HubExtensions.Hook(ref SoundEvents.onClientReceiveSoundEvent, OnClientReceiveSoundEvent, isOn);
        HubExtensions.Hook(ref SoundEvents.onPostLocalSoundEvent, OnPostLocalSoundEvent, isOn);
        HubExtensions.Hook(ref SoundEvents.onClientAdjustMusicSetting, OnAdjustSoundAccordingToValues, isOn);
    }

    public void OnClientReceiveSoundEvent(string soundEventName) => Audio.Post(soundEventName);

    public void OnPostLocalSoundEvent(string soundEventName) => Audio.Post(soundEventName);

    /// <summary>
    /// With switch 1, 0.5 gives 50 and 1.2 is held at 100; with another switch the level is 0
    /// whatever the value.
    /// </summary>
    static float Fader(float value, int isOn) => isOn == 1 ? Math.Clamp(value * 100, 0, 100) : 0;
}
