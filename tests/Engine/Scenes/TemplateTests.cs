/*
 * Builds objects from XML through ObjectDialect and checks the fields, references and log lines
 * that result. Build takes the steps a template needs: read the elements, finish the references,
 * then add the object to the tree. TemplateSample supplies the fields, and attributes name them
 * without a leading underscore, so push sets _push.
 */
using System.Numerics;
using System.Xml.Linq;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Tests.Scenes;

/// <summary>A component with every kind of field that templates set.</summary>
public sealed class TemplateSample : Component
{
    public float speed = 1;
    public Vector3 _push;
    public string[] words = [];
    public SceneObject _muzzle = null!;
    public TemplateSample? partner;
    public SceneObject?[] lamps = [];
}

public sealed class TemplateTests : FreshGame
{
    /// <summary>
    /// There is no lamp1, so the array for lamps must keep a gap at index 1. Other stands behind
    /// the attribute that refers to it and has a muzzle of its own, so the nearest one has to win.
    /// </summary>
    const string Gun = """
        <object name="Gun" at="0 1 0">
          <TemplateSample speed="2.5" push="1 2 3" words="a b" partner="Other"/>
          <object name="muzzle" at="0 0 .5"/>
          <object name="lamp0"/><object name="lamp2"/>
          <object name="Other"><TemplateSample/><object name="muzzle"/></object>
        </object>
        """;

    static SceneObject Build(string xml)
    {
        var build = new TemplateBuild("test");
        // SetLineInfo keeps the line numbers that the messages about mistakes quote.
        var made = new ObjectDialect().Build(XElement.Parse(xml, LoadOptions.SetLineInfo), build);
        build.Finish(made);
        SceneTree.Add(made);
        return made;
    }

    [Fact]
    public void Fields_are_set_from_attributes_and_from_the_nearest_names()
    {
        var gun = Build(Gun);
        var sample = gun.Get<TemplateSample>()!;
        Assert.Equal(2.5f, sample.speed);
        Assert.Equal(new Vector3(1, 2, 3), sample._push);
        Assert.Equal(["a", "b"], sample.words);
        Assert.Same(gun.Find("muzzle"), sample._muzzle);
        Assert.Same(gun.Find("Other/muzzle"), sample.partner!._muzzle);
        Assert.Equal([gun.Find("lamp0"), null, gun.Find("lamp2")], sample.lamps);
    }

    [Fact]
    public void A_clone_points_at_its_own_parts()
    {
        var gun = Build(Gun);
        // Changed after the build, so a copy that shows 7 was taken from the live object and not
        // read from the XML again.
        gun.Get<TemplateSample>()!.speed = 7;
        var copy = Templates.Clone(gun);
        var sample = copy.Get<TemplateSample>()!;
        Assert.Equal(7, sample.speed);
        Assert.Same(copy.Find("muzzle"), sample._muzzle);
        Assert.Same(copy.Find("Other")!.Get<TemplateSample>(), sample.partner);
        Assert.Same(copy.Find("lamp2"), sample.lamps[2]);
    }

    /// <summary>One of them in a pack's scene ended every match there.</summary>
    [Theory]
    [InlineData("scale=\"NaN\"")]
    [InlineData("at=\"0 Infinity 0\"")]
    [InlineData("scale=\"1 1e30 1\"")]
    public void What_is_no_place_or_size_is_left_out(string attribute)
    {
        var thing = Build($"<object name=\"Crate\" {attribute}/>");
        // 1e30 is a finite number and still refused as a size; the object itself is made, with the
        // default place and scale.
        Assert.Equal((Vector3.Zero, Vector3.One), (thing.LocalPosition, thing.LocalScale));
    }

    [Fact]
    public void A_mistake_in_a_file_costs_one_line_and_nothing_else()
    {
        var lines = new List<string>();
        void Note(string line, bool isError) => lines.Add(line);
        Log.Written += Note;
        var thing = Build("""
            <object name="Broken">
              <Nobody/>
              <TemplateSample speed="fast" weight="3" partner="gone"/>
              <object name="whole" at="1 2"/>
            </object>
            """);
        Log.Written -= Note;
        Assert.Equal(1, thing.Get<TemplateSample>()!.speed);
        Assert.NotNull(thing.Find("whole"));
        Assert.Equal(["test.xml:2", "test.xml:3", "test.xml:3", "test.xml:4", "test.xml:3"], lines.Select(l => l[..10]));
    }
}
