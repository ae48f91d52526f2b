using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Client.Voice;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Hold to talk: what was said comes into the line for writing, where the player reads it before anybody else does.</summary>
public sealed partial class UIChat
{
    enum RecordVoiceState { Close, Open, Cancel }

    const float LongestSpeech = 10;

    public UIButton voiceBtn = null!;
    public UIButton emojiBtn = null!;
    public SceneObject recordVoiceObj = null!;
    public SceneObject cancelVoiceObj = null!;
    public UIText recordVoiceText = null!;
    public UISlider recordVoiceSlider = null!;

    RecordVoiceState voiceState;
    double startVoiceTime;

    /// <summary>Who was meant to hear it when the player began to talk.</summary>
    (ChatChannel, string) listener;

    static string RecordName => $"chat_voice_msg_{UIPlayerData.BaseData.UID}";

    /// <summary>A finger or a key holds the button, and a finger leaves it to think better of it. In a voice room the microphone belongs to the room.</summary>
    void PrepareVoice()
    {
        voiceBtn.Owner.Active = VoiceServiceTools.CanTranslate && !VoiceServiceTools.IsInRoom;
        if (!voiceBtn.Owner.Active) return;
        VoiceServiceTools.Init();
        VoiceServiceTools.InitMessageService();
        VoiceServiceTools.SetMaxMessageLength((int)(LongestSpeech * 1000));
        var voiceInput = UiInputController.Get(voiceBtn.Owner);
        voiceInput.onPointerDown = _ => StartRecordVoice();
        voiceInput.onPointerUp = _ => SendRecordVoice();
        voiceInput.onPointerExit = _ => Turn(RecordVoiceState.Open, RecordVoiceState.Cancel);
        voiceInput.onPointerEnter = _ => Turn(RecordVoiceState.Cancel, RecordVoiceState.Open);
    }

    /// <summary>The game is silent meanwhile, or it would be written down, too.</summary>
    void StartRecordVoice()
    {
        if (!voiceBtn.Interactable) return;
        VoiceServiceTools.Init(); // again, if the lobby was away
        if (!VoiceServiceTools.StartRecord(RecordName, null))
        {
            UIMessageBoxToast.Show(VoiceServiceTools.RecordExcuse);
            return;
        }
        Audio.Suspend();
        (startVoiceTime, listener) = (Clock.RealTime, hearer);
        chatInputField.Interactable = emojiBtn.Interactable = false;
        Enter(RecordVoiceState.Open);
    }

    void SendRecordVoice()
    {
        if (voiceState != RecordVoiceState.Open)
        {
            DropRecordVoice();
            return;
        }
        StopRecordVoice();
        voiceBtn.Interactable = false;
        VoiceServiceTools.SpeechToText(RecordName, OnSpeechToText);
    }

    /// <summary>However the chat goes, nobody is left without a sound or with an open microphone.</summary>
    void DropRecordVoice()
    {
        if (voiceState == RecordVoiceState.Close) return;
        StopRecordVoice();
        VoiceServiceTools.DeleteFile(RecordName);
        LetWrite();
    }

    void StopRecordVoice()
    {
        VoiceServiceTools.StopRecord();
        Audio.Wake();
        Enter(RecordVoiceState.Close);
    }

    /// <summary>Whoever has turned to others meanwhile, or closed the chat, finds the words where they belong, and sends them to nobody else.</summary>
    void OnSpeechToText(string text)
    {
        VoiceServiceTools.DeleteFile(RecordName);
        bool isOpen = this.Exists();
        if (isOpen) LetWrite();
        if (isOpen && text == "") UIMessageBoxToast.Show("Chat_NotHeard");
        var open = isOpen ? this : SceneTree.FindAny<UIChat>(); // it may have been opened again
        if (open is not null && open.hearer == listener) open.GoOnWith(text);
        else Chat.Drafts[listener] = $"{Chat.Drafts.GetValueOrDefault(listener)} {text}".Trim();
    }

    /// <summary>Behind what stands there, and so does the next key. Escape takes back what was said, and nothing else.</summary>
    void GoOnWith(string text)
    {
        if (text == "") return;
        text = $"{chatInputField.Text} {text}".Trim();
        chatInputField.Activate();
        chatInputField.SetSilently("");
        chatInputField.Insert(text);
    }

    void LetWrite() => voiceBtn.Interactable = chatInputField.Interactable = emojiBtn.Interactable = true;

    void Turn(RecordVoiceState from, RecordVoiceState to)
    {
        if (voiceState == from) Enter(to);
    }

    void Enter(RecordVoiceState state)
    {
        voiceState = state;
        (recordVoiceObj.Active, cancelVoiceObj.Active) = (state == RecordVoiceState.Open, state == RecordVoiceState.Cancel);
    }

    void CountVoice()
    {
        if (voiceState == RecordVoiceState.Close) return;
        float left = LongestSpeech - (float)(Clock.RealTime - startVoiceTime);
        recordVoiceText.Text = UIUtilities.Say("UI_RecordTip3", (int)MathF.Ceiling(left));
        recordVoiceSlider.SetSilently(left / LongestSpeech);
        if (left <= 0) SendRecordVoice();
    }
}
