using System.Numerics;
using Knockabout.Engine.Drawing;

namespace Knockabout.Match.Actor;

/// <summary>What lies over a character's own look, each from 0 to 1; and how much of it can be seen at all.</summary>
public readonly record struct Coat(float Ice, float Flame, float Stone, float Opacity, float Soot = 0)
{
    public static readonly Coat None = new(0, 0, 0, 1);

    static readonly Vector3 ice = new(0.6f, 1.1f, 1.5f), flame = new(1.5f, 0.42f, 0.08f), stone = new(0.70f, 0.67f, 0.64f), soot = new(0.05f, 0.04f, 0.05f);

    /// <summary>What it is to those who draw: the strongest of ice, flame, stone and soot.</summary>
    public Tint Tint
    {
        get
        {
            if (this == None) return default;
            var look = Stone > 0 && Stone >= Ice ? new Tint(stone, Stone)
                : Ice > 0 && Ice >= Flame ? new Tint(ice, Ice * 0.6f, 1)
                : Soot > Flame ? new Tint(soot, Soot * 0.8f)
                : new Tint(flame, Flame * 0.35f);
            return look with { Clearness = 1 - Opacity };
        }
    }

    /// <summary>Goes towards another coat, no part of it farther than one step.</summary>
    public Coat Approach(Coat goal, float step)
    {
        return new(Go(Ice, goal.Ice), Go(Flame, goal.Flame), Go(Stone, goal.Stone), Go(Opacity, goal.Opacity), Go(Soot, goal.Soot));

        float Go(float from, float to) => from + Math.Clamp(to - from, -step, step);
    }
}
