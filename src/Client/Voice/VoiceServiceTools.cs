/*
 * Connects the game's voice requests to one lazily made engine. UIEvents lead to the room methods
 * in OnCreate and are released in OnDestroy, while Open hooks the engine's answers to the handlers
 * that move the join and message states. Those two states in turn decide whether OnUpdate polls.
 */
using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Voice;

/// <summary>All that screens ask of voices: a room for those who fight side by side, and short recorded messages.</summary>
public sealed partial class VoiceServiceTools : ComponentSingleton<VoiceServiceTools>
{
    const float updateInterval = 0.1f;

    IVoiceService? m_voiceEngine;
    double lastUpdateTime;

    /// <summary>Makes the service at its first use.</summary>
    public static Func<IVoiceService> Maker { get; set; } = () => new VoiceService();

    /// <summary>
    /// The field is set only after Open has hooked up the handlers, so no caller gets an engine
    /// without them. Code that mustn't create one reads m_voiceEngine instead.
    /// </summary>
    IVoiceService Engine => m_voiceEngine ??= Open();

    protected override void OnCreate()
    {
        Owner.KeepAcrossScenes();
        UIEvents.InitVoiceRoom += JoinRoom;
        UIEvents.DestroyVoiceRoom += QuitRoom;
        UIEvents.OpenMic += OpenMic;
        UIEvents.OpenVoice += OpenSpeaker;
    }

    protected override void OnDestroy()
    {
        UIEvents.InitVoiceRoom -= JoinRoom;
        UIEvents.DestroyVoiceRoom -= QuitRoom;
        UIEvents.OpenMic -= OpenMic;
        UIEvents.OpenVoice -= OpenSpeaker;
    }

    protected override void OnUpdate()
    {
        if (m_voiceEngine is null || Clock.RealTime - lastUpdateTime < updateInterval) return;
        lastUpdateTime = Clock.RealTime;
        // Either state keeps the polling alive, at gaps of at least 0.1.
        if (currentJoinState != JoinState.None || currentMessageState != MessageState.None) m_voiceEngine.Poll();
    }

    protected override void OnPause(bool isPaused) => m_voiceEngine?.Pause(isPaused);

    /// <summary>
    /// The name isn't looked at: any room is left.
    /// </summary>
    protected override void OnQuit() => QuitRoom("");

    IVoiceService Open()
    {
        var made = Maker();
        made.Joined += OnJoined;
        made.MembersHeard += (members, count) => UIEvents.OnMemberVoice?.Invoke(members, count);
        made.KeyApplied += OnApplyMessageKeyComplete;
        made.Uploaded += OnUploaded;
        made.Downloaded += OnDownloaded;
        made.Played += OnPlayed;
        made.Translated += OnTranslated;
        return made;
    }
}
