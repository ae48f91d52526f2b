using System.Numerics;
using Knockabout.Engine.Scenes;
using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Engine.Drawing;

/// <summary>Shows an arena's pieces. Those on a mover follow the object that stands for it.</summary>
public sealed class ArenaView : Visual
{
    SceneObject[] movers = [];
    Matrix4x4[] places = [];
    float[] clearness = [];
    IScenery? scenery;
    Func<IScenery?>? make;

    /// <summary>Who asks sets the builders to work, if nobody has drawn it yet.</summary>
    public bool IsBuilt => Scenery is null or { IsBuilt: true };

    IScenery? Scenery
    {
        get
        {
            if (make is not null) (scenery, make) = (make(), null);
            return scenery;
        }
    }

    /// <param name="movers">Each with the object that moves; an object's place is the mover's.</param>
    /// <param name="shadowArea">Centre and radius of what throws and takes shadows.</param>
    public void Show(IReadOnlyList<Piece> pieces, IReadOnlyList<(Mover Mover, SceneObject Object)> movers, Vector4 shadowArea)
    {
        this.movers = [.. movers.Select(m => m.Object)];
        (places, clearness) = (new Matrix4x4[movers.Count], new float[movers.Count]);
        Mover[] kinds = [.. movers.Select(m => m.Mover)];
        make = () => AssetFiles.Load<ISceneryMaker>("Arenas")?.Make(pieces, kinds, shadowArea);
        scenery = null;
    }

    /// <summary>A mover that hides somebody can be seen through.</summary>
    public void Fade(int mover, float clearness) => this.clearness[mover] = clearness;

    protected internal override void AddTo(DrawList list, float blend)
    {
        for (int i = 0; i < movers.Length; i++) places[i] = movers[i].DrawnMatrix(blend);
        Scenery?.AddTo(list, places, clearness);
    }
}
