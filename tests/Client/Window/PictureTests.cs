/*
 * Draws small scenes in a hidden window of 320 by 180 and judges them by a few pixels, or by the
 * vertex colours of a toy. Two tests run once for each quality name and let Shoot draw the scene,
 * save it and decode the file. The third keeps one window open over three draws, since it is about
 * what stays from one draw to the next. Each needs a display, and registers the toys before it
 * puts any into the scene.
 */
using System.Numerics;
using Knockabout.Client.Tools;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Toybox;
using Knockabout.Window;
using SkiaSharp;

namespace Knockabout.Client.Tests.Window;

public class PictureTests : FreshGame
{
    const int Width = 320, Height = 180;

    /// <summary>
    /// These are names of static fields of Quality, which the tests look up by reflection: a name
    /// without such a field ends in a null reference.
    /// </summary>
    public static TheoryData<string> Qualities => ["Low", "Medium", "High", "Picture"];

    /// <summary>A mirrored world, a dead shader or an empty list: all of it shows here.</summary>
    [Theory]
    [MemberData(nameof(Qualities))]
    public void A_red_box_on_the_left_and_a_blue_one_on_the_right_are_seen_there(string quality)
    {
        Assert.SkipUnless(Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 }, "there is no display");
        Toys.Register();
        SceneTree.Create("camera").Add<Camera>().Position = new(0, 0.5f, -5);
        Put("props/power-box-1", -1);
        Put("props/power-box-6", 1);

        using var picture = Shoot((Quality)typeof(Quality).GetField(quality)!.GetValue(null)!);

        // The columns are 92, 160 and 227 of 320, so the outer two lie about equally far from the
        // middle, one on each box.
        var (left, middle, right) = (picture.GetPixel(Width * 29 / 100, Height / 2), picture.GetPixel(Width / 2, Height / 2), picture.GetPixel(Width * 71 / 100, Height / 2));
        Assert.True(left.Red > left.Blue + 60, $"left {left}");
        Assert.True(right.Blue > right.Red + 60, $"right {right}");
        Assert.True(middle.Blue > 200, $"sky between them {middle}");
    }

    [Theory]
    [MemberData(nameof(Qualities))]
    public void A_puppet_that_shines_is_seen_through_the_box_before_it(string quality)
    {
        Assert.SkipUnless(Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 }, "there is no display");
        Toys.Register();
        SceneTree.Create("camera").Add<Camera>().Position = new(0, 0.5f, -5);
        Put("props/power-box-6", 0);
        var puppet = SceneTree.Create("puppet").Add<PuppetView>(); // a fox, orange behind blue
        // Seen from z = -5, the box at 0 covers the puppet at 2, so orange in the middle can only
        // come through the box.
        puppet.Position = new(0, -0.4f, 2);

        Assert.False(IsOrange());
        puppet.Shine = 0.8f;
        Assert.True(IsOrange());
        // Shine is still 0.8, so only ShinesFrom can make the middle blue again.
        puppet.ShinesFrom = 0.9f;
        Assert.False(IsOrange(), "what stands nearer stays before it");

        bool IsOrange()
        {
            using var picture = Shoot((Quality)typeof(Quality).GetField(quality)!.GetValue(null)!);
            var middle = picture.GetPixel(Width / 2, Height / 2);
            return middle.Red > middle.Blue;
        }
    }

    [Fact]
    public void A_thing_wears_what_another_camera_sees_once_for_each_wish()
    {
        Assert.SkipUnless(Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 }, "there is no display");
        Toys.Register();
        var other = SceneTree.Create("other").Add<Camera>();
        other.Position = new(20, 0.5f, -5);
        SceneTree.Create("camera").Add<Camera>().Position = new(0, 0.5f, -5);
        Put("props/power-box-1", 20);
        Put("props/shield", 0);
        // RedPart finds the shield by this name; no other line here ties it to the copying object.
        SceneTree.FindObject("props/shield")!.Name = "CopyNpc";
        var copying = SceneTree.Create("copying").Add<CreateRT>(c => (c.shotCam, c.GrabPass) = (other, true));

        using var window = new GameWindow("Test", Width, Height, isHidden: true) { Quality = Quality.Low };
        Draw();
        Assert.InRange(RedPart(), 0.05f, 0.9f);
        // Half a turn takes the red box out of the other camera's sight. The next draw must still
        // show red, as nobody has wished for a new copy; only after GrabPass is set again does the
        // red go.
        other.Rotation = Quaternion.CreateFromYawPitchRoll(MathF.PI, 0, 0);
        Draw();
        Assert.InRange(RedPart(), 0.05f, 0.9f);
        copying.GrabPass = true;
        Draw();
        Assert.Equal(0, RedPart());

        void Draw()
        {
            Loop.Tick();
            window.Draw(1, waits: true);
        }

        static float RedPart()
        {
            // The copy is read from the colours of the shield's vertices, not from pixels. With 50
            // clearly red ones among 200 the part is 0.25, within the 0.05 to 0.9 that stand for a
            // picture with the box in it.
            var colours = SceneTree.FindObject("CopyNpc")!.Get<ToyView>()!.Toy!.Body.Mesh.Vertices.Select(vertex => vertex.Colour).ToList();
            return (float)colours.Count(colour => colour.R > colour.B + 60 && colour.R > colour.G + 60) / colours.Count;
        }
    }

    static void Put(string toy, float x) => SceneTree.Create(toy).Add<ToyView>(v => v.toy = toy).Position = new Vector3(x, 0, 0);

    static SKBitmap Shoot(Quality quality)
    {
        // This call already creates an empty file, and the picture goes into a second one with
        // .png added, so both are deleted.
        var file = Path.GetTempFileName();
        try
        {
            using var window = new GameWindow("Test", Width, Height, isHidden: true) { Quality = quality };
            window.Draw(1, waits: true);
            window.Save(file + ".png");
            return SKBitmap.Decode(file + ".png");
        }
        finally
        {
            File.Delete(file);
            File.Delete(file + ".png");
        }
    }
}
