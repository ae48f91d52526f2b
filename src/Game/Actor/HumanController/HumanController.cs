using Knockabout.Engine.Scenes;

namespace Knockabout.Game.Actor;

/// <summary>Everything that a character can do and suffer, whoever steers it.</summary>
public sealed partial class HumanController : Component
{
}
