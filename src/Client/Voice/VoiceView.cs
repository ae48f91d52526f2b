using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Engine.Ui;
using Knockabout.Engine;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Voice;

/// <summary>The two switches of a voice room: hear the others, and be heard by them. Both remember what the player likes.</summary>
public sealed class VoiceView : Component
{
    const int TipSeconds = 3;

    /// <summary>So long the bar with the buttons is on its way in when a screen opens.</summary>
    const float SlideSeconds = 0.5f;

    /// <summary>Among whom the player was told last that their microphone is open.</summary>
    static string? toldAmong;

    public UIButton voiceButton = null!;
    public UIButton micButton = null!;
    public SceneObject voiceOutside = null!;
    public SceneObject voiceCloseObject = null!;
    public SceneObject micOutside = null!;
    public SceneObject micCloseObject = null!;

    /// <summary>Out of whatever room the player was in before. The lobby tells the others who speaks with that number.</summary>
    public void Join(string room)
    {
        VoiceServiceTools.Init();
        Leave();
        SwitchOff();
        UIEvents.InitVoiceRoom?.Invoke(room, UIPlayerData.BaseData.UID, (isIn, member) =>
        {
            if (isIn) Introduce(member);
            else Log.Error("初始化语音失败");
            if (!isIn) SwitchAllOff();
            else if (this.Exists()) Init();
        });
    }

    static string? Company => UIFightPrepareData.RoomInformation?.RoomId ?? UIFightPrepareData.TeamInformation?.TeamId;

    /// <summary>Somebody else fights at the player's side, and everybody doesn't fight alone.</summary>
    public static bool HasCompany => !UIFightPrepareData.FightType.IsEachAlone() && UIFightPrepareData.TeamInfo.Count != 1;

    /// <summary>With those who fight at the same side.</summary>
    public void JoinSide() => Join($"{UIFightPrepareData.GameID}_{(int)UIFightPrepareData.TeamType}");

    /// <summary>After a gap in the line: the room may have been given up, or the lobby has missed who speaks there.</summary>
    public static void ComeBack()
    {
        if (VoiceServiceTools.IsInRoom) Introduce(VoiceServiceTools.GetMemberID);
        else if (VoiceServiceTools.Room is not "" and var room) SceneTree.FindAny<VoiceView>()?.Join(room);
    }

    /// <summary>Friends are heard unless the player wanted quiet the last time; the microphone is on only if it was then, and says so once in each room or team.</summary>
    void Init()
    {
        SwitchOff();
        if (!VoiceServiceTools.IsInRoom) return;
        if (!PlayerPrefsManager.HasIsVoiceOpenKey || PlayerPrefsManager.IsVoiceOpen) OpenVoice(true);
        if (UIFightData.IsVoiceOpen && PlayerPrefsManager.HasIsMicOpenKey && PlayerPrefsManager.IsMicOpen) OpenMic(true);
        bool isKnown = Company is not null && Company == toldAmong;
        if (UIFightData.IsMICOpen && !isKnown) CallAfter(SlideSeconds, TellOfMic);
    }

    /// <summary>The buttons stay in use: whoever presses them while there is no room is told so.</summary>
    void SwitchOff()
    {
        UIFightData.IsVoiceOpen = UIFightData.IsMICOpen = false;
        Show();
    }

    static void Introduce(int member) => Lobby.Send(new SetVoiceMemberIdRequest { MemberId = member });

    /// <summary>The line may be lost for good on a later screen than the one that has joined.</summary>
    static void SwitchAllOff()
    {
        foreach (var view in SceneTree.FindAll<VoiceView>(includeInactive: true)) view.SwitchOff();
        Audio.Wake();
    }

    public static void Leave()
    {
        UIEvents.DestroyVoiceRoom?.Invoke("");
        UIFightData.IsVoiceOpen = UIFightData.IsMICOpen = false;
        Audio.Wake();
    }

    protected override void OnCreate()
    {
        voiceButton.Clicked += OnClickVoice;
        micButton.Clicked += OnClickMic;
    }

    protected override void OnEnable() => Show();

    /// <summary>The microphone doesn't outlive the speaker.</summary>
    void OnClickVoice()
    {
        if (!VoiceServiceTools.IsInRoom)
        {
            Tell("Lab_VoiceError", voiceButton, UIMessageBoxButtonTip.Direction.TopRight);
            return;
        }
        OpenVoice(!UIFightData.IsVoiceOpen);
        Tell(UIFightData.IsVoiceOpen ? "Lab_VoiceClosed:扬声器已开启" : "Lab_VoiceOpend:扬声器已关闭", voiceButton, UIMessageBoxButtonTip.Direction.TopRight);
        if (UIFightData.IsMICOpen && !UIFightData.IsVoiceOpen) OpenMic(false);
    }

    void OnClickMic()
    {
        if (VoiceServiceTools.IsInRoom && !UIFightData.IsMICOpen && !UIFightData.IsVoiceOpen)
        {
            Tell("Lab_NeedVoice:需要开启语音功能", micButton, UIMessageBoxButtonTip.Direction.Top);
            return;
        }
        bool wasOpen = UIFightData.IsMICOpen;
        OpenMic(!wasOpen);
        if (wasOpen == UIFightData.IsMICOpen) Tell(VoiceServiceTools.IsInRoom ? "Lab_NoMicrophone" : "Lab_VoiceError", micButton, UIMessageBoxButtonTip.Direction.Top);
        else TellOfMic();
    }

    void OpenVoice(bool isOpen) => UIEvents.OpenVoice?.Invoke(isOpen, isOn =>
    {
        UIFightData.IsVoiceOpen = PlayerPrefsManager.IsVoiceOpen = isOn;
        Show();
    });

    /// <summary>The lobby is silent meanwhile, so that nobody hears it twice. Who fights needs their ears.</summary>
    void OpenMic(bool isOpen) => UIEvents.OpenMic?.Invoke(isOpen, isOn =>
    {
        UIFightData.IsMICOpen = PlayerPrefsManager.IsMicOpen = isOn;
        if (isOn && UICommonData.GameType < EGameType.FightLoading) Audio.Suspend();
        else Audio.Wake();
        Show();
    });

    void Show()
    {
        (voiceOutside.Active, voiceCloseObject.Active) = (UIFightData.IsVoiceOpen, !UIFightData.IsVoiceOpen);
        (micOutside.Active, micCloseObject.Active) = (UIFightData.IsMICOpen, !UIFightData.IsMICOpen);
    }

    void TellOfMic()
    {
        if (UIFightData.IsMICOpen) toldAmong = Company;
        Tell(UIFightData.IsMICOpen ? "Lab_MicClosed:麦克风已开启" : "Lab_MicOpend:麦克风已关闭", micButton, UIMessageBoxButtonTip.Direction.Top);
    }

    static void Tell(string what, UIButton about, UIMessageBoxButtonTip.Direction side) => UIMessageBoxButtonTip.Show(what, about.Get<RectTransform>(), side, TipSeconds);
}
