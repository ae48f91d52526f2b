using System.Numerics;
using static Knockabout.Engine.Scenes.Place;

namespace Knockabout.Toybox.Making;

/// <summary>A hard or soft thing that is put together when it is first needed.</summary>
public sealed class Carving(Action<MeshBuilder> build) : Model(() => Make(build))
{
    public Carving Sized(float size) => In(Scale(size));

    public Carving Moved(Vector3 by) => In(Matrix4x4.CreateTranslation(by));

    Carving In(Matrix4x4 place) => new(mesh =>
    {
        var made = new MeshBuilder();
        build(made);
        mesh.In(place).Add(made);
    });

    static Mesh Make(Action<MeshBuilder> build)
    {
        var mesh = new MeshBuilder();
        build(mesh);
        return mesh.BuildToy();
    }
}
