using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Net;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Arenas;

/// <summary>Sets an arena up in the scene: what stands there, and what moves by its timetable. Its dangers have their own file.</summary>
public sealed partial class ArenaStage : Component
{
    const float ClearlyWrong = 0.06f, WorthAClimb = 1, Fast = 2, Glimpse = 0.25f;
    const float UsualFriction = 0.6f, MassOfABoard = 40, DampingOfABoard = 20;

    readonly List<(Mover Mover, SceneObject Part)> timetable = [];
    readonly Dictionary<Mover, SceneObject> parts = [];

    /// <summary>Such as Sky for content/Arenas/Sky.xml.</summary>
    public string arena = "";

    float time;

    /// <summary>Boards on hinges move by who stands on them, so other machines have to hear of it.</summary>
    uint boards;

    /// <summary>Where several machines show the arena, it begins to move with the count-down, so that all see the same.</summary>
    static bool IsWaiting => UIFightData.IsShared && UIFightData.GameState == GameManager.GameState.Preparation;

    public static ArenaStage? Current { get; private set; }

    public Arena Plan { get; private set; } = null!;

    /// <summary>On the highest place, where there is one to climb.</summary>
    public bool IsOnTop(Vector3 feet) => feet.Y > MathF.Max(Plan.Highest, WorthAClimb) - 0.1f;

    /// <summary>Seconds since it began to move.</summary>
    public float Seconds => time;

    /// <summary>Seconds since it began to move, as another machine has it. What is nearly right stays, or everything would twitch.</summary>
    public void SetTime(float seconds)
    {
        if (MathF.Abs(seconds - time) > ClearlyWrong) time = seconds;
    }

    /// <summary>What solid thing will roll over that place within so many seconds: where it is now, and how far it comes in a second.</summary>
    /// <param name="room">Metres behind it that have to be free, too: what has just rolled over the place still lies there.</param>
    public (Vector3 Place, Vector3 Speed)? WhatComesTo(Vector3 place, float seconds, float room = 0)
    {
        foreach (var (mover, part) in timetable)
        {
            var way = (mover.At(time + seconds).Translation - mover.At(time).Translation).Flat;
            if (way.Length() < Fast * seconds) continue;
            if (PhysicsQueries.Ray(place + way.Unit * room, -way.Unit, way.Length() + room, Layers.Mask("Ground"), out var hit) && hit.Collider.Owner.Parent == part) return (part.Position, way / seconds);
        }
        return null;
    }

    /// <summary>Where within so many seconds something is announced, or solid things come by fast; pendulums, too, which end where they began.</summary>
    public IEnumerable<Vector3> DangersWithin(float seconds)
    {
        for (float then = time; then < time + seconds; then += Glimpse)
        {
            foreach (var warning in Plan.Warnings)
                if (warning.When.Works(then)) yield return warning.At;
            foreach (var solid in Plan.Solids)
            {
                if (solid.Mover is not { IsFree: false } mover) continue;
                var place = (solid.Place * mover.At(then)).Translation;
                if (Vector3.Distance(place, (solid.Place * mover.At(then + Glimpse)).Translation) > Fast * Glimpse) yield return place;
            }
        }
    }

    protected override void OnCreate()
    {
        Current = this;
        Plan = new Arena(arena);
        foreach (var mover in Plan.Movers) parts[mover] = SetUp(mover);
        foreach (var solid in Plan.Solids) Place(solid, solid.Mover is null ? Owner : parts[solid.Mover]);
        foreach (var (mover, part) in parts)
            if (mover.Hinge != default) FreeFromScenery(part);
        foreach (var volume in Plan.Volumes) Place(volume, volume.Mover is null ? Owner : parts[volume.Mover]);
        Owner.AddChild("DefaultCameraTarget").Position = Plan.Camera.Target;
        Owner.Add<ArenaLook>().Follow(Plan, Plan.Movers.Select(m => parts[m]), () => time);
    }

    protected override void OnEnable() => TriggerManager.AddListener(OnEnterVolume, TriggerManager.TriggerType.Enter);

    protected override void OnDisable() => TriggerManager.RemoveListener(OnEnterVolume, TriggerManager.TriggerType.Enter);

    protected override void OnDestroy()
    {
        if (Current == this) Current = null;
    }

    protected override void OnPhysicsStep()
    {
        if (!IsWaiting) time += Clock.FrameTime;
        foreach (var (mover, part) in timetable) MoveTo(part, mover.At(time));
        Warn();
        if (!UIFightData.IsServerOrLocalGame) return;
        LiftGround();
        ApplyDangers();
    }

    /// <summary>Robots measure their ground only now and then, and learn in between how high it has come.</summary>
    void LiftGround()
    {
        if (Plan.Movers.Find(mover => mover.IsGround) is not { } ground) return;
        float height = ground.At(time).Translation.Y - ground.Home.Translation.Y;
        foreach (uint group in HumanData.playerData.Keys) GameEvents.onAdjustNavmesh?.Invoke(group, height, 0);
    }

    SceneObject SetUp(Mover mover)
    {
        bool isSolid = Plan.Solids.Exists(s => s.Mover == mover);
        if (mover.Hinge != default && isSolid) return Hang(mover);
        var part = Owner.AddChild(mover.Name);
        part.Tag = mover.Tag;
        MoveTo(part, mover.Home);
        if (mover.Carries != 0) part.Add<MovingSpawnParent>(p => p.ID = mover.Carries);
        if (!mover.IsFree) timetable.Add((mover, part));
        if (isSolid) part.Add<Body>(b => b.kinematic = true);
        return part;
    }

    /// <summary>A board that tips under whoever stands on it. Joints twist about x, so the body lies with x along the hinge.</summary>
    SceneObject Hang(Mover mover)
    {
        var toHinge = Turns.Between(Vector3.UnitX, Vector3.Normalize(mover.Hinge));
        var body = Owner.AddChild(mover.Name);
        MoveTo(body, mover.Home);
        body.LocalRotation *= toHinge;
        body.Add<Body>(b => (b.mass, b.angularDrag) = (MassOfABoard, 1));
        body.Add<ConfigurableJoint>(j =>
        {
            (j.angularMotion, j.lowAngularXLimit, j.highAngularXLimit) = (JointMotion.Hinge, -mover.Hinge.Length(), mover.Hinge.Length());
            j.damping = DampingOfABoard;
        });
        if (UIFightData.IsShared) NetworkBaseProp.Share(body, ++boards);
        var part = body.AddChild("board");
        part.LocalRotation = Quaternion.Inverse(toHinge);
        return part;
    }

    /// <summary>Its hinge alone holds a board. A rail that did so, too, would be pressed harder each second, until both flung away whoever lies there.</summary>
    void FreeFromScenery(SceneObject board)
    {
        var scenery = Owner.GetAllInChildren<Collider>().Where(collider => collider.Owner.GetInParents<Body>() is null).ToArray();
        foreach (var own in board.GetAllInChildren<Collider>())
            foreach (var other in scenery) own.IgnoreCollision(other);
    }

    static void MoveTo(SceneObject part, in Matrix4x4 place)
    {
        Matrix4x4.Decompose(place, out _, out var turn, out var position);
        part.SetPlace(position, turn);
    }

    static void Place(Solid solid, SceneObject parent)
    {
        var thing = Part(parent, solid.Form.ToString(), solid.Place);
        (thing.Layer, thing.Tag) = (Layers.Ground, solid.IsUnholdable ? "CannotGrab" : parent.Tag);
        var collider = thing.Add(ShapeOf(solid));
        if (solid.Bounce > 0) thing.Add<Bouncer>(b => b.bounce = solid.Bounce);
    }

    static void Place(Volume volume, SceneObject parent)
    {
        var thing = Part(parent, volume.Tag, volume.Place);
        thing.Add<BoxCollider>(b => (b.size, b.trigger) = (volume.Size, true));
        thing.Add<EnhancedTrigger>(t => t.tagID = volume.Tag);
    }

    static SceneObject Part(SceneObject parent, string name, in Matrix4x4 place)
    {
        var part = parent.AddChild(name);
        Matrix4x4.Decompose(place, out _, out var turn, out var position);
        (part.LocalPosition, part.LocalRotation) = (position, turn);
        return part;
    }

    static Collider ShapeOf(Solid solid)
    {
        float friction = UsualFriction * (1 - solid.Slip);
        var combine = solid.Slip > 0 ? FrictionCombine.Minimum : FrictionCombine.Average;
        return solid.Form switch
        {
            Form.Box => new BoxCollider { size = solid.Size, friction = friction, combine = combine },
            Form.Capsule => new CapsuleCollider { radius = solid.Size.X, height = solid.Size.Y, friction = friction, combine = combine },
            _ => new SphereCollider { radius = solid.Size.X, friction = friction, combine = combine },
        };
    }
}
