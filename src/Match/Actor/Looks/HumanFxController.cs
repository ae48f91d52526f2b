using System.Globalization;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Actor;

/// <summary>
/// Shows on a character what has become of it: fire, ice, stone, or hardly anything. What it looks like follows from all that
/// goes on, whichever came last; whoever draws the character asks for its <see cref="Coat"/>.
/// </summary>
public sealed class HumanFxController : Component
{
    const float SecondsToChange = 0.6f, SecondsToSeeAgain = 2, SecondsOfSoot = 1;

    /// <summary>How white it is at once, and when the eyes are free again.</summary>
    const float FirstWhite = 55 / 255f, LastWhite = 60 / 255f;

    /// <summary>What goes on, and how far it has come, from 0 to 1.</summary>
    readonly Dictionary<FxState, float> worn = [];
    Coat goal = Coat.None;
    float sootLeft;
    float goingBlind;

    public Coat Coat { get; private set; } = Coat.None;

    /// <summary>A statue, not just somebody with cold feet.</summary>
    public bool IsOfIce => worn.ContainsKey(FxState.Frozen);

    public bool IsOfStone => worn.ContainsKey(FxState.Petrified);

    /// <summary>How white the world is to the player of this character, from 0 to 1.</summary>
    public float Blindness { get; private set; }

    /// <param name="extraParam">How far it has come, from 0 to 100, or for blindness the seconds that it takes.</param>
    /// <param name="createTimeDelta">Seconds for which it has been going on already.</param>
    public void ChangeToFxState(uint newFxState, bool turnOn, string extraParam, float createTimeDelta)
    {
        var state = (FxState)newFxState;
        if (state == FxState.Blind) Dazzle(turnOn, Math.Max(Number(extraParam, SecondsToChange), Clock.Step));
        else
        {
            if (IsHiding(state)) worn.Remove((FxState.Invis | FxState.HalfInvis) ^ state);
            if (turnOn) worn[state] = Progress(state, extraParam);
            else if (worn.Remove(state) && state == FxState.Fire) sootLeft = SecondsOfSoot;
            goal = Choose();
        }
        Pass(createTimeDelta);
    }

    /// <summary>Whiter and whiter, but free eyes see nearly everything at once.</summary>
    void Dazzle(bool isBlind, float seconds) => (Blindness, goingBlind) = isBlind
        ? (Math.Max(Blindness, FirstWhite), (1 - FirstWhite) / seconds)
        : (Math.Min(Blindness, LastWhite), -LastWhite / SecondsToSeeAgain);

    protected override void OnUpdate() => Pass(Clock.FrameTime);

    protected override void OnDisable()
    {
        worn.Clear();
        sootLeft = 0;
        (Coat, goal, Blindness, goingBlind) = (Coat.None, Coat.None, 0, 0);
    }

    static bool IsHiding(FxState state) => state is FxState.HalfInvis or FxState.Invis;

    /// <summary>Stone tells how much of the character is still itself.</summary>
    static float Progress(FxState state, string told) =>
        state == FxState.Petrified ? 1 - Number(told, 0) / 100 : Number(told, 100) / 100;

    /// <summary>Ice and stone can be seen on anybody, and heat melts neither.</summary>
    Coat Choose()
    {
        if (worn.ContainsKey(FxState.Frozen)) return Coat.None with { Ice = 1 };
        if (worn.TryGetValue(FxState.Petrified, out float stone)) return Coat.None with { Stone = stone };
        return new(
            Ice: worn.GetValueOrDefault(FxState.Cold),
            Flame: worn.ContainsKey(FxState.Fire) ? 1 : worn.GetValueOrDefault(FxState.FireProgress),
            Stone: 0,
            Opacity: worn.ContainsKey(FxState.Invis) ? 0 : worn.ContainsKey(FxState.HalfInvis) ? 0.4f : 1);
    }

    void Pass(float seconds)
    {
        sootLeft = Math.Max(sootLeft - seconds, 0);
        Coat = Coat.Approach(sootLeft > 0 ? goal with { Soot = 1 } : goal, seconds / SecondsToChange);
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
