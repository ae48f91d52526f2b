using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Sound;

/// <summary>Everything that the game asks of sound. Names of events are those of content/Sounds; a machine without a sound card stays silent.</summary>
public static class Audio
{
    static readonly MixingDesk desk = new();

    /// <summary>This machine has a sound card.</summary>
    public static bool IsHeard { get; private set; }

    /// <summary>Tells every event's name, also on a silent machine.</summary>
    public static event Action<string>? Posted;

    /// <summary>For the one who has a sound card: hands out the desk from which its thread takes the sound.</summary>
    public static MixingDesk Open()
    {
        if (!IsHeard) Loop.Add(Phase.LateUpdate, () => desk.Place(SoundListener.Current));
        IsHeard = true;
        return desk;
    }

    /// <summary>Of this machine, if somebody has brought one.</summary>
    public static IMicrophone? Microphone { get; set; }

    /// <summary>Where the machine can write down what it hears.</summary>
    public static IDictation? Dictation { get; set; }

    /// <summary>From now on the track's voice is heard.</summary>
    public static void Add(VoiceTrack track) => desk.Voices.Add(track);

    public static void Remove(VoiceTrack track) => desk.Voices.Remove(track);

    /// <summary>Starts or stops what the name stands for, on an object if it comes from somewhere.</summary>
    /// <param name="loudness">1 is as loud as the sound was made.</param>
    public static void Post(string name, SceneObject? owner = null, float loudness = 1)
    {
        Posted?.Invoke(name);
        if (!IsHeard || Assets.Assets.Load<Cue>("Sounds/" + name) is not { } cue) return;

        if (cue.Stops) desk.Stop(cue.Recording, owner);
        else desk.Add(loudness == 1 ? cue : cue with { Level = cue.Level * loudness }, owner);
    }

    /// <summary>For a change of scene. A jingle ends by itself: whoever comes home from a victory still hears it.</summary>
    public static void StopAll() => desk.StopAll();

    /// <summary>Sets a fader, from 0 to 100, for the whole game.</summary>
    public static void SetParameter(string name, float value) => desk.Set(name, value);

    /// <summary>Holds every sound where it is, until <see cref="Wake"/>.</summary>
    public static void Suspend() => desk.IsSuspended = true;

    public static void Wake() => desk.IsSuspended = false;

    /// <summary>Holds every sound as well, and no <see cref="Wake"/> ends it: a match may begin while nobody looks.</summary>
    public static bool IsInBackground { set => desk.IsInBackground = value; }
}
