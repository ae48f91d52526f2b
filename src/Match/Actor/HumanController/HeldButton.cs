namespace Knockabout.Match.Actor;

/// <summary>A button whose tap and whose hold mean different things.</summary>
sealed class HeldButton
{
    const float LongestTap = 0.2f, LongestPress = 0.5f;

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

    public bool IsHeld => HeldFor > LongestTap;

    /// <summary>Newcomers press firmly where others tap.</summary>
    public bool IsPressed => HeldFor <= LongestPress;

    /// <summary>What is held while nobody may act counts from then on.</summary>
    public void Pass(float seconds, bool mayAct)
    {
        if (!IsDown) (HeldFor, ReleasedFor) = (0, ReleasedFor + seconds);
        else if (mayAct) (HeldFor, ReleasedFor) = (HeldFor + seconds, 0);
    }
}
