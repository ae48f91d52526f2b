/*
 * The dance ends at its first step and the skill calls change nothing, whatever is passed.
 */
using System.Collections;

namespace Knockabout.Game.Puppet;

/// <summary>What a character dances.</summary>
public sealed class HumanAnimation
{
    public IEnumerator DoDance(int actionID) { yield break; }
    public void DoSkillAnimation(string animation, float speed) { }
    public void StopSkillAnimation(string animation) { }
}
