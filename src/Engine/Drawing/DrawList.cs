using System.Numerics;

namespace Knockabout.Engine.Drawing;

/// <summary>How a thing takes part in the shadows.</summary>
public enum Standing
{
    Moving,

    /// <summary>Never moves, so its shadow is kept.</summary>
    Still,

    /// <summary>Too far away to throw a shadow on anything.</summary>
    Far,
}

/// <summary>What one picture shows: meshes, the bones that place them, and effects. Its memory is used again for the next.</summary>
public sealed partial class DrawList
{
    /// <param name="Shade">What throws its shadow, if anything does.</param>
    public readonly record struct Item(Mesh Mesh, int FirstBone, int BoneCount, Standing Standing, Tint Tint, Mesh? Shade);

    /// <summary>An effect at one moment and place.</summary>
    /// <param name="Time">Seconds since it began.</param>
    /// <param name="Velocity">Speed of what carries it; trails lie along it.</param>
    public readonly record struct Show(Effect Effect, Matrix4x4 Place, float Time, float Seed, Vector3 Velocity)
    {
        /// <summary>Where the places of its skin begin in the SkinRows, or -1.</summary>
        public int FirstSkinRow { get; init; } = -1;
    }

    /// <summary>A line around all that a row of items shows together.</summary>
    /// <param name="Colour">Linear.</param>
    public readonly record struct Outline(int FirstItem, int Count, Vector3 Colour);

    /// <summary>Three rows a bone, as the shader takes them.</summary>
    public List<Vector4> BoneRows { get; } = [];
    public List<Item> Items { get; } = [];
    public List<Show> Shows { get; } = [];
    public List<Outline> Outlines { get; } = [];

    /// <summary>Tells one set of still things from another.</summary>
    public int StillSet { get; private set; }

    /// <summary>A picture that is kept waits for what is still being made; a frame leaves it out.</summary>
    public bool Waits { get; set; }

    /// <summary>Puppets with a third of the triangles, for slow machines.</summary>
    public bool HasCoarsePuppets { get; set; }

    /// <summary>The same for their shadows, which are coarse enough there that nobody sees it.</summary>
    public bool HasCoarseShades { get; set; }

    /// <summary>Lies over all that is added next.</summary>
    public Tint Tint { get; set; }

    public bool HasTints { get; private set; }

    /// <summary>The light of the arena's corners; none where there is no arena.</summary>
    public BakedLight? Baked { get; set; }

    /// <summary>The way from the world to where that light was baked: the ground of some arenas moves as a whole.</summary>
    public Matrix4x4 ToBaked { get; set; } = Matrix4x4.Identity;

    /// <summary>Where water lies that mirrors what is above it; its y is up.</summary>
    public Matrix4x4? Mirror { get; set; }

    public void Clear()
    {
        (Tint, HasTints, Baked, ToBaked, Mirror) = (default, false, null, Matrix4x4.Identity, null);
        BoneRows.Clear();
        SkinRows.Clear();
        Items.Clear();
        Shows.Clear();
        Outlines.Clear();
        StillSet = 0;
    }

    /// <summary>Null while the mesh is being made, unless this picture waits for it.</summary>
    public Mesh? Take(Model model) => Waits ? model.Mesh : model.Ready;

    public void Add(Model model, in Matrix4x4 place)
    {
        if (Take(model) is { } mesh) Add(mesh, place);
    }

    public void Add(Mesh mesh, in Matrix4x4 place, Standing standing = Standing.Moving) => Add(standing, [place], mesh);

    /// <param name="standing">Still things must not change their bones.</param>
    public void Add(Standing standing, ReadOnlySpan<Matrix4x4> bones, params ReadOnlySpan<Mesh> meshes)
    {
        int first = AddBones(bones);
        foreach (var mesh in meshes)
        {
            Items.Add(new(mesh, first, bones.Length, standing, Tint, mesh));
            if (standing == Standing.Still) StillSet = HashCode.Combine(StillSet, mesh);
        }
    }

    /// <summary>Moving things whose shadows others throw for them.</summary>
    public void Add(ReadOnlySpan<Matrix4x4> bones, params ReadOnlySpan<(Mesh Mesh, Mesh? Shade)> pairs)
    {
        int first = AddBones(bones);
        foreach (var (mesh, shade) in pairs) Items.Add(new(mesh, first, bones.Length, Standing.Moving, Tint, shade));
    }

    public void Add(Effect effect, in Matrix4x4 place, float time, float seed = 0, Vector3 velocity = default) =>
        Shows.Add(new(effect, place, time, seed, velocity));

    /// <summary>Shows what came last once more, through whatever stands before it.</summary>
    /// <param name="strength">Nearly 1 as if nothing stood there.</param>
    /// <param name="from">The part of the way from the camera behind which things are seen through.</param>
    public void ShineThrough(int firstItem, float strength, float from)
    {
        for (int i = firstItem, end = Items.Count; i < end; i++)
            Items.Add(Items[i] with { Tint = Items[i].Tint with { Clearness = 1 - strength, ShinesFrom = from }, Shade = null });
        HasTints = true;
    }

    int AddBones(ReadOnlySpan<Matrix4x4> bones)
    {
        int first = BoneRows.Count / 3;
        foreach (ref readonly var m in bones)
        {
            BoneRows.Add(new(m.M11, m.M21, m.M31, m.M41));
            BoneRows.Add(new(m.M12, m.M22, m.M32, m.M42));
            BoneRows.Add(new(m.M13, m.M23, m.M33, m.M43));
        }
        HasTints |= Tint != default;
        return first;
    }
}
