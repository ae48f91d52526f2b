/*
 * Checks what the arena's scenery maker adds to a draw list: the baked light's distances to near
 * surfaces and the height of the water's mirror. Draw registers the toys, makes the pieces and
 * adds them with each mover raised by 0.4, which is how water at -0.5 comes to -0.1. At reads one
 * distance back out of the light's table.
 */
using System.Numerics;
using System.Xml.Linq;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Toybox;
using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Engine.Tests.Toybox;

public class SceneryTests
{
    static readonly Vector4 area = new(0, 0, 0, 4);

    [Fact]
    public void The_light_knows_how_near_the_scenery_is()
    {
        // The floor's top lies at y 0 and the box's side at x 0.5, so the points are 0.6 above the
        // floor, 0.3 beside the box, and too far from both to count beyond Farthest.
        var light = Draw([Piece("<box size='8 0.2 8' felt='FFFFFF'/>", new(0, -0.1f, 0)), Piece("<box size='1 2 1' felt='FFFFFF'/>", new(0, 1, 0))]).Baked!;
        Assert.Equal(0.6f, At(light, new(2, 0.6f, 2)), 0.02f);
        Assert.Equal(0.3f, At(light, new(0.8f, 0.6f, 0)), 0.02f);
        Assert.Equal(BakedLight.Farthest, At(light, new(2, 2.8f, 2)), 0.02f);
    }

    [Fact]
    public void Water_mirrors_where_the_flood_has_carried_it()
    {
        var flood = new Mover("flood", Matrix4x4.Identity, [], Even: false);
        var water = Piece("<pool size='4 0.04 4' lacquer='1FB4CC' and='8FEBF0'/>", new(0, -0.5f, 0)) with { Mover = flood };
        Assert.Equal(-0.1f, Draw([water], flood).Mirror!.Value.Translation.Y, 0.001f);
        Assert.Null(Draw([]).Mirror);
    }

    static Piece Piece(string element, Vector3 at) => new(XElement.Parse(element), Matrix4x4.CreateTranslation(at), null);

    static DrawList Draw(Piece[] pieces, params Mover[] movers)
    {
        Toys.Register();
        var list = new DrawList { Waits = true };
        AssetFiles.Load<ISceneryMaker>("Arenas")!.Make(pieces, movers, area).AddTo(list, [.. movers.Select(_ => Matrix4x4.CreateTranslation(0, 0.4f, 0))]);
        return list;
    }

    static float At(BakedLight light, Vector3 place)
    {
        Vector3 cell = (place - light.Low) / BakedLight.Cell;
        int x = (int)MathF.Round(cell.X), layer = (int)MathF.Round(cell.Y), z = (int)MathF.Round(cell.Z);
        // Layers lie as squares of Side by Side cells, Columns of them in a row: layer Columns + 1
        // is the second square of the second row.
        int row = layer / BakedLight.Columns * light.Side + z, column = layer % BakedLight.Columns * light.Side + x;
        return light.Distances![row * light.Width + column] / 255f * BakedLight.Farthest;
    }
}
