using System.Numerics;
using Knockabout.Engine.Scenes;
using AssetFiles = Knockabout.Engine.Assets.Assets;

namespace Knockabout.Engine.Drawing;

/// <summary>
/// Shows a dressed puppet: one whose parts are bodies follows them, any other stands where its object is, in a pose
/// that somebody makes up.
/// </summary>
public sealed class PuppetView : Visual
{
    /// <summary>Who it is, in its own clothes; whoever dresses it sets the <see cref="Look"/>.</summary>
    public string puppet = "Rusk";

    /// <summary>Paths of what it has on besides.</summary>
    public string[] wears = [];

    public Mood mood;

    /// <summary>How it stands if it has no bodies, from the <see cref="PoseBook"/>.</summary>
    public string pose = "Stand";

    /// <summary>Legs, trunk and head come first; the face stays free.</summary>
    const int BodyMeshes = 3;

    readonly LivePose live = new();
    readonly Pose posed = new();
    PuppetLook? look;
    IPuppet? dressed;

    /// <summary>In what it had on, for as long as something new is still being made: else nobody would stand there.</summary>
    IPuppet? before;

    PoseMaker? stance;
    IDisposable? ticks;

    public PuppetLook Look
    {
        get => look ??= PuppetLook.Of(puppet) with { Things = [.. wears.Select(path => new WornThing(path))] };
        set
        {
            before = value.Fur == look?.Fur ? before ?? dressed : null; // nobody is somebody else meanwhile
            (look, dressed) = (value, null);
        }
    }

    public Mood Mood { get => mood; set => mood = value; }

    /// <summary>Ice, soot, stone, or nearly nothing to see.</summary>
    public Tint Tint { get; set; }

    /// <summary>The colour of a line around it, linear; none for most.</summary>
    public Vector3? Outline { get; set; }

    /// <summary>How well it is seen through what stands before it: not at all, or up to nearly 1.</summary>
    public float Shine { get; set; }

    /// <summary>The part of the way from the camera on which things go on hiding it: only what comes behind is seen through.</summary>
    public float ShinesFrom { get; set; } = 0.5f;

    /// <summary>Rises from its skin: flames, frost, hair on end. Null for most.</summary>
    public Effect? OnSkin { get; set; }

    /// <summary>While hands hold something, arms are drawn exactly where their bodies are.</summary>
    public bool IsHolding { get; set; }

    /// <summary>Ice and stone: no ear swings, and nothing is pressed flat.</summary>
    public bool IsStiff { get; set; }

    /// <summary>For puppets without bodies, whose feet are at their object's origin.</summary>
    public PoseMaker Stance { get => stance ??= PoseBook.Find(pose); set => stance = value; }

    /// <summary>Names the object that carries a part, and the turn from that object's axes to those of the standing puppet. Tail and ears swing by themselves.</summary>
    public void Attach(Bone bone, SceneObject body, Quaternion? turn = null) => live.Attach(bone, new(body, turn ?? Quaternion.Identity));

    /// <summary>Where a prop is while this puppet wears it, from the prop's own origin to the world.</summary>
    public Matrix4x4 PlaceOf(string prop, bool isLeft, float blend) =>
        Dressed?.PlaceOf(prop, live.IsComplete ? LivePoseAt(blend) : PoseAt(blend), isLeft) ?? Owner.DrawnMatrix(blend);

    IPuppet? Dressed => dressed ??= AssetFiles.Load<IPuppetMaker>("Puppets")?.Make(Look);

    protected override void OnDisable()
    {
        base.OnDisable();
        ticks?.Dispose();
        ticks = null;
    }

    protected internal override void AddTo(DrawList list, float blend)
    {
        int first = list.Items.Count;
        list.Tint = Tint;
        var stands = live.IsComplete ? LivePoseAt(blend) : PoseAt(blend);
        Dressed?.AddTo(list, stands, Mood);
        if (list.Items.Count > first) before = null;
        else before?.AddTo(list, stands, Mood);
        list.Tint = default;
        if (Outline is { } colour && Tint.Clearness == 0) list.Outlines.Add(new(first, list.Items.Count - first, colour));
        if (Shine > 0 && Tint.Clearness == 0) list.ShineThrough(first, Shine, ShinesFrom);
        if (OnSkin is not null && list.Items.Count >= first + BodyMeshes) list.AddOnSkin(OnSkin, first, BodyMeshes, Matrix4x4.Identity, Clock.Beat, Owner.Id % 97);
    }

    /// <summary>Follows its bodies from the first picture on.</summary>
    Pose LivePoseAt(float blend)
    {
        if (ticks is null)
        {
            live.Snap();
            ticks = Loop.Add(Phase.End, () => live.Remember(IsHolding, IsStiff));
        }
        return live.At(blend);
    }

    Pose PoseAt(float blend)
    {
        Stance.Fill(posed);
        posed.Squash = Owner.DrawnMatrix(blend);
        return posed;
    }
}
