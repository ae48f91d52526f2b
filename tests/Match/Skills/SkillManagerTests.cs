/*
 * Runs the skill machinery on three joined players with the real tables: a skill is pushed as if
 * the caster had cast it, the loop is ticked, and then positions, statuses, tags and the list of
 * running skills are read. The constructor puts the skill and tag systems into the scene first,
 * because the tests reach them through static entry points. The tests of combined conditions need
 * no loop and feed canned answers straight into a CastingConditionsTask. Handlers added to static
 * events are taken off in the same test, and edited table rows are reloaded, since both outlive a
 * single test.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;
using Knockabout.Match.Skills;
using Knockabout.Match.Tests.Actor;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Tests.Skills;

public sealed class SkillManagerTests : ActorTest
{
    readonly HumanController caster, near, far;

    public SkillManagerTests()
    {
        SceneTree.Create("skills").Add<SkillManager>();
        SceneTree.Create("tags").Add<MultiTagSystem>();
        (caster, near, far) = (Enter(Join("caster")), Enter(Join("near")), Enter(Join("far")));
        // Distances count from the world's origin, where Push sets off its skills: near is 1.5 m
        // from a blast and far 30 m.
        Stand(near, 1.5f);
        Stand(far, 30);
    }

    /// <summary>
    /// Looked up by what its steps do and not by a number, so the tests keep working when rows are
    /// renumbered.
    /// </summary>
    static readonly Skill Blast = SkillWith("SphereAddExplosionForce");

    [Fact]
    public void A_blast_throws_those_who_are_near_and_nobody_else()
    {
        Push(Blast);
        // Waits out the skill's own oTime and half a second more, so that the last check can
        // demand that nothing is running any more.
        Loop.Run(Blast.oTime + 0.5);
        Assert.InRange(Place(near), 2, 10);
        Assert.InRange(Place(far), 29.5f, 30.5f);
        Assert.Empty(SkillManager.Instance.Running);
    }

    [Fact]
    public void Whoever_is_immune_feels_nothing()
    {
        near.AddStatus(ssImmunity);
        Push(Blast);
        Loop.Run(0.3);
        // Half a metre to either side of the 1.5 m where near was put leaves room for swaying, but
        // not for a throw.
        Assert.InRange(Place(near), 1, 2);
    }

    [Fact]
    public void A_removed_caster_takes_its_skills_along()
    {
        Push(Blast);
        Assert.NotEmpty(SkillManager.Instance.Running);
        caster.Owner.Active = false;
        // A single tick has to be enough for the manager to drop the skill.
        Loop.Tick();
        Assert.Empty(SkillManager.Instance.Running);
    }

    /// <summary>A skill that was broken off played on for one more tick.</summary>
    [Fact]
    public void Whoever_falls_asleep_before_the_blow_strikes_nobody()
    {
        // The first run measures in which tick the blow comes, as int.MaxValue is never reached.
        // If that is 40, the second run knocks the caster out at index 39, directly before the
        // 40th tick, which is the latest moment that must still prevent the blow.
        int blow = TicksToThorns(asleepAfter: int.MaxValue);
        Assert.InRange(blow, 1, 110);
        Assert.Equal(-1, TicksToThorns(asleepAfter: blow - 1));
    }

    /// <summary>Of a hug; -1 if it ends without them.</summary>
    int TicksToThorns(int asleepAfter)
    {
        bool hasHit = false;
        ActorEvents.OnActorDealtDamage += Note;
        // The method runs twice on the same caster, so it restores the caster here and cleans up
        // behind itself at the end.
        caster._humanActor.RecoverLife();
        caster.AddStatus(ssCastSkill2);
        Push(SkillStaticData.GetSkillData(910)!);
        int tick = 0;
        for (; !hasHit && SkillManager.Instance.Running.Count > 0; tick++)
        {
            if (tick == asleepAfter) caster._humanActor.KnockOut();
            // Near is put back before each tick, so that being pushed out of reach cannot be
            // mistaken for a blow that never came.
            Stand(near, 1.5f);
            Loop.Tick();
        }
        // Has to come before the last second is run: hasHit is read after it, and late damage
        // would turn a -1 into a tick.
        ActorEvents.OnActorDealtDamage -= Note;
        caster.RemoveStatus(ssCastSkill2);
        Loop.Run(1);
        return hasHit ? tick : -1;

        void Note(string by, float damage) => hasHit = true;
    }

    /// <summary>The factor stood in the place of a parameter that nobody reads.</summary>
    [Fact]
    public void Whoever_trains_for_bombs_bakes_a_hotter_cake()
    {
        caster._humanActor.playerPropModifier.bombTypeLevel = 1;
        Stand(near, 1);
        Push(SkillStaticData.GetSkillData(10501)!);
        Loop.Run(0.5);
        Assert.True(near.ContainStatus(ssFire));
        // The untrained value is the second number of the task's parameter, read from the table,
        // so rebalancing the cake does not break the test. One level doubles it.
        float untrained = SkillText.Numbers(SkillTaskStaticData.GetSkillTaskData(10501)!.taskParam)[1];
        Assert.Equal(2 * untrained, near.fireDamagePerSecond);
    }

    /// <summary>Packs bring such rows, too, and nobody could have left the game any more.</summary>
    [Theory]
    [InlineData("1:80403")]                 // casts itself
    [InlineData("1:80403,80403")]           // twice each time
    [InlineData("99999999999999:80403")]    // no number that there could be
    public void A_bad_skill_does_not_stop_the_game(string steps)
    {
        // Closes a ring: Blast's step runs task 80403, and that task now names Blast. Unchecked,
        // one cast would lead to another without end, or to 2, 4, 8 and so on where the task
        // stands twice in the step.
        SkillTaskStaticData.GetSkillTaskData(80403)!.taskParam = $"{Blast.ID}";
        SkillStaticData.S_GetSkillData(Blast.ID)!.skillConditionTaskString = steps;
        Push(Blast);
        Loop.Run(0.1);
        Assert.Empty(SkillManager.Instance.Running);
        // The rows above were changed in place in shared tables, so both are read afresh for
        // whichever test comes next.
        SkillTaskStaticData.Instance.ReloadData();
        SkillStaticData.Instance.ReloadData();
    }

    [Fact]
    public void Every_step_is_spelled_right_and_its_conditions_exist()
    {
        Assert.Empty(SkillConditionStaticData.Instance.Data.Select(c => c.detectType).Except(ConditionKinds.Names));
        // Operators stand between conditions, so three conditions need two of them. A step without
        // any condition fails as well, as no count of operators equals -1.
        foreach (var skill in SkillStaticData.Instance.Data)
            foreach (var step in new[] { skill.skillConditionTaskString, skill.bSkillConditionTaskString }.Where(t => t is not "").SelectMany(SkillText.Steps))
                Assert.Equal(SkillText.Read(step).Conditions.Length - 1, SkillText.Read(step).Operators.Length);
    }

    /// <summary>Each letter is somebody reached; null is a condition that doesn't hold.</summary>
    [Theory]
    [InlineData("", new[] { "AB" }, "AB")]
    [InlineData("&", new[] { "AB", "BC" }, "B")]
    [InlineData("&", new[] { null, "BC" }, null)]
    [InlineData("|", new[] { "AB", "BC" }, "AB")]
    [InlineData("|", new[] { null, "BC" }, "BC")]
    [InlineData("&&", new[] { "AB", "BC", "D" }, "B")]       // from the third on only a gate
    [InlineData("&&", new[] { "AB", "BC", null }, null)]
    [InlineData("&|", new[] { "AB", "BC", null }, "B")]
    public void The_conditions_of_a_step_work_together(string operators, string?[] reached, string? expected)
    {
        // A step that holds but reaches nobody gives an empty text, and one that doesn't hold
        // gives null, so the two stay distinct. For "&|", AB and BC leave B, and the failing
        // third, being joined by "|", doesn't undo that.
        bool holds = Evaluate(operators, reached, out var found);
        Assert.Equal(expected, holds ? string.Concat(found.Targets) : null);
    }

    /// <summary>B flew where A had been hit, whom the hammer only touched again.</summary>
    [Theory]
    [InlineData("BC", "hit B")]
    [InlineData("C", "hit A;hit B")] // hits nobody, but the tasks read it
    public void A_hit_is_told_of_those_whom_it_counts_for(string also, string expected)
    {
        // The first condition reports "hit A;hit B". With BC only B is common to both, so A's
        // entry goes; with C nobody is common, the step holds all the same, and the report stays
        // whole.
        Assert.True(Evaluate("&", ["AB", also], out var found));
        Assert.Equal(expected, found.ExtraParam);
    }

    static bool Evaluate(string operators, string?[] reached, out Found found)
    {
        var cast = new PushSkillParameter(1, "caster", (uint)Blast.ID, isBSkill: false, default, default, PushSkillParameter.NoHit, "");
        ICondition[] conditions = [.. reached.Select(letters => new Reaches(letters))];
        // Init comes before the evaluation, with an empty row, because the canned answer depends
        // on nothing in it.
        foreach (var condition in conditions) condition.Init(new SkillCondition(), cast);
        return new CastingConditionsTask(Blast, cast, conditions, operators, []).GetTargetsFromConditions(out found);
    }

    /// <summary>
    /// Answers with fixed targets, one for each letter. Null makes the condition fail, and only
    /// "AB" brings a report of hits, so a test can tell whose report was kept.
    /// </summary>
    sealed class Reaches(string? letters) : ICondition
    {
        protected override bool EvaluateImpl(out Found found)
        {
            found = new Found([.. (letters ?? "").Select(letter => $"{letter}")], [], letters is "AB" ? "hit A;hit B" : "");
            return letters is not null;
        }
    }

    [Fact]
    public void A_tag_lasts_whole_ticks_and_is_announced_while_its_thing_lives()
    {
        var ended = new List<string>();
        TagEvents.onTagEnd += Note;
        TagEvents.AddTag("bomb_1", near.Owner, 0.25f, "caster");
        // The same tagger puts the same tag on the same thing twice; it must count once, and its
        // end must be announced once.
        TagEvents.AddTag("bomb_1", near.Owner, 0.25f, "caster");
        Loop.Tick();
        Assert.Single(TagEvents.GetGameObjectsWithTag("bomb_1", "caster"));
        Loop.Run(0.5);
        TagEvents.onTagEnd -= Note;
        Assert.Equal(["bomb_1 caster"], ended);
        Assert.Empty(TagEvents.GetGameObjectsWithTag("bomb_1"));

        void Note(string tag, string tagger, SceneObject thing) => ended.Add($"{tag} {tagger}");
    }

    /// <summary>Or the second of two who ram somebody against a wall would hit in every tick.</summary>
    [Fact]
    public void Two_can_put_the_same_tag_on_one_thing()
    {
        TagEvents.AddTag("rammed_1", near.Owner, 1, "caster");
        TagEvents.AddTag("rammed_1", near.Owner, 1, "far");
        // Removing takes the tagger into account, so the tag that "far" put on the same thing has
        // to survive.
        TagEvents.RemoveGameObjectsWithTag("rammed_1", "caster");
        Loop.Run(0.2);
        Assert.Empty(TagEvents.GetGameObjectsWithTag("rammed_1", "caster"));
        Assert.Single(TagEvents.GetGameObjectsWithTag("rammed_1", "far"));
    }

    [Fact]
    public void A_listener_hears_the_phase_that_it_asked_for()
    {
        var heard = new List<string>();
        TriggerManager.AddListener(Note, TriggerManager.TriggerType.Enter);
        var volume = SceneTree.Create("rails").Add<EnhancedTrigger>(trigger => trigger.tagID = "TrainTrigger");
        var collider = near._interactionSystem.head.collider;
        // The phases are called by hand. Of these three calls only the middle one may be heard:
        // the first is another phase, and the last comes after the listener was removed.
        volume.OnTriggerStay(collider);
        volume.OnTriggerEnter(collider);
        TriggerManager.RemoveListener(Note, TriggerManager.TriggerType.Enter);
        volume.OnTriggerEnter(collider);
        Assert.Equal(["TrainTrigger"], heard);

        void Note(Collider touched, SceneObject where) => heard.Add(where.Get<EnhancedTrigger>()!.tagID);
    }

    /// <summary>
    /// Bypasses buttons and cooldowns and goes straight to the manager. The name has to match the
    /// one that the caster joined with.
    /// </summary>
    static void Push(Skill skill) => SkillManager.Instance.PushSkill(
        new PushSkillParameter(1, "caster", (uint)skill.ID, isBSkill: false, Vector3.Zero, Vector3.UnitZ, PushSkillParameter.SkillHit, ""));

    static void Stand(HumanController human, float x) => human._puppet.Stand(new Vector3(x, 0, 0), 0);

    static float Place(HumanController human) => human._interactionSystem.hips.ActingBody.Position.X;

    /// <summary>A skill of the real table that does this to somebody.</summary>
    static Skill SkillWith(string task) => SkillStaticData.Instance.Data.First(skill => skill.skillConditionTaskString is not ""
        && SkillText.Steps(skill.skillConditionTaskString).Select(SkillText.Read).Any(step =>
            step.Tasks.Any(id => SkillTaskStaticData.GetSkillTaskData(id)?.taskType == task)));
}
