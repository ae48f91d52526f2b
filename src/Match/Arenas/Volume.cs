using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Arenas;

/// <summary>A box that tells who enters it. Its tag says what for.</summary>
public sealed record Volume(string Tag, Vector3 Size, Matrix4x4 Place, Mover? Mover);
