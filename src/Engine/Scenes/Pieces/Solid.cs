using System.Numerics;

namespace Knockabout.Engine.Scenes;

public enum Form { Box, Capsule, Ball }

/// <summary>What bodies bump into. It moves with its mover, if it has one.</summary>
/// <param name="Size">A box's edges; a capsule's radius and whole height, upright; a ball's radius.</param>
/// <param name="Place">Where its middle is and how it is turned; in its mover's place, if it has one.</param>
/// <param name="Slip">0 grips as usual, 1 is as slippery as wet soap.</param>
/// <param name="Bounce">Part of the speed that is thrown back; a trampoline gives more than 1.</param>
public sealed record Solid(Form Form, Vector3 Size, Matrix4x4 Place, Mover? Mover, float Slip, float Bounce)
{
    /// <summary>No hand can cling to it.</summary>
    public bool IsUnholdable { get; init; }
}
