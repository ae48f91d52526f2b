using System.Globalization;
using Knockabout.Client.Stores;
using Knockabout.Client.Voice;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Tools;

/// <summary>Tries the microphone: records a message and plays it back.</summary>
public sealed class Test : Component
{
    const int LongestMessage = 10_000;
    const string LastMessage = "microphone-test";

    public UIText stateText = null!;

    void OnClickStartMessages()
    {
        // What stays on this machine needs no lobby, and the service only asks whether there is a place to leave it.
        if (UICommonData.URL_UploadFile == "") UICommonData.URL_UploadFile = "http://127.0.0.1/";
        VoiceServiceTools.Init();
        VoiceServiceTools.InitMessageService();
        Tell("Voice_On");
    }

    void OnClickRecord()
    {
        VoiceServiceTools.SetMaxMessageLength(LongestMessage);
        Tell(VoiceServiceTools.StartRecord(LastMessage, null) ? "Voice_Records" : "Voice_NoMicrophone");
    }

    void OnClickStop()
    {
        VoiceServiceTools.StopRecord();
        if (VoiceServiceTools.ExistFile(LastMessage)) Tell("Voice_Kept", VoiceServiceTools.GetFileLength(LastMessage));
    }

    void OnClickPlay()
    {
        if (VoiceServiceTools.ExistFile(LastMessage)) VoiceServiceTools.PlayFileByID(LastMessage, null);
        else Tell("Voice_Kept");
    }

    void Tell(string key, float seconds = 0) => stateText.Text = string.Format(CultureInfo.InvariantCulture, LanguageStaticData.GetInformationByCode(key), seconds);
}
