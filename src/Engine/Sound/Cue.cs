namespace Knockabout.Engine.Sound;

/// <summary>What an event's name stands for. Assets gives it for the path "Sounds/NAME".</summary>
public sealed record Cue(Recording Recording)
{
    /// <summary>Ends the recording instead of starting it.</summary>
    public bool Stops { get; init; }

    /// <summary>The parameter, from 0 to 100, that sets how loud it is.</summary>
    public string Fader { get; init; } = "";

    public float Level { get; init; } = 1;
    public float Pitch { get; init; } = 1;

    /// <summary>Comes from where its object stands; otherwise from everywhere.</summary>
    public bool HasPlace { get; init; }
}
