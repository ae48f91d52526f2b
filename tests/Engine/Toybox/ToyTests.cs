/*
 * Holds the toy box against the data that names its contents: tables, templates and icon paths
 * must lead to toys, puppets, portraits and effects that can be loaded. Other tests look at the
 * made meshes themselves, through the items a puppet adds to a DrawList or through a toy's body.
 * The constructor runs before each test case, registers the toys and makes the asset store forget,
 * so that no case leans on what another has loaded. Cells supplies the table values, without
 * repeats, and leaves out empty texts and rows that lack the column.
 */
using System.Numerics;
using System.Text.Json;
using System.Xml.Linq;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Drawing;
using Knockabout.Toybox;
using Knockabout.Toybox.Icons;
using Knockabout.Toybox.Props;
using Knockabout.Toybox.Puppets;
using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Engine.Tests.Toybox;

public class ToyTests
{
    public ToyTests()
    {
        Toys.Register();
        AssetFiles.Forget();
    }

    [Fact]
    public void Whatever_the_tables_dress_puppets_in_can_be_worn()
    {
        var maker = AssetFiles.Load<IPuppetMaker>("Puppets")!;
        foreach (var path in Cells("RoleSkin", "skinPath"))
        {
            // The second part of the path picks the slot: "Puppets/Heads/..." fills Head, and a
            // folder without a case of its own, such as Things, is worn as a thing. The rest of
            // the look keeps its defaults, so a failure points to this path.
            var look = path.Split('/')[1] switch
            {
                "Heads" => new PuppetLook { Head = path },
                "Fur" => new PuppetLook { Fur = path },
                "Tops" => new PuppetLook { Top = path },
                "Bottoms" => new PuppetLook { Bottom = path },
                _ => new PuppetLook { Things = [new WornThing(path)] },
            };
            var list = new DrawList { Waits = true, HasCoarsePuppets = true };

            maker.Make(look).AddTo(list, PoseBook.Find("Stand").Make());

            Assert.True(list.Items.Count >= 4 && list.Items.TrueForAll(i => i.Mesh.Triangles > 0), path);
        }
    }

    [Fact]
    public void A_coarse_puppet_throws_the_shadow_as_soon_as_it_is_made()
    {
        var (puppet, pose) = (AssetFiles.Load<IPuppetMaker>("Puppets")!.Make(new PuppetLook()), PoseBook.Find("Stand").Make());
        // This first drawing waits, so the meshes exist before the two lists below are filled.
        // Only then is it fair to ask the list without Waits for its three shades.
        puppet.AddTo(new DrawList { Waits = true }, pose);
        var (first, later) = (new DrawList { HasCoarseShades = true }, new DrawList { HasCoarseShades = true, Waits = true });
        foreach (var list in new[] { first, later })
        {
            puppet.AddTo(list, pose);
            Assert.Equal(3, list.Items.Count(item => item.Shade is not null));
        }
        // Three shades alone would also be there if the fine meshes threw them; the shades must
        // have less than half the triangles of what is seen.
        Assert.True(later.Items.Sum(item => item.Shade?.Triangles ?? 0) < later.Items.Sum(item => item.Mesh.Triangles) / 2);
    }

    /// <summary>A quicker machine was found in the middle of a fight, and nobody had a body for seconds.</summary>
    [Fact]
    public void A_coarse_puppet_stays_until_the_fine_one_is_made()
    {
        var (puppet, pose) = (AssetFiles.Load<IPuppetMaker>("Puppets")!.Make(new PuppetLook()), PoseBook.Find("Stand").Make());
        // Meshes made by earlier tests may still be there. Unless they are forgotten, the last
        // list could be filled with a fine puppet and the test would prove nothing.
        foreach (var made in Perishable.Made.OfType<Perishable<Mesh>>()) made.Forget();
        puppet.AddTo(new DrawList { Waits = true, HasCoarsePuppets = true }, pose);
        // This list neither waits nor asks for coarse puppets, so whatever it gets has to be there
        // already, from the drawing before.
        var next = new DrawList();
        puppet.AddTo(next, pose);
        Assert.NotEmpty(next.Items);
    }

    [Fact]
    public void Glasses_sit_on_eyes_however_far_they_are_apart()
    {
        // High.X is the right edge of the glasses' mesh; times the fitted scale it must reach the
        // middle of the eye and may pass it by at most 0.3.
        float WidthOn(Species species) => Fitting.BodyOf(Spectacles.Round, species).Mesh.High.X * Fitting.Of(Spectacles.Round, species).Scale;
        foreach (var species in new[] { Cast.Rusk, Cast.Shabao }) Assert.InRange(WidthOn(species), species.Face.Eye.X, species.Face.Eye.X + 0.3f);
    }

    [Theory]
    [InlineData("RoleSkin", "skinIcon")]
    [InlineData("Role", "roleIcon")]
    [InlineData("Role", "rolePortrait")]
    [InlineData("Role", "roleFullBodyIcon")]
    public void Each_picture_that_a_table_names_can_be_taken(string table, string column)
    {
        foreach (var path in Cells(table, column)) Assert.True(AssetFiles.Load<Portrait>(path) is not null, path);
    }

    /// <summary>It once was written to wherever a pack's table said, also over other pictures.</summary>
    [Theory]
    [InlineData("heads/../../../../Rusk")]
    [InlineData("props/../heads/bomb")]
    public void No_picture_is_kept_elsewhere(string path) => Assert.Null(AssetFiles.Load<Portrait>(path));

    /// <summary>The shop's chef had no hat, and nobody saw what else comes with the raincoat.</summary>
    [Fact]
    public void The_picture_of_an_outfit_shows_all_that_comes_with_it() =>
        Assert.Equal(Cells("RoleSkin", "skinPath", of: "roleskin_suit").Where(path => path.StartsWith("Puppets/Things/", StringComparison.Ordinal)),
            Outfits.All.Select(outfit => $"Puppets/Things/{outfit.Thing}"));

    [Fact]
    public void Templates_show_only_what_the_toy_box_has()
    {
        foreach (var file in Directory.EnumerateFiles(AssetFiles.Folder, "*.xml", SearchOption.AllDirectories))
        {
            var root = XElement.Load(file);
            foreach (var toy in root.DescendantsAndSelf().Attributes("toy")) Assert.True(AssetFiles.Load<Toy>(toy.Value) is not null, $"{file}: {toy}");
            // Effects are named in two ways: by the effect attribute of an EffectView, which may
            // be the root itself, and by the use attribute of an effect element below the root.
            var effects = root.DescendantsAndSelf("EffectView").Attributes("effect").Concat(root.Descendants("effect").Attributes("use"));
            foreach (var effect in effects) Assert.True(AssetFiles.Load<Effect>("Effects/" + effect.Value) is not null, $"{file}: {effect}");
        }
    }

    /// <summary>A window leaves out what turns its back: one mirrored mesh, and one looks into it.</summary>
    [Theory]
    [InlineData("props/bomb")]
    [InlineData("props/toy-bike")]
    [InlineData("props/fish")]
    [InlineData("props/power-box-3")]
    public void Toys_show_their_outside(string path)
    {
        var mesh = AssetFiles.Load<Toy>(path)!.Body.Mesh;
        int outside = 0;
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            var (a, b, c) = (mesh.Vertices[mesh.Indices[i]], mesh.Vertices[mesh.Indices[i + 1]], mesh.Vertices[mesh.Indices[i + 2]]);
            // A front face runs clockwise, so its cross product points against its normals. With a
            // (0,0,0), b (0,1,0), c (1,0,0) the cross is (0,0,-1); normals of (0,0,1) give -3,
            // which counts as outside. Triangles without area give 0 and count too, and two in a
            // hundred may be wrong.
            if (Vector3.Dot(Vector3.Cross(b.Position - a.Position, c.Position - a.Position), a.Normal + b.Normal + c.Normal) <= 0) outside++;
        }
        Assert.True(outside > mesh.Triangles * 0.98f, $"{outside} of {mesh.Triangles}");
    }

    [Fact]
    public void A_thing_for_the_hand_is_in_the_right_one()
    {
        var look = PuppetLook.Of("Rusk") with { Things = [new("Puppets/Things/lollipop"), new("Puppets/Things/balloon") { IsLeft = true }] };
        var list = new DrawList { Waits = true };
        AssetFiles.Load<IPuppetMaker>("Puppets")!.Make(look).AddTo(list, PoseBook.Find("Stand").Make());

        // A bone takes three rows, and the W of its first row is its shift along X. The right hand
        // is on the positive side.
        float PlaceOf(int item) => list.BoneRows[list.Items[item].FirstBone * 3].W;
        // Items 4 and 5 are the lollipop and the balloon, in the order of Things, behind four
        // items of the puppet itself. If the puppet's body is split into more or fewer items,
        // these numbers must follow.
        Assert.True(PlaceOf(4) > 0.2f && PlaceOf(5) < -0.2f);
    }

    /// <summary>On a slow machine drawings fill the cards until the pictures are there: not six times the same bear.</summary>
    [Fact]
    public void Whoever_is_glad_looks_like_itself_before_the_picture_is_there() =>
        Assert.Equal(IconBook.Find("heads/Mochi"), IconBook.Find("bodies/Mochi-glad"));

    /// <summary>On a slow machine the button of whoever held a gun showed a chest, which they tried to open.</summary>
    [Fact]
    public void Only_chests_look_like_one_before_their_picture_is_there()
    {
        var chest = IconBook.Find("Chest");
        // The check goes both ways: names that end in "chest" must get the chest's drawing, and
        // the others must not.
        Assert.All(AllProps.All, prop => Assert.Equal(prop.Name.EndsWith("chest", StringComparison.Ordinal), IconBook.Find("props/" + prop.Name) == chest));
    }

    /// <param name="of">A kind of clothes.</param>
    static IEnumerable<string> Cells(string table, string column, string? of = null) =>
        JsonDocument.Parse(AssetFiles.Text("StaticData/" + table, ".json")!).RootElement.EnumerateArray()
            .Where(row => of is null || row.GetProperty("skinType").GetString() == of)
            .Select(row => row.TryGetProperty(column, out var cell) ? cell.GetString()! : "").Where(text => text != "").Distinct();
}
