namespace Knockabout.Match.Arenas;

/// <summary>When something of an arena works: between two seconds of a period that repeats, or always when the period is 0.</summary>
public readonly record struct Timing(float From, float To, float Period)
{
    public bool Works(float time) => Period == 0 || time % Period is var now && now >= From && now < To;
}
