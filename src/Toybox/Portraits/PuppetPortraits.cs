using System.Numerics;
using Knockabout.Toybox.Puppets;

namespace Knockabout.Toybox.Portraits;

/// <summary>Puppets on a clear ground: heads for avatars, whole ones for wardrobe and shop, clothes alone.</summary>
static class PuppetPortraits
{
    const string Glad = "-glad", Cross = "-cross";

    static readonly View wholeBody = new(new(0.03f, 1.39f, 9), new(0.03f, 0.97f, 0), 14.6f);

    /// <summary>With room for an umbrella on the right.</summary>
    static readonly View fullHand = new(new(0.22f, 1.39f, 9), new(0.22f, 0.97f, 0), 14.6f);

    /// <summary>Head and shoulders.</summary>
    /// <param name="name">"Rusk", "Rusk-dyed", or "Rusk-cross", who looks angry.</param>
    public static Portrait Head(string path, string name)
    {
        var (who, mood) = name.EndsWith(Cross, StringComparison.Ordinal) ? (name[..^Cross.Length], Mood.Angry) : (name, Mood.Normal);
        var fur = Fur.Find(who);
        return Studio.Portrait(path, 512, 512, () =>
            Studio.Scene(list => new Puppet(PuppetLook.Of(who)).AddTo(list, Pose("Portrait", -14), mood), Close(fur.Head), new(0, 1.2f, 0, 1.2f)));
    }

    /// <param name="name">"Rusk", "Rusk-dyed", or "Rusk-glad", who cheers.</param>
    public static Portrait Body(string path, string name)
    {
        bool isGlad = name.EndsWith(Glad, StringComparison.Ordinal);
        return isGlad ? Whole(path, PuppetLook.Of(name[..^Glad.Length]), Pose("Cheer", -8), Mood.Laughing) : Whole(path, PuppetLook.Of(name), Pose("Greet", -12));
    }

    /// <summary>A moment of a dance, by its pose: moves/Mochi/Bow is Mochi's bow, moves/Bow is anybody's, and Rusk shows it.</summary>
    public static Portrait Move(string path)
    {
        var words = path.Split('/');
        return Whole(path, PuppetLook.Of(words.Length > 2 ? words[^2] : "Rusk"), Pose(words[^1], 0), Mood.Laughing);
    }

    /// <summary>The bear shows it, with all that belongs to it.</summary>
    public static Portrait Outfit(string path, string name)
    {
        var outfit = Array.Find(Outfits.All, one => one.Name == name) ?? throw new KeyNotFoundException($"No outfit is called {name}.");
        var look = PuppetLook.Of("Bramble") with { Top = name, Bottom = name, Things = [new(outfit.Thing) { IsLeft = true }] };
        return Whole(path, look, Pose("Greet", -12), view: Things.Find(outfit.Thing).Slot == Slot.Hand ? fullHand : wholeBody);
    }

    public static Portrait Top(string path, string name) =>
        Clothes(path, wearer => Wardrobe.Top(wearer, name, isDyed: false, isCoarse: false), name, new(new(-0.02f, 1.0f, 6), new(-0.02f, 0.82f, 0), 11));

    public static Portrait Bottom(string path, string name) =>
        Clothes(path, wearer => Wardrobe.Bottom(wearer, name, isDyed: false, isCoarse: false), name, new(new(0, 0.6f, 6), new(0, 0.36f, 0), 7.8f));

    static Portrait Whole(string path, PuppetLook look, Pose pose, Mood mood = Mood.Normal, View? view = null)
    {
        var puppet = new Puppet(look);
        return Studio.Portrait(path, 720, 870, () => Studio.Scene(list => puppet.AddTo(list, pose, mood), view ?? wholeBody, new(0, 0.9f, 0, 1.6f)));
    }

    static Portrait Clothes(string path, Func<Species, Model> cut, string name, View view) => Studio.Portrait(path, 256, 256, () =>
    {
        var wearer = Array.Find(Cast.All, species => species.Name == name) ?? Cast.Bramble;
        return Studio.Scene(list =>
        {
            Span<Matrix4x4> bones = stackalloc Matrix4x4[Rig.Count];
            Pose("Greet", -12).FillSkinBones(bones);
            list.Add(Standing.Moving, bones, cut(wearer).Mesh);
        }, view, new(0, 0.7f, 0, 1.2f));
    });

    static Pose Pose(string name, float yaw) => PoseBook.Find(name).At(default, yaw + 180).Make();

    /// <summary>From the chest to the tips of the ears, and wide enough for them.</summary>
    static View Close(Species species)
    {
        const float Low = 0.92f, Distance = 7;
        Vector3[] ends = [.. species.Head.Select(lump => lump.Bounds(0.03f)).SelectMany(bounds => new[] { bounds.Low, bounds.High })];
        float high = ends.Max(end => end.Y), side = ends.Max(end => MathF.Abs(end.X));
        float half = MathF.Max((high - Low) / 2, MathF.Min(side + 0.03f, 0.66f)), middle = (Low + high) / 2;
        return new(new(0, middle + 0.2f, Distance), new(0, middle, 0), Studio.AngleFor(half, Distance));
    }
}
