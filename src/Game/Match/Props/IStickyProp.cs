using Knockabout.Engine.Scenes;
using Knockabout.Game.Actor;

namespace Knockabout.Game.Match;

/// <summary>A prop that hangs on to puppets.</summary>
public interface IStickyProp
{
    bool CanStick { get; }

    /// <summary>False refuses this puppet; the joint then goes again.</summary>
    bool OnSticked(HumanController puppet, Component joint);
}
