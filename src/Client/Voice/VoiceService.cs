/*
 * Joins one voice room at a time over a VoiceLine and raises the events for rooms and messages
 * alike. Network and worker threads only put actions into a queue; Poll runs these on its caller's
 * thread, then tells who speaks and ends a message that has played out. Join has to come first,
 * since the microphone and speaker calls return false without a line.
 */
using System.Collections.Concurrent;
using System.Net.Sockets;
using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;

namespace Knockabout.Client.Voice;

/// <summary>Voices by way of the lobby: its relay for rooms, its store for recorded words.</summary>
public sealed partial class VoiceService : IVoiceService
{
    readonly ConcurrentQueue<Action> news = [];
    VoiceLine? line;
    /// <summary>
    /// wasLoud remembers whether the last report named a speaker; isTalking is what the player
    /// asked for, even while a pause keeps the microphone closed.
    /// </summary>
    bool wasLoud, isTalking;

    public event Action<bool, int> Joined = (_, _) => { };
    public event Action<int[], int> MembersHeard = (_, _) => { };
    public event Action<bool> KeyApplied = _ => { };
    public event Action<bool, string> Uploaded = (_, _) => { };
    public event Action<string, bool> Downloaded = (_, _) => { };
    public event Action<bool> Played = _ => { };
    public event Action<string> Translated = _ => { };

    static IMicrophone? Microphone => Audio.Microphone;

    public void Poll()
    {
        while (news.TryDequeue(out var next)) next();
        TellWhoSpeaks();
        if (playing is not null && Clock.RealTime >= playedAt) EndPlaying();
    }

    /// <summary>Whoever has put the game away neither hears the others nor is heard by them.</summary>
    public void Pause(bool isPaused)
    {
        line?.IsHearing = !isPaused && isListening;
        // Leaves isTalking as it is, so the end of the pause opens the microphone again.
        if (isTalking) Talk(!isPaused);
    }

    public bool Join(string room)
    {
        Leave();
        if (UICommonData.VoicePort == 0) return false;
        VoiceLine? made = null;
        try
        {
            made = line = new VoiceLine(UICommonData.LobbyServerIP, UICommonData.VoicePort, UIPlayerData.BaseData.UID, room, MatchProof.Of(UICommonData.ReconnectToken, room),
                member => news.Enqueue(() =>
                {
                    // Checked when Poll runs it: news of a line that has since been left or
                    // replaced is dropped. A null member, for a lost line, becomes Joined(false,
                    // 0).
                    if (line == made) Joined(member is not null, member ?? 0);
                }));
        }
        catch (SocketException)
        {
            return false; // the lobby can't be found just now
        }
        return true;
    }

    public void Leave()
    {
        if (line is null) return;
        // Must precede clearing the line, without which OpenMic returns early and the microphone
        // would stay open.
        OpenMic(false);
        line.Dispose();
        line = null;
        isListening = false;
        TellWhoSpeaks();
    }

    public bool OpenMic(bool isOpen)
    {
        // During a pause Talk(false) succeeds, so the wish is still stored and Pause(false)
        // carries it out.
        if (line is null || Microphone is null || !Talk(isOpen && !SceneTree.IsPaused)) return false;
        isTalking = isOpen;
        return true;
    }

    public bool OpenSpeaker(bool isOpen)
    {
        if (line is null) return false;
        isListening = isOpen;
        line.IsHearing = isOpen && !SceneTree.IsPaused; // a match may begin while nobody looks
        return true;
    }

    public void Mute(int member, bool isMute) => line?.Mute(member, isMute);

    bool Talk(bool isOn)
    {
        if (isOn) return Microphone!.Open(line!.Say);
        Microphone!.Close();
        line!.FallSilent();
        return true;
    }

    /// <summary>Again and again while somebody speaks, since screens learn later whose voice it is.</summary>
    void TellWhoSpeaks()
    {
        int[] speaking = [.. line?.Speaking ?? []];
        // Lets one empty report through after the last voice, so that listeners can put their
        // signs out.
        if (speaking.Length == 0 && !wasLoud) return;
        wasLoud = speaking.Length > 0;
        // Members 3 and 5 give [3, 1, 5, 1] and the count 2.
        MembersHeard([.. speaking.SelectMany(member => new[] { member, 1 })], speaking.Length);
    }
}
