/*
 * Each enabling runs one routine: 27 steady seconds, three blinks of 0.8, then after 29.4 in all
 * the object switches itself off, ready to be activated again.
 */
using System.Collections;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Over whoever carries the bounty. It blinks before it passes on.</summary>
public sealed class BountyStar : Component
{
    const float Steady = 27, Blink = 0.4f;
    const int Blinks = 3;

    protected override void OnEnable()
    {
        // Otherwise an older routine could switch the star off too early.
        StopAllRoutines();
        StartRoutine(Shine());
    }

    IEnumerator Shine()
    {
        var star = Get<UIImage>()!;
        star.Enabled = true;
        yield return Wait.Seconds(Steady);
        for (int i = 0; i < Blinks; i++)
        {
            star.Enabled = false;
            yield return Wait.Seconds(Blink);
            star.Enabled = true;
            yield return Wait.Seconds(Blink);
        }
        Owner.Active = false;
    }
}
