namespace Knockabout.Game.Actor;

/// <summary>What lies over a character's own look, each from 0 to 1; and how much of it can be seen at all.</summary>
public readonly record struct Coat(float Ice, float Flame, float Stone, float Opacity)
{
    public static readonly Coat None = new(0, 0, 0, 1);

    /// <summary>Goes towards another coat, no part of it farther than one step.</summary>
    public Coat Approach(Coat goal, float step)
    {
        return new(Go(Ice, goal.Ice), Go(Flame, goal.Flame), Go(Stone, goal.Stone), Go(Opacity, goal.Opacity));

        float Go(float from, float to) => from + Math.Clamp(to - from, -step, step);
    }
}
