/*
 * Checks with one vertex on two bones that AddOnSkin starts particles on the skin as it is posed.
 */
using System.Numerics;
using Knockabout.Engine.Drawing;

namespace Knockabout.Engine.Tests.Drawing;

public class SkinEffectTests
{
    [Fact]
    public void Particles_start_where_the_bones_have_taken_the_skin()
    {
        // Half of it hangs on the second bone, which is 2 m higher and turned by a quarter.
        var vertex = new Vertex(Vector3.UnitX, Vector3.UnitX, Surface.Plush(0x123456)) { Bones = 0x0100, Weights = 0x7F80 };
        var list = new DrawList();
        // Turns first, then lifts: (1, 0, 0) becomes (0, 1, 0) and then (0, 3, 0). Halfway to the
        // unmoved point lies (0.5, 1.5, 0). The weights 0x80 and 0x7F aren't exact halves, hence
        // the tolerance.
        var turned = Matrix4x4.CreateRotationZ(MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 2, 0);
        list.Add(Standing.Moving, [Matrix4x4.Identity, turned], new Mesh([vertex], []));
        list.AddOnSkin(new Effect(new Emitter(new Model(() => new Mesh([], [])), 1, 1)), firstItem: 0, meshes: 1, Matrix4x4.Identity, time: 0, seed: 0);

        int row = list.Shows.Single().FirstSkinRow;
        // Each place takes two rows: the point, then the direction with the colour in W.
        Assert.Equal(DrawList.SkinPlaces * 2, list.SkinRows.Count - row);
        Assert.True(Vector3.Distance(new(0.5f, 1.5f, 0), list.SkinRows[row].AsVector3()) < 0.02f);
        Assert.True(Vector3.Distance(Vector3.Normalize(new(1, 1, 0)), list.SkinRows[row + 1].AsVector3()) < 0.02f);
        Assert.Equal(0x123456, list.SkinRows[row + 1].W);
    }
}
