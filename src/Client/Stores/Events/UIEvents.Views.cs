using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

/// <summary>News and requests between stores and screens, none of which know each other. A match's own news come by this name, too.</summary>
public abstract partial class UIEvents : FightEvents
{
    // Screens
    public static Action<string>? OnOpenUIView;                             // its name
    public static Action<string>? OnCloseUIView;

    // The start-up's progress
    public static Action<int, bool>? OnLoadingPercentChange;                // per cent, added to what is shown
    public static Action<bool>? OnSetSliderVisiable;
    public static Action<Action?>? OnLoadingSkip;                           // a way past what takes long; null when there is none
    public static Action? OnVersionChange;
    public static Action<string, string>? OnLoadingTipsChange;              // two lines

    // The lobby's connection
    public static Action<string>? OnSendSyncMessage;                        // a message's name
    public static Action<string>? OnGetSyncMessage;
    public static Action<string>? ConnectAccount;                           // an address that a developer typed
    public static Action? OnReconnectToAccount;

    // The way into an online match and out of it
    public static Action? OnStartClient;
    public static Action? OnDisconnetNet;

    // Settings
    public static Action<bool>? OnSettingQualityChanged;                    // high
    public static Action<bool>? OnSettingFPSChanged;                        // high
    public static Action<bool>? OnSettingMusicSwitchChanged;
    public static Action<bool>? OnSettingSoundSwitchChanged;
    public static Action<float>? OnSettingMusicValueChanged;                // 0 to 1
    public static Action<float>? OnSettingSoundValueChanged;
    public static Action? OnLanguageChanged;                                // all texts are read anew: back to the login
}
