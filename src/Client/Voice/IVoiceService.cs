namespace Knockabout.Client.Voice;

/// <summary>
/// Carries voices: live ones between the members of a room, recorded ones as files. Each call tells at once whether it could
/// begin; how it ended is told later, and only while <see cref="Poll"/> runs.
/// </summary>
public interface IVoiceService
{
    event Action<bool, int> Joined;         // with the player's number in the room
    event Action<int[], int> MembersHeard;  // pairs of a member and whether they speak, and how many pairs
    event Action<bool> KeyApplied;
    event Action<bool, string> Uploaded;    // with the file's id
    event Action<string, bool> Downloaded;  // with the file's id
    event Action<bool> Played;
    event Action<string> Translated;        // with what was said; empty if nobody could tell

    void Poll();
    void Pause(bool isPaused);

    bool Join(string room);

    /// <summary>Also on the way in. Nothing more is told of that room.</summary>
    void Leave();
    bool OpenMic(bool isOpen);
    bool OpenSpeaker(bool isOpen);
    void Mute(int member, bool isMute);

    /// <summary>Asks for the right to leave recorded messages.</summary>
    bool ApplyForKey();
    void LimitMessages(int milliseconds);
    bool Record(string path);
    bool StopRecording();
    bool Upload(string path);
    bool Download(string id, string path);
    bool Play(string path);
    bool StopPlaying();
    float SecondsOf(string path);

    /// <summary>Writes down what is said in it.</summary>
    bool Translate(string path);
}
