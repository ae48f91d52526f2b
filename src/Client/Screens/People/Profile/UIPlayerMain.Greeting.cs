/*
 * Plays the greeting of the shown card and lets its owner replace it. ShowGreeting draws the whole
 * area from two sources, the card and Greeting.IsPlaying, and is also handed to the GreetingPlayer
 * as its callback. While something plays, OnUpdate moves the slider and the seconds; OnDisable in
 * the main part stops it through StopGreeting.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Views;
using Knockabout.Client.Voice;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The spoken greeting of a profile: everybody can hear it, its owner can record another one.</summary>
partial class UIPlayerMain
{
    public SceneObject recordAreaGo = null!;
    public SceneObject recordBtnGo = null!;
    public SceneObject recordBtnTipGo = null!;
    public SceneObject playRecordGo = null!;
    public SceneObject playBtnGo = null!;
    public SceneObject stopBtnGo = null!;
    public UISlider playRecordSlider = null!;
    public UIText playRecordLength = null!;
    public UIText videoSignPlayTimesText = null!;

    GreetingPlayer? _greeting;

    /// <summary>
    /// Created on first use, since a field initializer can't refer to this or to ShowGreeting.
    /// </summary>
    GreetingPlayer Greeting => _greeting ??= new(this, ShowGreeting);

    protected override void OnUpdate()
    {
        if (!Greeting.IsPlaying) return;
        Greeting.Update();
        SetRecordLength(Greeting.Left, cachedSocialUserInfo!.RecordDuration);
    }

    void ShowGreeting()
    {
        if (cachedSocialUserInfo is not { } card) return;
        bool hasGreeting = card.RecordFilePath != "";
        // Skipped for somebody else without a greeting, where there is nothing to hear or record.
        if (IsOwn || hasGreeting) GreetingPlayer.Prepare();
        recordAreaGo.Active = IsOwn || hasGreeting;
        recordBtnGo.Active = IsOwn;
        recordBtnTipGo.Active = !hasGreeting;
        playRecordGo.Active = playRecordSlider.Owner.Active = playRecordLength.Owner.Parent!.Active = hasGreeting;
        (playBtnGo.Active, stopBtnGo.Active) = (hasGreeting && !Greeting.IsPlaying, Greeting.IsPlaying);
        videoSignPlayTimesText.Text = $"{card.RecordPlayedTimes}";
        // At rest the full duration is passed twice, so the slider stands at its end, or at 0 for
        // a duration of 0.
        SetRecordLength(Greeting.IsPlaying ? Greeting.Left : card.RecordDuration, card.RecordDuration);
    }

    void SetRecordLength(float cLen, float maxLen)
    {
        // With 3 of 12 seconds left the slider stands at 0.25. A length of 0 is caught first, as 0
        // / 0 would give NaN.
        playRecordSlider.SetSilently(maxLen > 0 ? cLen / maxLen : 0);
        playRecordLength.Text = GreetingPlayer.Seconds(cLen);
    }

    /// <summary>Without a recording the old one has been deleted.</summary>
    void OnClickRecordBtn()
    {
        if (cachedSocialUserInfo is not { } card) return;
        Greeting.Stop(); // nothing is recorded while it plays
        if (!VoiceServiceTools.IsVoiceReady) UIMessageBoxToast.Show("Lab_VoiceError");
        else UIMessageBoxRecord.Show(card.RecordFilePath, (file, seconds) =>
            Lobby.Ask<ChangeMediaInfoResponse>(this, new ChangeMediaInfoRequest { MediaPath = file, Duration = seconds }, _ =>
            {
                (card.RecordFilePath, card.RecordDuration, card.RecordPlayedTimes) = (file, seconds, 0);
                // An empty file makes hasGreeting false here, which hides the play controls and
                // brings the tip back.
                ShowGreeting();
            }));
    }

    void OnClickPlayRecordBtn()
    {
        if (cachedSocialUserInfo is { } card) Greeting.Play(card);
    }

    void OnClickStopBtn() => Greeting.Stop();

    void StopGreeting() => Greeting.Stop();
}
