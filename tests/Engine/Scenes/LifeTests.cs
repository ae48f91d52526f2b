/*
 * Checks when components get their calls, how objects come and go, and how places and angles carry
 * over to a new parent. Witness writes its owner's name and the call into a shared list, which
 * tests clear before a step and compare after it. A tick goes phase by phase through the objects:
 * updates, late updates, then physics.
 */
using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Tests.Scenes;

public sealed class LifeTests : FreshGame
{
    static readonly List<string> calls = [];

    /// <summary>
    /// The list is static so that the nested Witness can reach it, and it outlives the instance
    /// made for each test; without clearing, calls from other tests would stay in it.
    /// </summary>
    public LifeTests() => calls.Clear();

    sealed class Witness : Component
    {
        protected override void OnCreate() => Say("create");
        protected override void OnEnable() => Say("enable");
        protected override void OnStart() => Say("start");
        protected override void OnUpdate() => Say("update");
        protected override void OnLateUpdate() => Say("late");
        protected override void OnPhysicsStep() => Say("physics");
        protected override void OnDisable() => Say("disable");
        protected override void OnDestroy() => Say("destroy");

        void Say(string what) => calls.Add($"{Owner.Name} {what}");
    }

    [Fact]
    public void A_component_lives_in_the_stated_order()
    {
        var parent = new SceneObject("a");
        parent.Add<Witness>();
        parent.AddChild("b").Add<Witness>();
        Assert.Empty(calls);

        SceneTree.Add(parent);
        // Every create comes before any enable, so a component may count on the others having been
        // created when it is enabled.
        Assert.Equal(["a create", "b create", "a enable", "b enable"], calls);

        calls.Clear();
        Loop.Tick();
        Assert.Equal(["a start", "b start", "a update", "b update", "a late", "b late", "a physics", "b physics"], calls);

        calls.Clear();
        parent.Destroy();
        // Children count as gone at once, before the next tick has run; the calls are compared
        // only after that tick.
        Assert.False(parent.Children[0].Exists());
        Loop.Tick();
        Assert.Equal(["a disable", "a destroy", "b disable", "b destroy"], calls);
        Assert.Empty(SceneTree.Roots);
    }

    [Fact]
    public void A_held_scene_stands_still_and_what_outlives_it_goes_on()
    {
        SceneTree.Create("fighter").Add<Witness>();
        SceneTree.Create("screens").Add<Witness>().Owner.KeepAcrossScenes();
        bool isAway = false;
        using var hold = Loop.HoldWhile(() => isAway);
        Loop.Tick();
        double time = Clock.Time;
        isAway = true;
        calls.Clear();
        Loop.Tick();
        // A hold stops time and physics and skips the fighter, but what was kept across scenes is
        // still updated.
        Assert.Equal(["screens update", "screens late"], calls);
        Assert.Equal(time, Clock.Time);

        isAway = false;
        Loop.Tick();
        Assert.Contains("fighter physics", calls);
    }

    [Fact]
    public void A_switched_off_object_rests_until_it_is_switched_on()
    {
        var thing = new SceneObject("a") { Active = false };
        thing.Add<Witness>();
        SceneTree.Add(thing);
        Loop.Tick();
        Assert.Empty(calls);

        thing.Active = true;
        thing.Active = false;
        // Creation waits for the first switching on. These calls come without a tick, and as none
        // ran while the object was active, there is no start.
        Assert.Equal(["a create", "a enable", "a disable"], calls);
    }

    [Fact]
    public void Objects_may_come_and_go_while_others_are_updated()
    {
        int updates = 0;
        for (int i = 0; i < 3; i++) SceneTree.Create("breeder").Add<Breeder>(b => b.updated = () => updates++);
        Loop.Run(0.1);
        Assert.Equal(3, SceneTree.Roots.Count);
        // 0.1 s are 5 ticks with 3 updates each. A breeder made during an update waits for the
        // next tick; if it were updated in the same one, the breeding would never end.
        Assert.Equal(15, updates);
    }

    sealed class Breeder : Component
    {
        public Action updated = null!;

        protected override void OnUpdate()
        {
            updated();
            SceneTree.Create("breeder").Add<Breeder>(b => b.updated = updated);
            Owner.Destroy();
        }
    }

    [Fact]
    public void A_new_parent_keeps_the_place_in_the_world()
    {
        var parent = SceneTree.Create("parent");
        parent.SetPlace(new Vector3(1, 2, 3), Turns.FromAngles(0, 90, 0));
        parent.LocalScale = new Vector3(2);
        var child = SceneTree.Create("child");
        child.SetPlace(new Vector3(5, 0, 0), Turns.FromAngles(30, 0, 0));

        // The parent is turned by 90 degrees and scaled by 2, so the child's local place has to be
        // worked out anew for its place in the world to stay.
        child.SetParent(parent);
        Near(new Vector3(5, 0, 0), child.Position);
        Near(new Vector3(30, 0, 0), child.Angles);

        parent.Position += Vector3.UnitX;
        Near(new Vector3(6, 0, 0), child.Position);
        Near(Vector3.UnitX, parent.Forward);
    }

    /// <summary>
    /// The angles are compared as plain numbers, so 350 must come back as 350 and not as -10,
    /// although both mean the same turn.
    /// </summary>
    [Theory]
    [InlineData(10, 20, 30)]
    [InlineData(350, 200, 5)]
    [InlineData(0, 0, 270)]
    public void Angles_come_back_as_they_were_set(float x, float y, float z) =>
        Near(new Vector3(x, y, z), Turns.ToAngles(Turns.FromAngles(x, y, z)));

    static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.01f, $"{actual} instead of {expected}");
}
