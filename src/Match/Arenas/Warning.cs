using System.Numerics;

namespace Knockabout.Match.Arenas;

/// <summary>Announces a danger some time before it strikes: a sound, if it has one, and a ring on the ground that is so many metres wide.</summary>
public sealed record Warning(string Sound, Vector3 At, float Width, Timing When);
