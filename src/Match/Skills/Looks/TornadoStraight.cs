/*
 * Turns its owner upright by resetting the rotation to identity, both when enabled and on start.
 */
using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Skills;

/// <summary>Stands upright, whoever spins in it.</summary>
public sealed class TornadoStraight : Component
{
    protected override void OnEnable() => Owner.Rotation = Quaternion.Identity;

    protected override void OnStart() => Owner.Rotation = Quaternion.Identity;
}
