using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Net;

namespace Knockabout.Match.Skills;

/// <summary>A tricycle under its rider, who steers it by running.</summary>
[SkillTasks]
static class BikeTasks
{
    const string Bike = "Bike";
    const float SecondsToMount = 1.2f, RoomToMount = 1.5f, SaddleBelowHips = 0.6f, SecondsToLieAbout = 2;

    /// <summary>Whoever lies can't mount, and has the energy back.</summary>
    public static void IfCanGenerateCar(ITask task)
    {
        foreach (var human in task.Targets)
        {
            if (MathF.Abs(Directions.DegreesBetween(human.BodyFront(), Vector3.UnitY) - 90) <= task.Number(0)) continue;
            human.RemoveStatus(BaseStatus.ssCastSkill2);
            human._humanActor.IncreaseEnergy(100);
        }
    }

    /// <summary>"ENTITY": others make room first.</summary>
    public static void CreateBike(ITask task)
    {
        foreach (var rider in task.Targets)
        {
            foreach (var other in HumanData.GetAllHumanControllerInGroupID(task.groupID))
                if (other != rider && Vector3.Distance(other.Position, rider.Position) < RoomToMount)
                    other.Throw(((other.Position - rider.Position).Flat.Unit + Vector3.UnitY) * 3);
            FrameScheduler.CallAfter(SecondsToMount, () => Mount(task, rider));
        }
    }

    public static void DestroyBike(ITask task)
    {
        foreach (var rider in task.Targets)
        {
            if (rider.Owner.FindDeep(Bike) is not { } bike) continue;
            foreach (var trigger in bike.GetAllInChildren<BikeTrigger>()) trigger.Destroy();
            bike.SetParent(null, keepPlace: true);
            if (bike.Get<Body>() is { } body) body.Kinematic = false;
            FrameScheduler.CallAfter(SecondsToLieAbout, () =>
            {
                if (bike.Exists()) bike.Destroy();
            });
        }
    }

    static void Mount(ITask task, HumanController rider)
    {
        if (!rider.Exists() || rider.ContainStatus(BaseStatus.bsDead) || rider.Owner.FindDeep(Bike) is not null) return;
        if (NetworkEntityManager.ManualGenerateItem(task.Text(0), rider.Position, rider.Owner.Rotation, task.groupID) is not { } bike) return;
        foreach (var collider in bike.GetAllInChildren<Collider>()) rider._puppet.IgnoreCollisionsForAllRigidbody(collider, true);
        bike.SetParent(rider.Owner);
        (bike.LocalPosition, bike.LocalRotation) = (new Vector3(0, -SaddleBelowHips, 0), Quaternion.Identity);
    }
}
