namespace Knockabout.Match.Actor;

/// <summary>A button whose tap and whose hold mean different things.</summary>
sealed class HeldButton
{
    const float LongestTap = 0.2f;

    public bool IsDown;

    /// <summary>Seconds; still the full time when the release arrives.</summary>
    public float HeldFor, ReleasedFor;

    public bool IsHeld => HeldFor > LongestTap;

    public void Pass(float seconds)
    {
        if (IsDown) (HeldFor, ReleasedFor) = (HeldFor + seconds, 0);
        else (HeldFor, ReleasedFor) = (0, ReleasedFor + seconds);
    }
}
