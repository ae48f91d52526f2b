using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Navigation;

/// <summary>Something solid: people stand on it, if it is flat enough on top, or bump into it.</summary>
public readonly record struct Block
{
    readonly Vector3 half, middle;
    readonly Quaternion back;
    readonly Vector3 up, right, forward;
    readonly bool isRound;

    /// <param name="size">A box's edges; a capsule's radius and whole height; a ball's radius.</param>
    public Block(Form form, Vector3 size, in Matrix4x4 place)
    {
        isRound = form != Form.Box;
        half = form switch
        {
            Form.Box => size / 2,
            Form.Capsule => new(size.X, size.Y / 2, size.X),
            _ => new(size.X),
        };
        middle = place.Translation;
        back = Quaternion.Inverse(Quaternion.CreateFromRotationMatrix(place));
        up = Vector3.Transform(Vector3.UnitY, back);
        right = Vector3.Transform(Vector3.UnitX, back);
        forward = Vector3.Transform(Vector3.UnitZ, back);
        var reach = new Vector3(Vector3.Dot(Vector3.Abs(right), half), Vector3.Dot(Vector3.Abs(up), half), Vector3.Dot(Vector3.Abs(forward), half));
        (Low, High) = (middle - reach, middle + reach);
    }

    /// <summary>The corners of the upright box around it.</summary>
    public Vector3 Low { get; }

    public Vector3 High { get; }

    /// <summary>Gives way under whoever jumps onto it.</summary>
    public bool Tips { get; init; }

    /// <summary>Where a plumb line enters and leaves it.</summary>
    public bool Cut(float x, float z, out Layer layer)
    {
        layer = default;
        if (x < Low.X || x > High.X || z < Low.Z || z > High.Z) return false;
        var start = Vector3.Transform(new Vector3(x, 0, z) - middle with { Y = 0 }, back) - up * middle.Y;
        float bottom = float.MinValue, top = float.MaxValue;
        int face = 0;
        for (int axis = 0; axis < 3; axis++)
        {
            float way = up[axis], from = start[axis], reach = half[axis];
            if (MathF.Abs(way) < 1e-5f)
            {
                if (MathF.Abs(from) > reach) return false;
                continue;
            }
            float a = (-reach - from) / way, b = (reach - from) / way;
            bottom = MathF.Max(bottom, MathF.Min(a, b));
            if (MathF.Max(a, b) >= top) continue;
            top = MathF.Max(a, b);
            face = axis;
        }
        layer = new Layer(bottom, top, isRound ? 0 : MathF.Abs(up[face]), -new Vector2(right[face], forward[face]) / up[face], Tips);
        return bottom < top;
    }

    /// <summary>What a plumb line cuts out. Flatness is 1 where the top is level, 0 where it is a wall. Rise tells by how much the top climbs in a metre along x and along z.</summary>
    public readonly record struct Layer(float Bottom, float Top, float Flatness, Vector2 Rise, bool Tips);
}
