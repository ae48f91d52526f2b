using System.Numerics;

namespace Knockabout.Game.Match;

/// <summary>An effect that can take on a colour.</summary>
public interface ITinted
{
    void Tint(Vector4 color);
}
