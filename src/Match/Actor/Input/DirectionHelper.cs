using System.Numerics;

namespace Knockabout.Match.Actor;

/// <summary>A stick's direction as one byte: 0 for none, then 32 ways, a quarter of the circle after the other.</summary>
public static class DirectionHelper
{
    public const byte Last = 32;

    const int Quarter = 8;
    const byte Ahead = 1, Right = 9, Back = 17, Left = 25;

    /// <summary>How far to the side the steps of a quarter point.</summary>
    static readonly float[] sides = [.. Enumerable.Range(0, Quarter + 1).Select(i => MathF.Sin(i * MathF.PI / 2 / Quarter))];

    static readonly Vector2[] directions =
    [
        Vector2.Zero,
        .. Run(0, Quarter, 1, 1), .. Run(1, Quarter - 1, 1, -1),
        .. Run(0, Quarter, -1, -1), .. Run(1, Quarter - 1, -1, 1),
    ];

    /// <summary>X to the right, y ahead.</summary>
    public static Vector2 GetDirection(byte index) => index < directions.Length ? directions[index] : Vector2.Zero;

    public static Vector3 GetGroundDirection(byte index) => new(GetDirection(index).X, 0, GetDirection(index).Y);

    /// <summary>The nearest way to a direction of length 1.</summary>
    public static byte GetIndex(Vector2 point, float deadZone = 0)
    {
        if (point.Length() <= deadZone) return 0;
        float side = MathF.Abs(point.X);
        int step = 0;
        while (step < Quarter && side - sides[step] >= sides[step + 1] - side) step++;

        if (step == 0) return point.Y > 0 ? Ahead : Back;
        if (step == Quarter) return point.X > 0 ? Right : Left;
        int run = (point.X > 0, point.Y > 0) switch { (true, true) => Ahead, (true, false) => Right, (false, false) => Back, _ => Left };
        return (byte)(run + step);
    }

    static IEnumerable<Vector2> Run(int first, int last, int signX, int signY)
    {
        for (int i = first; i <= last; i++) yield return new Vector2(signX * sides[i], signY * sides[Quarter - i]);
    }
}
