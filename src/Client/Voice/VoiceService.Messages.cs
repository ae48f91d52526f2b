/*
 * Records, plays, uploads, downloads and transcribes voice messages that are kept as files of
 * coded packets. Web answers and dictation finish later and put their results into the news queue,
 * from which Poll raises the events. Playing ends differently: Play notes when the track will be
 * over, and Poll calls EndPlaying once the clock gets there. Packets gather in recorded between
 * Record and StopRecording, which writes them to the path given at the start.
 */
using System.Runtime.InteropServices;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Data.Helpers;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;

namespace Knockabout.Client.Voice;

/// <summary>Recorded words: written and read as files, left with the lobby and fetched from it.</summary>
public sealed partial class VoiceService
{
    const int Patience = 60;

    readonly List<byte[]> recorded = [];
    string recordPath = "";
    int mostPackets = (int)(VoiceFile.LongestSeconds / VoiceFile.PacketSeconds);
    bool isListening;
    VoiceTrack? playing;
    double playedAt;

    public bool ApplyForKey()
    {
        // Goes through the queue although the answer is known already, so the caller has its
        // return value before KeyApplied is raised.
        news.Enqueue(() => KeyApplied(UICommonData.URL_UploadFile != ""));
        return true;
    }

    /// <summary>
    /// The cast drops a fraction, so a limit shorter than one packet allows none.
    /// </summary>
    public void LimitMessages(int milliseconds) => mostPackets = (int)(milliseconds / 1000f / VoiceFile.PacketSeconds);

    public bool Record(string path)
    {
        recorded.Clear();
        recordPath = path;
        var writer = new VoiceWriter();
        return Microphone?.Open(frames =>
        {
            // Write returns a span over the writer's own buffer, which its next call overwrites,
            // so each packet must be copied to be kept. Past the limit frames are dropped, though
            // the microphone stays open until StopRecording.
            if (recorded.Count < mostPackets) recorded.Add(writer.Write(frames).ToArray());
        }) == true;
    }

    public bool StopRecording()
    {
        Microphone?.Close();
        if (recorded.Count == 0) return false;
        return Util.SaveFile(VoiceFile.Write(recorded), recordPath);
    }

    public bool Upload(string path)
    {
        if (!File.Exists(path)) return false;
        var words = new ByteArrayContent(File.ReadAllBytes(path));
        words.Headers.Add("Player", $"{UIPlayerData.BaseData.UID} {UICommonData.Session}");
        WebRequestManager.Instance.StartRoutine(WebRequestManager.PostMethodToUrlCoroutine(UICommonData.URL_UploadFile, words, Patience,
            (hasWorked, answer) => news.Enqueue(() => Uploaded(hasWorked, answer?.Text ?? ""))));
        return true;
    }

    public bool Download(string id, string path)
    {
        WebRequestManager.Instance.StartRoutine(WebRequestManager.GetMethodToUrlCoroutine($"{UICommonData.URL_DownloadFile}/{id}", Patience, (hasWorked, answer) =>
        {
            // What arrived has to parse as a voice file before it is saved, so an answer of some
            // other kind counts as a failed download. The data is touched only if the request has
            // worked.
            bool isHere = hasWorked && VoiceFile.Read(answer!.Data) is not null && Util.SaveFile(answer.Data, path);
            news.Enqueue(() => Downloaded(id, isHere));
        }));
        return true;
    }

    public bool Play(string path)
    {
        if (VoiceFile.Read(File.ReadAllBytes(path)) is not { } packets) return false;
        float seconds = packets.Count * VoiceFile.PacketSeconds;
        var track = playing = new VoiceTrack(seconds);
        playedAt = Clock.RealTime + seconds;
        Audio.Add(track);
        // Decoding runs beside the game and fills the track while it may already be playing.
        Task.Run(() =>
        {
            var reader = new VoiceReader();
            foreach (var packet in packets) track.Add(reader.Read(packet));
        });
        return true;
    }

    public bool StopPlaying()
    {
        if (playing is null) return false;
        Audio.Remove(playing);
        playing = null;
        return true;
    }

    public float SecondsOf(string path) => VoiceFile.SecondsOf(File.ReadAllBytes(path));

    /// <summary>The words never leave this machine.</summary>
    public bool Translate(string path)
    {
        if (Audio.Dictation is not { } dictation || VoiceFile.Read(File.ReadAllBytes(path)) is not { } packets) return false;
        Task.Run(() =>
        {
            // Decodes at the microphone's rate, not at the mixing desk's, which is the reader's
            // default.
            var reader = new VoiceReader(IMicrophone.Rate);
            var speech = new List<short>();
            foreach (var packet in packets) speech.AddRange(reader.Read(packet));
            var text = dictation.Write(CollectionsMarshal.AsSpan(speech));
            news.Enqueue(() => Translated(text));
        });
        return true;
    }

    /// <summary>By the clock: a machine without a sound card plays as long as any other.</summary>
    void EndPlaying()
    {
        // Clears playing before the event, so a handler of Played may start the next message at
        // once. StopPlaying alone raises nothing.
        StopPlaying();
        Played(true);
    }
}
