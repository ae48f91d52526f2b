using Knockabout.Engine.Scenes;

namespace Knockabout.Game.Match;

/// <summary>A prop in somebody's hands or in the world: what every kind of it shares.</summary>
public abstract partial class PropControllerBaseNew : Component
{
}
