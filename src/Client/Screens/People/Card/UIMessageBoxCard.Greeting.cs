using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Client.Voice;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The voice greeting on the card. Everything else is silent while it plays.</summary>
partial class UIMessageBoxCard
{
    const int LongestGreeting = 10;

    public SceneObject recordArea = null!;
    public UIText recordLengthText = null!;
    public UIButton playBtn = null!;
    public UIButton stopBtn = null!;

    bool isplaying;
    float left;

    void ShowGreeting()
    {
        recordArea.Active = cachedSocialUserInfo!.RecordFilePath != "";
        if (!recordArea.Active) return;
        VoiceServiceTools.Init();
        VoiceServiceTools.InitMessageService();
        ShowPlaying(false);
    }

    void ShowPlaying(bool isOn)
    {
        isplaying = isOn;
        (playBtn.Owner.Active, stopBtn.Owner.Active) = (!isOn, isOn);
        left = cachedSocialUserInfo!.RecordDuration;
        ShowLength();
    }

    void ShowLength() => recordLengthText.Text = $"{MathF.Round(Math.Clamp(left, 1, LongestGreeting))}";

    protected override void OnUpdate()
    {
        if (!isplaying) return;
        left -= Clock.Step;
        ShowLength();
    }

    void OnClickPlayRecordBtn()
    {
        var card = cachedSocialUserInfo!;
        if (!VoiceServiceTools.IsVoiceReady || !VoiceServiceTools.PlayFileByID(card.RecordFilePath, _ => StopPlay()))
        {
            UIMessageBoxToast.Show("Lab_VoiceError");
            return;
        }
        if (!IsOwn) Lobby.Send(new ChangeMediaPlayTimesRequest { MediaPath = card.RecordFilePath, Account = card.Account });
        Audio.Suspend();
        ShowPlaying(true);
    }

    void StopPlay()
    {
        if (!isplaying) return;
        VoiceServiceTools.StopPlay();
        Audio.Wake();
        ShowPlaying(false);
    }
}
