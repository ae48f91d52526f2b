using System.Text.RegularExpressions;
using Knockabout.Data.Helpers;
using Knockabout.Data.Texts;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;
using Knockabout.Engine.Sound;

namespace Knockabout.Client.Voice;

/// <summary>Short messages that are recorded, left with the lobby and played by others.</summary>
public sealed partial class VoiceServiceTools
{
    enum MessageState { None, ApplyKey, Ready, Recording, Uploading, Downloading, Playing, Translating }

    const int MostRetries = 3;

    MessageState currentMessageState;
    int applyMessageKeyFailTime;
    bool isMessageKeyApplied, isMessageServiceOpen, wantsMessages;

    Action<bool>? onFinishedRecord, onFinishedPlay, onFinishedDownload;
    Action<bool, string>? onFinishedUpload;
    Action<string>? onFinishedTranslate;
    string uploading = "", downloading = "";

    public static bool IsVoiceReady => Instance.isMessageKeyApplied;

    /// <summary>Not while it is still on its way from the lobby.</summary>
    public static bool IsMessageHeard => Instance.currentMessageState == MessageState.Playing;

    /// <summary>What the player reads when a message can't be played.</summary>
    public static string Excuse => IsInRoom ? "Lab_VoiceInRoom" : "Lab_VoiceError";

    /// <summary>The same when nothing can be recorded: if all else is ready, there is nothing to speak into.</summary>
    public static string RecordExcuse => Instance.currentMessageState == MessageState.Ready ? "Lab_NoMicrophone" : Excuse;

    /// <summary>Only English is understood, and only where the machine has learnt it.</summary>
    public static bool CanTranslate => Audio.Dictation is not null && !PlayerPrefsManager.Language.IsChinese();

    /// <summary>Once after the login; again where the lobby has refused before.</summary>
    public static void Init()
    {
        if (!IsVoiceReady) Instance.ApplyMessageKey();
    }

    /// <summary>Whoever comes before the lobby has agreed is served as soon as it has.</summary>
    public static void InitMessageService()
    {
        Instance.wantsMessages = true;
        Instance.OpenMessages();
    }

    public static void SetMaxMessageLength(int msTime) => Instance.Engine.LimitMessages(msTime);

    /// <summary>Whether it has started.</summary>
    public static bool StartRecord(string fileName, Action<bool>? onFinished)
    {
        if (fileName == "") fileName = $"QR_Msg_{new DateTimeOffset(Clock.Now).ToUnixTimeMilliseconds()}";
        Instance.onFinishedRecord = onFinished;
        return Instance.Begin(MessageState.Recording, PathOf(fileName), (engine, path) => engine.Record(path));
    }

    public static void StopRecord()
    {
        if (!Instance.Stop(MessageState.Recording)) return;
        Instance.m_voiceEngine?.StopRecording();
        Tell(ref Instance.onFinishedRecord, true);
    }

    /// <param name="onFinished">With the id by which others ask for it.</param>
    public static bool UploadFile(string fileName, Action<bool, string>? onFinished)
    {
        (Instance.onFinishedUpload, Instance.uploading) = (onFinished, fileName);
        return Instance.Begin(MessageState.Uploading, PathOf(fileName), (engine, path) => engine.Upload(path));
    }

    /// <summary>Whether it has started.</summary>
    public static bool DownloadFileByID(string fileID, Action<bool>? onFinished)
    {
        if (!Instance.Begin(MessageState.Downloading, PathOf(fileID), (engine, path) => engine.Download(fileID, path))) return false;
        (Instance.onFinishedDownload, Instance.downloading) = (onFinished, fileID);
        return true;
    }

    /// <summary>Asks the lobby first for what isn't here yet.</summary>
    public static bool PlayFileByID(string fileID, Action<bool>? onFinished)
    {
        bool hasBegun = ExistFile(fileID) ? Instance.Play(fileID) : DownloadFileByID(fileID, isHere =>
        {
            if (!isHere || !Instance.Play(fileID)) Tell(ref Instance.onFinishedPlay, false);
        });
        if (hasBegun) Instance.onFinishedPlay = onFinished;
        return hasBegun;
    }

    /// <summary>The end of the playback isn't told then. What is still on its way comes, but nobody waits to hear it.</summary>
    public static void StopPlay()
    {
        Instance.downloading = "";
        Instance.Stop(MessageState.Downloading);
        if (Instance.Stop(MessageState.Playing)) Instance.m_voiceEngine?.StopPlaying();
    }

    /// <param name="onFinished">Hears nothing if nobody could tell what was said.</param>
    public static void SpeechToText(string fileID, Action<string>? onFinished)
    {
        Instance.onFinishedTranslate = onFinished;
        bool isThere = ExistFile(fileID) && Instance.Begin(MessageState.Translating, PathOf(fileID), (engine, path) => engine.Translate(path));
        if (!isThere) Tell(ref Instance.onFinishedTranslate, listener => listener(""));
    }

    public static bool ExistFile(string filename) => File.Exists(PathOf(filename));

    public static void DeleteFile(string fileName)
    {
        if (ExistFile(fileName)) File.Delete(PathOf(fileName));
    }

    public static void RenameFile(string oldName, string newName)
    {
        if (ExistFile(oldName) && PathOf(newName) is not "" and var path) File.Move(PathOf(oldName), path, overwrite: true);
    }

    /// <summary>Seconds; 0 for a file that isn't there.</summary>
    public static float GetFileLength(string filename) => ExistFile(filename) ? Instance.Engine.SecondsOf(PathOf(filename)) : 0;

    /// <summary>Names come from other players, too: nothing but letters, digits and strokes touches the disk.</summary>
    static string PathOf(string name) => SafeName().IsMatch(name) ? Path.Combine(Folders.Data, "Voice", name + ".dat") : "";

    [GeneratedRegex("^[A-Za-z0-9_-]{1,64}$")]
    private static partial Regex SafeName();

    void ApplyMessageKey()
    {
        if (currentMessageState == MessageState.ApplyKey) return;
        currentMessageState = MessageState.ApplyKey;
        if (!Engine.ApplyForKey()) currentMessageState = MessageState.None;
    }

    void OnApplyMessageKeyComplete(bool isGranted)
    {
        if (isGranted)
        {
            (isMessageKeyApplied, applyMessageKeyFailTime) = (true, 0);
            OpenMessages();
            return;
        }
        currentMessageState = MessageState.None;
        if (++applyMessageKeyFailTime <= MostRetries)
        {
            ApplyMessageKey();
            return;
        }
        applyMessageKeyFailTime = 0;
        Log.Error("OnApplyMessageKeyComplete");
    }

    void OpenMessages()
    {
        if (!isMessageKeyApplied || !wantsMessages || isMessageServiceOpen) return;
        isMessageServiceOpen = true;
        ReturnToMessages();
    }

    /// <summary>While the player is in a room, messages have to wait.</summary>
    void ReturnToMessages()
    {
        if (isMessageServiceOpen && currentJoinState == JoinState.None) currentMessageState = MessageState.Ready;
    }

    bool Play(string fileID) => Begin(MessageState.Playing, PathOf(fileID), (engine, path) => engine.Play(path));

    /// <summary>One thing at a time.</summary>
    bool Begin(MessageState state, string path, Func<IVoiceService, string, bool> start)
    {
        if (currentMessageState != MessageState.Ready || path == "")
        {
            Log.Info($"{state}: 当前状态不对 {currentMessageState}");
            return false;
        }
        currentMessageState = state;
        if (start(Engine, path)) return true;
        currentMessageState = MessageState.Ready;
        return false;
    }

    bool Stop(MessageState state)
    {
        if (currentMessageState != state) return false;
        currentMessageState = MessageState.Ready;
        return true;
    }

    void OnUploaded(bool hasWorked, string fileID)
    {
        ReturnToMessages();
        if (hasWorked) RenameFile(uploading, fileID); // so that the player hears it without asking for it
        Tell(ref onFinishedUpload, listener => listener(hasWorked, fileID));
    }

    void OnDownloaded(string fileID, bool hasWorked)
    {
        if (fileID != downloading) return;
        downloading = "";
        ReturnToMessages();
        Tell(ref onFinishedDownload, hasWorked);
    }

    void OnPlayed(bool hasWorked)
    {
        ReturnToMessages();
        Tell(ref onFinishedPlay, hasWorked);
    }

    void OnTranslated(string text)
    {
        ReturnToMessages();
        Tell(ref onFinishedTranslate, listener => listener(text));
    }

    static void Tell(ref Action<bool>? callback, bool hasWorked) => Tell(ref callback, listener => listener(hasWorked));

    /// <summary>Once: the listener may start the next thing at once.</summary>
    static void Tell<T>(ref T? callback, Action<T> tell) where T : class
    {
        var listener = callback;
        callback = null;
        if (listener is not null) tell(listener);
    }
}
