namespace Knockabout.Engine.Sound;

/// <summary>Hears the player: 16,000 frames a second in one channel.</summary>
public interface IMicrophone
{
    const int Rate = 16000;

    /// <summary>How many frames come at a time: 20 ms.</summary>
    const int FramesAtOnce = Rate / 50;

    /// <param name="heard">Called on a thread of the microphone; it may keep what it gets.</param>
    /// <returns>False if there is none.</returns>
    bool Open(Action<short[]> heard);

    /// <summary>Nothing is heard any more once it has returned.</summary>
    void Close();
}
