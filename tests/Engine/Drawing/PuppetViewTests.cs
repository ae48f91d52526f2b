/*
 * Follows which mesh a PuppetView shows while the puppet for its new look is still being made.
 * Tailor makes a Doll for each look, and one with a hat adds nothing to the list until isHatMade
 * is set, like a mesh that isn't ready.
 */
using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Tests.Drawing;

public class PuppetViewTests : FreshGame
{
    static readonly Mesh bare = new([], []), hatted = new([], []);

    static bool isHatMade;

    /// <summary>The stage was empty while the head below the hat was made.</summary>
    [Fact]
    public void Who_puts_on_a_hat_stands_there_without_it_until_it_is_made()
    {
        isHatMade = false;
        Engine.Assets.Assets.Register<IPuppetMaker>("Puppets", _ => new Tailor());
        Engine.Assets.Assets.Forget();
        var view = SceneTree.Create("Rusk").Add<PuppetView>();
        Assert.Equal(bare, Seen());
        // The second time, the puppet that is replaced has itself nothing to show yet, and the
        // bare one must still be seen.
        for (int time = 0; time < 2; time++) view.Look = view.Look with { Things = [new("hat")] };
        Assert.Equal(bare, Seen());
        isHatMade = true;
        Assert.Equal(hatted, Seen());
        isHatMade = false;
        // This is somebody else, so the old puppet must not be shown in the meantime.
        view.Look = PuppetLook.Of("Mochi") with { Things = [new("hat")] };
        Assert.Null(Seen());

        Mesh? Seen()
        {
            var list = new DrawList();
            view.AddTo(list, 1);
            // An empty list gives null, and two items throw, so old and new can't both be drawn
            // unnoticed.
            return list.Items.SingleOrDefault().Mesh;
        }
    }

    sealed class Tailor : IPuppetMaker
    {
        public IPuppet Make(PuppetLook look) => new Doll(HasHat: look.Things.Any());
    }

    sealed record Doll(bool HasHat) : IPuppet
    {
        public void AddTo(DrawList list, Pose pose, Mood mood)
        {
            if (!HasHat || isHatMade) list.Add(HasHat ? hatted : bare, Matrix4x4.Identity);
        }

        public Matrix4x4 PlaceOf(string prop, Pose pose, bool isLeft) => Matrix4x4.Identity;
    }
}
