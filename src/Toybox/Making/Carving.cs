/*
 * Wraps a build action as a Model; resized or moved copies run that action again, so it must be
 * repeatable.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using static Knockabout.Engine.Scenes.Place;

namespace Knockabout.Toybox.Making;

/// <summary>A hard or soft thing that is put together when it is first needed.</summary>
public sealed class Carving(Action<MeshBuilder> build, [CallerMemberName] string name = "") : Model(() => Make(build), name)
{
    public Carving Sized(float size) => In(Scale(size));

    public Carving Moved(Vector3 by) => In(Matrix4x4.CreateTranslation(by));

    Carving In(Matrix4x4 place) => new(mesh =>
    {
        var made = new MeshBuilder();
        build(made);
        // The Name below is passed on because the caller's name would be In here. Chained calls
        // nest: Sized after Moved scales the shift too.
        mesh.In(place).Add(made);
    }, Name);

    static Mesh Make(Action<MeshBuilder> build)
    {
        var mesh = new MeshBuilder();
        build(mesh);
        return mesh.BuildToy();
    }
}
