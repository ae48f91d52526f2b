/*
 * TaskKinds finds each public static method of this class by reflection and runs it when a row's
 * taskType equals its name. Each goes through the task's targets, lets Place generate the entity
 * that the task's first text names, skips a target for whom nothing was generated, and then fits
 * the new thing to that target. A public method added here becomes a task too, so it must take one
 * ITask and bear a name that no other marked class uses, or building the dictionary throws.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;
using Knockabout.Match.Props;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Skills;

/// <summary>Tasks that put something into the world beside its targets.</summary>
[SkillTasks]
static class ThingTasks
{
    const float SecondsOfDecoy = 3, SecondsOfSmoke = 1, FeetBelowHips = 0.55f;

    static readonly DetailGroup[] limbs = [DetailGroup.RightLowerLeg, DetailGroup.LeftLowerLeg, DetailGroup.RightHand, DetailGroup.LeftHand, DetailGroup.Hips];

    /// <summary>"ENTITY,TAG": ties it to one of the limbs.</summary>
    public static void CreateBalloon(ITask task)
    {
        foreach (var human in task.Targets)
        {
            // A frozen target is held by the hips; for others chance picks one of the five limbs.
            var limb = human.ContainStatus(BaseStatus.ssFrozen) ? DetailGroup.Hips : Chance.Pick(limbs);
            if (Place(task, human.HipsPoint()) is not { } balloon) continue;
            balloon.GetInChildren<BalloonProp>()?.Bind(human, human._puppet[limb], task.duration);
            TagEvents.AddTag(TagEvents.TagOfGroup(task.Text(1), task.groupID), balloon, task.duration, task.casterID);
        }
    }

    /// <summary>
    /// The name is the key by which rows find a task, so a second name needs a method of its own.
    /// </summary>
    public static void CreateStickyHatBalloon(ITask task) => CreateBalloon(task);

    /// <summary>Somebody who looks the same stands there for a while.</summary>
    public static void CreateClone(ITask task)
    {
        foreach (var human in task.Targets)
        {
            // Counted from the hips, since the entity is to stand at the feet, 0.55 below them.
            if (Place(task, human.HipsPoint() - Directions.Up(FeetBelowHips)) is not { } decoy) continue;
            decoy.Get<CloneSkill>()?.Clone(human);
            // As a child of what moves beneath it, the decoy is carried along.
            if (MovingSpawnParent.Under(decoy.Position) is { } floor) decoy.SetParent(floor.Owner);
            FrameScheduler.CallAfter(SecondsOfDecoy, () =>
            {
                // Something else may have destroyed it during the three seconds. The smoke comes
                // first because it needs the decoy's position.
                if (!decoy.Exists()) return;
                EffectEvents.Show(task.groupID, "Smoke", decoy.Position, SecondsOfSmoke);
                decoy.Destroy();
            });
        }
    }

    /// <summary>"ENTITY,seconds,radius": a ring that runs over the floor; the skill's own conditions find whom it meets. Radius 0 leaves a thing its size.</summary>
    public static void CreateQuake(ITask task)
    {
        foreach (var human in task.Targets)
        {
            if (Place(task, human.HipsPoint() - Directions.Up(FeetBelowHips)) is not { } wave) continue;
            if (task.Number(2) > 0) wave.LocalScale = new Vector3(task.Number(2));
            // Stays for at least one second: a row with 0 gives 1, a row with 2.5 gives 2.5.
            FrameScheduler.CallAfter(Math.Max(task.Number(1), 1), wave.Destroy);
        }
    }

    static SceneObject? Place(ITask task, Vector3 place) =>
        NetworkEntityManager.ManualGenerateItem(task.Text(0), place, Quaternion.Identity, task.groupID);
}
