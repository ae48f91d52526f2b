using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Drawing;

/// <summary>An arena as it is seen.</summary>
public interface IScenery
{
    /// <summary>Until then nothing of it is drawn.</summary>
    bool IsBuilt { get; }

    /// <param name="movers">Where the movers are now, in the order in which they were given to the maker.</param>
    /// <param name="clearness">How far each mover has faded, from 0 to 1; none for a still picture.</param>
    void AddTo(DrawList list, ReadOnlySpan<Matrix4x4> movers, ReadOnlySpan<float> clearness = default);
}

/// <summary>Builds what arenas describe; <c>Assets.Load&lt;ISceneryMaker&gt;("Arenas")</c> finds it.</summary>
public interface ISceneryMaker
{
    /// <param name="shadowArea">What is well outside of it throws no shadow into it.</param>
    IScenery Make(IReadOnlyList<Piece> pieces, IReadOnlyList<Mover> movers, Vector4 shadowArea);
}
