/*
 * Shows and plays the voice greeting of the card's player. ShowGreeting sets up the area when the
 * card arrives and is also the callback handed to GreetingPlayer, while OnUpdate only moves the
 * countdown on during playback.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The voice greeting on the card.</summary>
partial class UIMessageBoxCard
{
    public SceneObject recordArea = null!;
    public UIText recordLengthText = null!;
    public UIButton playBtn = null!;
    public UIButton stopBtn = null!;

    GreetingPlayer? _greeting;

    GreetingPlayer Greeting => _greeting ??= new(this, ShowGreeting);

    void ShowGreeting()
    {
        var card = cachedSocialUserInfo!;
        recordArea.Active = card.RecordFilePath != "";
        if (!recordArea.Active) return;
        GreetingPlayer.Prepare();
        (playBtn.Owner.Active, stopBtn.Owner.Active) = (!Greeting.IsPlaying, Greeting.IsPlaying);
        recordLengthText.Text = GreetingPlayer.Seconds(Greeting.IsPlaying ? Greeting.Left : card.RecordDuration);
    }

    protected override void OnUpdate()
    {
        if (!Greeting.IsPlaying) return;
        Greeting.Update();
        recordLengthText.Text = GreetingPlayer.Seconds(Greeting.Left);
    }

    void OnClickPlayRecordBtn() => Greeting.Play(cachedSocialUserInfo!);

    /// <summary>
    /// Runs whenever the card is disabled, even if no answer ever came, so the player may be
    /// created here just to be stopped.
    /// </summary>
    void StopPlay() => Greeting.Stop();
}
