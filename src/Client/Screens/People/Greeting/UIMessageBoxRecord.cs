/*
 * Records a greeting of up to ten seconds, plays it back, uploads it, or has the present one
 * removed. The handlers check _currentState before they act, and Enter changes it and redraws the
 * buttons to match. Count runs beside a recording or a playback, moves the slider and ends a
 * recording that reaches the limit. Each Audio.Suspend is paired with an Audio.Wake in the handler
 * that ends the sound, or in OnDisable if the dialog goes first.
 */
using System.Collections;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Client.Voice;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A few spoken words for those who visit the player's profile. The game is silent while one speaks or listens.</summary>
public sealed class UIMessageBoxRecord : UIMessageBox
{
    enum RecordStates { None, Ready, Recording, Playing, Uploading }

    const float messageMaxLen = 10;
    const string FirstTime = "Microphone", OnceMore = "Refresh";

    public UIButton playBtn = null!;
    public UIButton recordBtn = null!;
    public UIButton closeBtn = null!;
    public UIButton uploadBtn = null!;
    public UIImage recordBtnImage = null!;
    public SceneObject recordBtnGo = null!;
    public SceneObject stopBtnGo = null!;
    public SceneObject deleteBtnGo = null!;
    public UIText timeText = null!;
    public UISlider timeSlider = null!;
    public UIText recordTipText = null!;

    /// <summary>
    /// One name for recording, playing, uploading and deleting. The UID in it keeps the recordings
    /// of two accounts apart.
    /// </summary>
    readonly string tempFilename = $"temp_record_{UIPlayerData.BaseData.UID}";
    RecordStates _currentState;
    /// <summary>
    /// Empty means there is no greeting to remove, and the delete button stays hidden.
    /// </summary>
    string oldRecordName = "";
    /// <summary>
    /// Seconds of the last recording, written by Count while it runs. At 0 RecordedSeconds asks the
    /// voice service for the file's length instead.
    /// </summary>
    float lastRecordTime;
    Action<string, float>? onUploadFinished;

    /// <param name="mMessage">The file of the present greeting; empty if there is none.</param>
    /// <param name="mOnUploadFinished">With the new greeting's file and seconds; empty and 0 when the player has none any more.</param>
    public static UIMessageBoxRecord? Show(string mMessage, Action<string, float> mOnUploadFinished)
    {
        var box = Show<UIMessageBoxRecord>("", null, mMessage, null, MessageBoxButtons.None);
        box?.onUploadFinished = mOnUploadFinished;
        return box;
    }

    public override void SetData(object? data)
    {
        // Data that isn't a string counts as no greeting.
        oldRecordName = data as string ?? "";
        Enter(RecordStates.Ready);
    }

    public override void AfterOpen()
    {
        VoiceServiceTools.InitMessageService();
        // The limit goes over in milliseconds, so 10 seconds become 10000.
        VoiceServiceTools.SetMaxMessageLength((int)(messageMaxLen * 1000));
        lastRecordTime = 0;
        SetTimeText(0, 1);
    }

    public override void CloseSelf()
    {
        // The local recording is thrown away with the dialog, whether it was uploaded or not.
        VoiceServiceTools.DeleteFile(tempFilename);
        base.CloseSelf();
    }

    /// <summary>However the dialog goes, nobody is left without a sound or with an open microphone.</summary>
    protected override void OnDisable()
    {
        if (_currentState == RecordStates.Recording) VoiceServiceTools.StopRecord();
        if (_currentState == RecordStates.Playing) VoiceServiceTools.StopPlay();
        if (_currentState is RecordStates.Recording or RecordStates.Playing) Audio.Wake();
        // Comes last because the checks above need the old state. With None, a late OnPlayed does
        // nothing, and a late OnUploaded only tells the callback.
        _currentState = RecordStates.None;
    }

    void OnClickRecordBtn()
    {
        if (_currentState != RecordStates.Ready) return;
        if (!VoiceServiceTools.StartRecord(tempFilename, null))
        {
            UIMessageBoxToast.Show(VoiceServiceTools.RecordExcuse);
            return;
        }
        VoiceServiceTools.DeleteFile(tempFilename);
        Audio.Suspend();
        Enter(RecordStates.Recording);
        // Has to follow Enter, since Count reads the state to tell a recording from a playback.
        // After ten seconds it calls the stop handler itself.
        StartRoutine(Count(messageMaxLen, OnClickStopBtn));
    }

    /// <summary>Some microphones can be opened and hear nothing, not even silence.</summary>
    void OnClickStopBtn()
    {
        if (_currentState != RecordStates.Recording) return;
        VoiceServiceTools.StopRecord();
        Audio.Wake();
        Enter(RecordStates.Ready);
        // The file is the proof that something was heard; without one the time goes back to zero.
        if (VoiceServiceTools.ExistFile(tempFilename)) return;
        UIMessageBoxToast.Show("Lab_NoMicrophone");
        SetTimeText(0, 1);
    }

    void OnClickPlayBtn()
    {
        if (_currentState != RecordStates.Ready || !VoiceServiceTools.PlayFileByID(tempFilename, _ => OnPlayed())) return;
        Audio.Suspend();
        Enter(RecordStates.Playing);
        // Nothing happens when the time is full: OnPlayed ends the playback when the voice service
        // calls, not the clock.
        StartRoutine(Count(RecordedSeconds, () => { }));
    }

    float RecordedSeconds => lastRecordTime > 0 ? lastRecordTime : VoiceServiceTools.GetFileLength(tempFilename);

    void OnPlayed()
    {
        // The call can come after OnDisable, which has woken the audio already.
        if (_currentState != RecordStates.Playing) return;
        Audio.Wake();
        Enter(RecordStates.Ready);
        // Equal values leave the slider full: 4.5 of 4.5 seconds gives 1.
        SetTimeText(RecordedSeconds, RecordedSeconds);
    }

    void OnClickUploadBtn()
    {
        if (_currentState != RecordStates.Ready) return;
        if (VoiceServiceTools.UploadFile(tempFilename, OnUploaded)) Enter(RecordStates.Uploading);
        else UIMessageBoxToast.Show("Code_UnableToUploadRecord");
    }

    void OnUploaded(bool hasWorked, string fileID)
    {
        // Told before the check on the dialog, so a finished upload counts even if the dialog is
        // gone by then.
        if (hasWorked) onUploadFinished?.Invoke(fileID, VoiceServiceTools.GetFileLength(fileID));
        if (!this.Exists() || _currentState != RecordStates.Uploading) return;
        Enter(RecordStates.Ready);
        UIMessageBoxToast.Show(hasWorked ? "Code_OptionSuccess" : "Code_UnableToUploadRecord");
        if (hasWorked) CloseSelf();
    }

    void OnClickDeleteBtn()
    {
        if (_currentState != RecordStates.Ready) return;
        // Only the present greeting goes. A fresh recording in the temporary file stays and can
        // still be uploaded.
        onUploadFinished?.Invoke("", 0);
        oldRecordName = "";
        Enter(RecordStates.Ready);
    }

    void Enter(RecordStates state)
    {
        _currentState = state;
        // Ends the running Count, so the clock stops with the sound.
        if (state == RecordStates.Ready) StopAllRoutines();
        // The file is looked up once in each call, so whoever creates or deletes it must do so
        // before Enter, or the buttons show the old situation.
        bool isReady = state == RecordStates.Ready, isRecording = state == RecordStates.Recording, hasRecord = VoiceServiceTools.ExistFile(tempFilename);
        (recordBtnGo.Active, stopBtnGo.Active, deleteBtnGo.Active) = (!isRecording, isRecording, isReady && oldRecordName != "");
        recordBtn.Interactable = closeBtn.Interactable = isReady;
        playBtn.Interactable = uploadBtn.Interactable = isReady && hasRecord;
        recordBtnImage.Sprite = hasRecord ? OnceMore : FirstTime;
        recordTipText.Text = UITexts.Say(isRecording ? "Record_Speak" : hasRecord ? "Code_RecordAgain" : $"Code_ClickToStart|{messageMaxLen}");
    }

    /// <summary>Runs along with what is recorded or played.</summary>
    IEnumerator Count(float full, Action onFull)
    {
        double start = Clock.RealTime;
        // Read once at the start, as the state may change while the routine waits.
        bool isRecording = _currentState == RecordStates.Recording;
        float elapsed = 0;
        while (elapsed < full)
        {
            SetTimeText(elapsed, full);
            yield return null;
            // Measured from the start and not summed up by frames; the cap keeps the slider from
            // passing 1.
            elapsed = MathF.Min((float)(Clock.RealTime - start), full);
            if (isRecording) lastRecordTime = elapsed;
        }
        SetTimeText(full, full);
        onFull();
    }

    void SetTimeText(float secFull, float maxSec)
    {
        timeSlider.Value = maxSec > 0 ? secFull / maxSec : 0;
        // Hundredths are cut off, not rounded: 3.456 seconds read "00:03.45".
        timeText.Text = $"00:{(int)secFull:D2}.{(int)(secFull % 1 * 100):D2}";
    }
}
