/*
 * Tries out single tasks and conditions from rows built in code, on three people in a line: the
 * caster at the origin, near 1.2 m ahead of it and far at 9 m. A task test looks up its Spare by
 * kind, runs the preparation, passes the row to Do together with targets that count as found, and
 * polls tick by tick until the effect shows. A condition test builds its condition with Condition
 * and reads it through Evaluate, which shortens the people found to their first letters. No stage
 * is needed but the people and the skill and tag systems that the constructor sets up.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Lessons;
using Knockabout.Match.Props;
using Knockabout.Match.Skills;
using Knockabout.Match.Tests.Actor;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Tests.Skills;

/// <summary>Kinds of tasks and conditions that no skill of the game's own uses. Packs may, so each happens once here.</summary>
public sealed class SpareKindsTests : ActorTest
{
    /// <summary>
    /// The bare name goes into the parameters of tasks and conditions, while the tag system is
    /// asked for it with "_1" behind it.
    /// </summary>
    const string Tag = "Spare";

    readonly HumanController caster, near, far;

    public SpareKindsTests()
    {
        SceneTree.Create("skills").Add<SkillManager>();
        SceneTree.Create("tags").Add<MultiTagSystem>();
        (caster, near, far) = (Enter(Join("caster")), Enter(Join("near")), Enter(Join("far")));
        // Near is within reach of shapes that look 1.2 m ahead and far is not, so a reach that is
        // too wide shows as an extra letter.
        caster._puppet.Stand(default, 0);
        near._puppet.Stand(new(0, 0, 1.2f), 180);
        far._puppet.Stand(new(0, 0, 9), 180);
        // Lets the bodies settle, so that the checks of speed and height don't measure the fall
        // from being placed.
        Loop.Run(0.5);
    }

    /// <param name="Before">What has to be there.</param>
    /// <param name="Shows">What the nearer one shows half a second later at the latest.</param>
    sealed record Spare(string Param, Func<SpareKindsTests, bool> Shows, BaseStatus Status = bsNone, string StatusParam = "", float Seconds = 1, Action<SpareKindsTests>? Before = null);

    /// <summary>
    /// Keyed by taskType. The table is static, so its functions get the test instance passed in to
    /// reach the three people. Where the wanted state would hold from the start, Before brings
    /// about the opposite: RemoveTag needs a tag to take away, and VelocityForce needs hips that
    /// drift at 4 m/s before a speed below 1 means anything.
    /// </summary>
    static readonly Dictionary<string, Spare> tasks = new()
    {
        ["AddTagOnHoldingProp"] = new($"{Tag},5", t => TagEvents.GetGameObjectsWithTag(Tag + "_1").Count == 1,
            Before: t => t.near.PickUpAPropControllerBaseNew(SceneTree.Create("bomb").Add<BombPropController>(), 10100)),
        ["AutoFly"] = new("", t => t.near.JetPackBoosting, Before: t => t.near.AddStatus(ssJetPack)),
        ["BalloonEffect"] = new("", t => t.near.ContainStatus(ssBalloon), ssBalloon),
        ["BigJump"] = new("", t => t.near.IsQuickJumping),
        ["Bubble"] = new("Bubble", t => SceneTree.FindAny<BubblePropController>() is not null, ssBubble),
        ["ButtonRecover"] = new("10204", t => t.near.GetAlternativeSkillInfo(ssChangeKeyMapButtonMain) is null, Before: t => t.near.AddStatus(
            new AddStatusObject("", ssChangeKeyMapButtonMain, 5, false, 0, "", SkillTaskStaticData.GetSkillTaskData(10204)!.actorStatusTypeParam, "", ""))),
        ["CancelSkillCondition"] = new("1032", t => !SkillManager.Instance.Running.Any(s => s.conditions.Any(c => c.Row.ID == 1032)), Before: t => t.Cast(t.near, 905)),
        ["CastSkillIfTargetTaggedObjectsNotExist"] = new($"10410;{Tag}", t => SkillManager.Instance.Running.Count > 0),
        ["ChangeVelocity"] = new("", t => t.near.SpeedRate == 0.5f, ssChangeVelocity, "0.5"),
        ["ConeAddExplosionForce"] = new("", t => t.Speed > 4),
        ["Freeze"] = new("", t => t.near._puppet.isFrozen, ssFrozen),
        ["HeightForce"] = new("0,1", t => t.Height > 1.2f),
        ["Invulnerable"] = new("", t => t.near.IsInvulnerable, ssInvulnerable),
        ["JetPack"] = new("", t => t.near.ContainStatus(ssJetPack), ssJetPack),
        ["KillPlayer"] = new("", t => t.near._humanActor._isDead),
        ["OutControl"] = new("", t => t.near.ContainStatus(ssOutOfControl), ssOutOfControl),
        ["PropDirectionForce"] = new("5", t => t.Speed > 3),
        ["RecoverLife"] = new("", t => !t.near.ContainStatus(bsUnconcious), Before: t => t.near._humanActor.KnockOut()),
        ["RemoveTag"] = new(Tag, t => TagEvents.GetGameObjectsWithTag(Tag + "_1").Count == 0, Before: t => TagEvents.AddTag(Tag + "_1", t.near.Owner, 9, "caster")),
        ["RidePose"] = new("", t => t.caster._interactionSystem.leftUpperArm.body.AngularVelocity.Length() > 1),
        ["SetFall"] = new("", t => t.near.ContainStatus(bsFall)),
        ["SphereBulletExplosionForce"] = new("", t => t.Speed > 4),
        ["TimeForce"] = new("0,0,0.1", t => t.Speed > 2),
        ["TriggerDamage"] = new("", t => t.near.ContainStatus(ssKnockOutDemage), ssKnockOutDemage),
        ["TriggerForce"] = new("", t => t.near.ContainStatus(ssAddForce), ssAddForce),
        ["TutorialEventSuccess"] = new("10002", _ => TutorialManager.Instance.Step == 10003, Before: _ => SceneTree.Create("lesson").Add<TutorialManager>().ExecuteTutorial(10002)),
        ["VelocityForce"] = new("0,1", t => t.Speed < 1, Before: t => t.near._interactionSystem.hips.body.Velocity = new(4, 0, 0)), // nobody drifts away
    };

    /// <summary>
    /// Hands out the keys alone; the test looks the entry up again, as functions make poor test
    /// data and names are readable in a report.
    /// </summary>
    public static TheoryData<string> TaskNames => [.. tasks.Keys];

    [Theory, MemberData(nameof(TaskNames))]
    public void A_task_does_what_it_is_called(string kind)
    {
        var spare = tasks[kind];
        // Has to run before the row does, because many tasks change something that must already be
        // there, such as a tag, a jet pack or a running skill.
        spare.Before?.Invoke(this);
        // A Spare without a status gets an empty text here and not the name of bsNone, so the row
        // reads like one that has none.
        var row = new SkillTask { ID = 1, taskType = kind, taskParam = spare.Param, duration = spare.Seconds, actorStatusType = spare.Status == bsNone ? "" : spare.Status.ToString(), actorStatusTypeParam = spare.StatusParam };
        Do(row);
        // Looked at once before the first tick, since a task may act at once, and then after each
        // of up to 25 ticks, which are half a second. Stopping at the first success matters for
        // effects that fade again, such as a burst of speed.
        bool shows = spare.Shows(this);
        for (int tick = 0; tick < 25 && !shows; tick++)
        {
            Loop.Tick();
            shows = spare.Shows(this);
        }
        Assert.True(shows);
    }

    /// <summary>The dash had no end then, and no blow made them step back any more.</summary>
    [Fact]
    public void Whoever_was_knocked_out_in_a_dash_gives_way_to_blows_again()
    {
        Do(new SkillTask { ID = 1, taskType = "BigJump" });
        // Three ticks, so the knock-out falls into the dash.
        Loop.Run(0.06);
        near._humanActor.KnockOut();
        while (near.ContainStatus(bsUnconcious)) Loop.Tick();
        // Waking up doesn't mean standing, so they get two more seconds to rise before the blow.
        Loop.Run(2);
        var body = near._interactionSystem;
        // Strikes the spine directly and weakly, without a punch that would have to find its way
        // there; two ticks later the flag for stepping back must be set.
        body.ApplyBeenHit(body.spine.detailGroup, caster._puppet, caster._interactionSystem.rightHand, default, knockOutValue: 0.2f, caster, isCritical: false);
        Loop.Run(0.04);
        Assert.True(body.stepBackEffect);
    }

    /// <summary>One flew off like a rocket, and the other lifted nobody off the ground.</summary>
    [Theory]
    [InlineData("TimeForce", "0,0,0.05", 0.9f, 1.2f)]
    [InlineData("VelocityForce", "0,1", 1.4f, 2)]
    public void What_goes_on_holds_people_at_its_height(string kind, string param, float lowest, float highest)
    {
        for (int tick = 0; tick < 200; tick++)
        {
            // A new task in each of the 200 ticks acts like a condition that holds for four
            // seconds. A force that merely added up would carry near out of the range, and one
            // that is too weak would leave it below.
            Do(new SkillTask { ID = 1, taskType = kind, taskParam = param });
            Loop.Tick();
        }
        Assert.InRange(Height, lowest, highest);
    }

    /// <summary>Who is found: c, n and f stand for the three.</summary>
    [Theory]
    [InlineData("AllPlayer", "", "cnf")]
    [InlineData("Cube", "0,0,1.2,2,2,2", "n")]
    [InlineData("TargetCube", "0,0,1.2,2,2,2", "n")]
    [InlineData("MoveSphere", "0,0,1.2,0.5,0", "n")]
    [InlineData("InTargetEyeCone", "60,4", "n")]
    [InlineData("NotSelfContainsStatus", "ssFire", "f")]
    [InlineData("SpineAngelGreaterThan", "45", "")]
    [InlineData("SelfDistance", "1", "")]
    [InlineData("SelfHitEnvironment", "", "")]
    public void A_condition_finds_whom_it_should(string kind, string param, string expected)
    {
        // Far alone is burning, which is why NotSelfContainsStatus expects f: it looks for others
        // who do have the status. The last three rows expect nobody, because nothing has happened
        // to the caster yet.
        far.AddStatus(ssFire);
        Assert.Equal(expected, Find(kind, param));
    }

    /// <summary>A thrown hammer, a belly slide and the arc gun had no lines.</summary>
    [Theory]
    [InlineData("Sphere", "2")]
    [InlineData("MoveSphereAndOnlyTriggerOnce", "0,0,1.2,0.5,0,-1")]
    [InlineData("ChainLightning", "9,14,5.5,3")]
    public void Developers_see_where_a_condition_looks(string kind, string param)
    {
        // The sketch must be in the scene before the condition is evaluated, as the drawing
        // happens during that one evaluation.
        var sketch = SceneTree.Create("sketch").Add<Sketch>();
        Find(kind, param);
        Assert.Equal(1, sketch.Shapes);
    }

    /// <summary>
    /// Counts spheres and cones instead of drawing them, so a condition passes when it asks for
    /// exactly one of these.
    /// </summary>
    sealed class Sketch : DetectTypeGizmo
    {
        public int Shapes { get; private set; }

        public override void DrawSphere(Vector3 centre, float radius, Colour colour) => Shapes++;

        public override void DrawCone(Vector3 tip, Vector3 axis, float angle, Colour colour) => Shapes++;
    }

    /// <summary>A box reports how high it lies and no speed, and blows in it did nothing.</summary>
    [Theory]
    [InlineData("Cube")]
    [InlineData("TargetCube")]
    [InlineData("Sphere")]
    public void A_blow_hurts_whomever_its_shape_reaches(string kind)
    {
        var condition = Condition(kind, kind == "Sphere" ? "2" : "0,0,1.2,2,2,2");
        // Evaluated by hand and not through the helper below, which would keep just the letters.
        // The whole result has to go on to the task, because what the shape reports besides its
        // targets is what used to spoil the damage.
        condition.UpdateTime(Clock.Step);
        condition.Evaluate(out var found);
        float before = near._humanActor.GetKnockOutValue();
        Do(new SkillTask { ID = 1, taskType = "NormalDamage", taskParam = "12" }, found);
        Assert.True(near._humanActor.GetKnockOutValue() > before);
    }

    /// <summary>The same three, once there is a reason.</summary>
    [Fact]
    public void Conditions_about_the_caster_notice_what_happens_to_it()
    {
        var (leans, strays, hits) = (Condition("SpineAngelGreaterThan", "45"), Condition("SelfDistance", "1"), Condition("SelfHitEnvironment", ""));
        // A first look while nothing is wrong; what the conditions find later must therefore come
        // from the events in between.
        foreach (var condition in (ICondition[])[leans, strays, hits]) Evaluate(condition);
        // Raised by hand in place of a real collision. Without a listener nothing happens, and the
        // next check fails.
        GameEvents.onPlayerHitEnvironment?.Invoke(1, "caster", 3);
        Assert.Equal("c", Evaluate(hits));
        caster._humanActor.KnockOut();
        Loop.Run(1.2);
        // A caster who lies down lets this condition hold for everybody, whereas the other two
        // find the caster alone.
        Assert.Equal("cnf", Evaluate(leans));
        // Four metres from where the condition was created, against a limit of one.
        caster._puppet.Stand(new(4, 0, 0), 0);
        Loop.Run(0.1);
        Assert.Equal("c", Evaluate(strays));
        hits.OnConditionDestroy();
    }

    /// <summary>The caster, somebody tagged, and somebody thrown run into a rival.</summary>
    [Theory]
    [InlineData("SelfCollision", "caster")]
    [InlineData("TagCollision", "far")]
    [InlineData("TargetUIDCollision", "far")]
    public void A_touch_reaches_who_is_touched(string kind, string runner)
    {
        // Prepared for all three kinds at once: the tag serves TagCollision, and the "far" that
        // Condition passes along as extraParam serves TargetUIDCollision.
        TagEvents.AddTag(Tag + "_1", far.Owner, 9, "caster");
        var condition = Condition(kind, kind == "TagCollision" ? Tag : "");
        var (who, from) = runner == "caster" ? (caster, -Vector3.UnitZ) : (far, Vector3.UnitZ);
        // The runner starts 0.9 m from near, the caster on its own side and far on the opposite
        // one, turned towards near.
        who._puppet.Stand(near.Position.Flat + from * 0.9f, runner == "caster" ? 0 : 180);
        bool isFound = false;
        for (int tick = 0; tick < 50 && !isFound; tick++)
        {
            // Renewed in each tick, as friction and balance would otherwise use up the push before
            // the two meet. Head and spine are driven together so that the body doesn't just tip
            // over.
            who._interactionSystem.head.body.Velocity = -from * 3;
            who._interactionSystem.spine.body.Velocity = -from * 3;
            // Asked before the tick, so it sees the contacts of the tick before.
            isFound = Evaluate(condition).Contains('n');
            Loop.Tick();
        }
        condition.OnConditionDestroy();
        Assert.True(isFound);
    }

    /// <summary>
    /// Reads the ActingBody of the hips, while the preparation for VelocityForce writes to their
    /// own body.
    /// </summary>
    float Speed => near._interactionSystem.hips.ActingBody.Velocity.Length();

    float Height => near.HipsPoint().Y;

    /// <summary>To the nearer one; the condition reports a metre.</summary>
    void Do(SkillTask row) => Do(row, new Found(["near"], [], "1"));

    /// <summary>
    /// The step has neither conditions nor tasks. It is merely the frame that a task needs around
    /// it, and skill 801 lends its row for that, so what happens comes from the given row alone.
    /// </summary>
    void Do(SkillTask row, Found found)
    {
        var cast = new PushSkillParameter(1, "caster", 801, isBSkill: false, caster.SpinePoint(), Vector3.UnitZ, PushSkillParameter.SkillHit, "");
        var step = new CastingConditionsTask(SkillStaticData.S_GetSkillData(801)!, cast, [], "", []);
        SkillManager.Run(new ITask(row, step, found));
    }

    /// <summary>
    /// Unlike Do, this sends a complete skill of the table through the manager, so that its
    /// conditions are running and can be cancelled.
    /// </summary>
    void Cast(HumanController who, uint skill) => SkillManager.Instance.PushSkill(
        new PushSkillParameter(1, who.GetActorUID(), skill, isBSkill: false, who.Position, Vector3.UnitZ, PushSkillParameter.NoHit, ""));

    /// <summary>
    /// A duration of 99 seconds outlasts the tests here, so no condition runs out while it is being
    /// watched.
    /// </summary>
    ICondition Condition(string kind, string param) => ConditionKinds.Create(new SkillCondition { ID = 1, detectType = kind, detectParams = param, duration = 99 },
        new PushSkillParameter(1, "caster", 801, isBSkill: false, caster.SpinePoint(), default, PushSkillParameter.NoHit, "") { extraParam = "far" });

    string Find(string kind, string param)
    {
        var condition = Condition(kind, param);
        var found = Evaluate(condition);
        // The answer is taken first, and then the condition is told that it is over, so it can let
        // go of whatever it holds on to.
        condition.OnConditionDestroy();
        return found;
    }

    static string Evaluate(ICondition condition)
    {
        // Time has to move on by a step before the question. Whether the condition holds is not
        // returned: an empty text means that nobody was found, and the letters keep the order of
        // the targets.
        condition.UpdateTime(Clock.Step);
        condition.Evaluate(out var found);
        return string.Concat(found.Targets.Select(uid => uid[0]));
    }
}
