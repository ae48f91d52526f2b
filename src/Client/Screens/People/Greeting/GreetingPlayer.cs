/*
 * Plays one recorded greeting at a time and keeps the game's audio suspended while it runs. Play
 * starts it and stores its owner in card, which also serves as the playing flag. Stop, or End when
 * the voice service reports back, clears card and wakes the audio. Update has to run each frame,
 * or Left doesn't count down.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Client.Voice;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;

namespace Knockabout.Client.Screens;

/// <summary>Plays the spoken greeting of whoever a screen shows. Everything else is silent meanwhile.</summary>
sealed class GreetingPlayer(Component screen, Action onChanged)
{
    /// <summary>
    /// Caps only the shown text: a length of 12.3 reads "10", while the countdown still starts from
    /// the full duration.
    /// </summary>
    const int Longest = 10;

    SocialUserInfo? card;
    float left;

    public bool IsPlaying => card is not null;

    /// <summary>Seconds still to come.</summary>
    public float Left => Math.Max(0, left);

    /// <summary>A greeting has one second at least.</summary>
    public static string Seconds(float length) => $"{MathF.Round(Math.Clamp(length, 1, Longest))}";

    public static void Prepare()
    {
        VoiceServiceTools.Init();
        VoiceServiceTools.InitMessageService();
    }

    public void Play(SocialUserInfo owner)
    {
        if (IsPlaying || owner.RecordFilePath == "") return;
        if (!VoiceServiceTools.IsVoiceReady || !VoiceServiceTools.PlayFileByID(owner.RecordFilePath, End))
        {
            UIMessageBoxToast.Show(VoiceServiceTools.Excuse);
            return;
        }
        (card, left) = (owner, owner.RecordDuration);
        Audio.Suspend();
        onChanged();
        if (owner.Account != UIPlayerData.BaseData.UID) Count(owner);
    }

    public void Stop()
    {
        // End comes through here too, so a greeting that was stopped already doesn't wake the
        // audio a second time.
        if (!IsPlaying) return;
        // Cleared before StopPlay, so that a call back into Stop from there ends at the check
        // above.
        card = null;
        VoiceServiceTools.StopPlay();
        Audio.Wake();
        onChanged();
    }

    void End(bool hasWorked)
    {
        Stop();
        if (!hasWorked) UIMessageBoxToast.Show(VoiceServiceTools.Excuse); // it never came from the lobby
    }

    /// <summary>Each frame.</summary>
    public void Update()
    {
        // Time runs only while the message is heard, so a wait before the first sound costs no
        // seconds.
        if (VoiceServiceTools.IsMessageHeard) left -= Clock.FrameTime;
    }

    void Count(SocialUserInfo owner) =>
        Lobby.Ask<ChangeMediaPlayTimesResponse>(screen, new ChangeMediaPlayTimesRequest { MediaPath = owner.RecordFilePath, Account = owner.Account }, _ =>
        {
            owner.RecordPlayedTimes++;
            onChanged();
        });
}
