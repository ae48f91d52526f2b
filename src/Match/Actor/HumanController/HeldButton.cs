namespace Knockabout.Match.Actor;

/// <summary>A button whose tap and whose hold mean different things.</summary>
/// <param name="longestTap">Seconds; from then on it is held.</param>
sealed class HeldButton(float longestTap = 0.2f)
{
    const float LongestPress = 0.5f;

    /// <summary>Up and down again may come within a tick, when many presses arrive at once.</summary>
    public bool IsDown
    {
        get;
        set
        {
            if (value && !field) HeldFor = 0;
            field = value;
        }
    }

    /// <summary>Seconds; still the full time when the release arrives.</summary>
    public float HeldFor, ReleasedFor;

    public bool IsHeld => HeldFor > longestTap;

    /// <summary>Newcomers press firmly where others tap.</summary>
    public bool IsPressed => HeldFor <= LongestPress;

    /// <summary>What is held while nobody may act counts from then on.</summary>
    public void Pass(float seconds, bool mayAct)
    {
        if (!IsDown) (HeldFor, ReleasedFor) = (0, ReleasedFor + seconds);
        else if (mayAct) (HeldFor, ReleasedFor) = (HeldFor + seconds, 0);
    }
}
