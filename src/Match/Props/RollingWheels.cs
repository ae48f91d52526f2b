using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Props;

/// <summary>The wheels turn as far as their object rolls. Works on likenesses, too.</summary>
public sealed class RollingWheels : Component
{
    public float turnsPerMetre = 0.35f;

    Vector3 placeBefore;

    protected override void OnStart() => placeBefore = Position;

    protected override void OnUpdate()
    {
        Get<ToyView>()!.open += (Position - placeBefore).Flat.Length() * turnsPerMetre;
        placeBefore = Position;
    }
}
