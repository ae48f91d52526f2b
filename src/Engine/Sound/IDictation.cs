namespace Knockabout.Engine.Sound;

/// <summary>Writes down what somebody says in English.</summary>
public interface IDictation
{
    /// <summary>Takes as long as a deep breath, so workers ask it, one at a time. Empty if nothing was understood.</summary>
    /// <param name="speech">As a microphone hears it.</param>
    string Write(ReadOnlySpan<short> speech);
}
