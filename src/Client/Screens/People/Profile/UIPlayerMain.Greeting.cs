using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The spoken greeting of a profile.</summary>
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

    void ShowGreeting()
    {
        var card = cachedSocialUserInfo!;
        bool hasGreeting = card.RecordFilePath != "";
        recordAreaGo.Active = IsOwn || hasGreeting;
        recordBtnGo.Active = IsOwn;
        recordBtnTipGo.Active = !hasGreeting;
        playRecordGo.Active = playBtnGo.Active = playRecordSlider.Owner.Active = playRecordLength.Owner.Parent!.Active = hasGreeting;
        stopBtnGo.Active = false;
        videoSignPlayTimesText.Text = $"{card.RecordPlayedTimes}";
        SetRecordLength(card.RecordDuration, card.RecordDuration);
    }

    /// <summary>How much is left of it.</summary>
    void SetRecordLength(float cLen, float maxLen)
    {
        playRecordSlider.SetSilently(maxLen > 0 ? cLen / maxLen : 0);
        playRecordLength.Text = $"{MathF.Round(Math.Clamp(cLen, 1, 10))}";
    }

    void OnClickRecordBtn() => UIMessageBoxToast.Show("Lab_VoiceError");

    void OnClickPlayRecordBtn() => UIMessageBoxToast.Show("Lab_VoiceError");

    void OnClickStopBtn() => StopGreeting();

    void StopGreeting() { }
}
