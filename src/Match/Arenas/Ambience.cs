using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Arenas;

/// <summary>An effect that belongs to an arena, such as steam.</summary>
public sealed record Ambience(string Effect, Matrix4x4 Place, Mover? Mover, Timing When);
