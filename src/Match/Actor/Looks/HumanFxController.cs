using System.Globalization;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Actor;

/// <summary>
/// Shows on a character what has become of it: fire, ice, stone, or hardly anything. It wears one such look at a time;
/// whoever draws the character asks for its <see cref="Coat"/>.
/// </summary>
public sealed class HumanFxController : Component
{
    const float SecondsToChange = 0.6f, SecondsToSeeAgain = 2;

    FxState shown;
    Coat goal = Coat.None;
    float goingBlind;

    public Coat Coat { get; private set; } = Coat.None;

    /// <summary>How white the world is to the player of this character, from 0 to 1.</summary>
    public float Blindness { get; private set; }

    /// <param name="extraParam">How far it has come, from 0 to 100, or for blindness the seconds that it takes.</param>
    /// <param name="createTimeDelta">Seconds for which it has been going on already.</param>
    public void ChangeToFxState(uint newFxState, bool turnOn, string extraParam, float createTimeDelta)
    {
        var state = (FxState)newFxState;
        if (state == FxState.Blind) goingBlind = turnOn ? 1 / Math.Max(Number(extraParam, SecondsToChange), Clock.Step) : -1 / SecondsToSeeAgain;
        else if (turnOn) Wear(state, Number(extraParam, 100) / 100);
        else if (state == shown || IsHiding(state) && IsHiding(shown)) Wear(FxState.Normal, 0);
        Pass(createTimeDelta);
    }

    /// <summary>When a character comes back.</summary>
    public void TurnOffFlameEffectImmediately() => Coat = Coat with { Ice = 0, Flame = 0 };

    protected override void OnUpdate() => Pass(Clock.FrameTime);

    protected override void OnDisable()
    {
        Wear(FxState.Normal, 0);
        (Coat, Blindness, goingBlind) = (Coat.None, 0, 0);
    }

    static bool IsHiding(FxState state) => state is FxState.HalfInvis or FxState.Invis;

    /// <summary>Heat melts no ice that holds a whole body.</summary>
    void Wear(FxState state, float progress)
    {
        if (state == FxState.FireProgress && shown == FxState.Frozen) return;
        shown = state;
        goal = state switch
        {
            FxState.Frozen => Coat.None with { Ice = 1 },
            FxState.Cold => Coat.None with { Ice = progress },
            FxState.Fire => Coat.None with { Flame = 1 },
            FxState.FireProgress => Coat.None with { Flame = progress },
            FxState.Petrified => Coat.None with { Stone = 1 },
            FxState.HalfInvis => Coat.None with { Opacity = 0.4f },
            FxState.Invis => Coat.None with { Opacity = 0 },
            _ => Coat.None,
        };
    }

    void Pass(float seconds)
    {
        Coat = Coat.Approach(goal, seconds / SecondsToChange);
        Blindness = Math.Clamp(Blindness + goingBlind * seconds, 0, 1);
    }

    static float Number(string text, float otherwise)
    {
        if (text is "") return otherwise;
        if (float.TryParse(text, CultureInfo.InvariantCulture, out float number)) return number;
        Log.ErrorOnce("Unexpected extraParam = " + text);
        return otherwise;
    }
}
