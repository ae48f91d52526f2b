using System.Collections;
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Props;
using static Knockabout.Engine.Physics.Directions;

namespace Knockabout.Match.Skills;

/// <summary>A tricycle: a ball lifts its rider, who drops into the saddle and steers by running.</summary>
[SkillTasks]
static class BikeTasks
{
    const string Bike = "Bike";
    const float SecondsToMount = 1.2f, SaddleBelowHips = 0.6f, SecondsToLieAbout = 2, FarBelow = 3;

    /// <summary>Metres from the top of the ball to the hips, and how the lift makes up for what is missing.</summary>
    const float SeatToHips = 0.2f, Lift = 8, FastestLift = 4;

    /// <summary>Whoever lies can't mount, and has the energy back.</summary>
    public static void IfCanGenerateCar(ITask task)
    {
        foreach (var human in task.Targets)
        {
            if (MathF.Abs(DegreesBetween(human.BodyFront(), Vector3.UnitY) - 90) <= task.Number(0)) continue;
            human.RemoveStatus(BaseStatus.ssCastSkill2);
            human._humanActor.IncreaseEnergy(100);
        }
    }

    /// <summary>"BIKE,BALL": others make room first.</summary>
    public static void CreateBike(ITask task)
    {
        foreach (var rider in task.Targets)
        {
            FrameScheduler.Run(AreaForceTasks.FlickOtherHuman(rider, task.groupID, SecondsToMount));
            FrameScheduler.Run(Mount(task, rider));
        }
    }

    /// <summary>Sits up for this tick, arms to the bar.</summary>
    public static void RidePose(ITask task) => task.Caster?._interactionSystem.HoldSkillPose("Ride", task.Caster.BodyFront(), 0, 0);

    public static void DestroyBike(ITask task)
    {
        foreach (var rider in task.Targets)
        {
            if (rider.Owner.FindDeep(Bike) is not { } bike) continue;
            bike.Get<BikeJointBreakController>()?.RollOn();
            FrameScheduler.CallAfter(SecondsToLieAbout, () =>
            {
                if (!bike.Exists()) return;
                EffectEvents.Show(task.groupID, "PunchLight", bike.Position);
                bike.Destroy();
            });
        }
    }

    static IEnumerator Mount(ITask task, HumanController rider)
    {
        var ball = NetworkEntityManager.ManualGenerateItem(task.Text(1), rider.Position, rider.Owner.Rotation, task.groupID);
        for (float time = 0; time < SecondsToMount && CanRide(rider); time += Clock.FrameTime)
        {
            if (ball.Exists()) Raise(rider, ball);
            yield return null;
        }
        if (ball.Exists())
        {
            EffectEvents.Show(task.groupID, "BubblePops", ball.Position + Up(ball.LocalScale.Y / 2));
            ball.Destroy();
        }
        if (CanRide(rider) && rider.Owner.FindDeep(Bike) is null)
            NetworkEntityManager.ManualGenerateItem(task.Text(0), rider.Position, rider.Owner.Rotation, task.groupID)?.Get<BikeJointBreakController>()?.Carry(rider, SaddleBelowHips);
    }

    static bool CanRide(HumanController rider) => rider.Exists() && rider.ContainStatus(BaseStatus.ssCastSkill2)
        && !rider.ContainStatus(BaseStatus.bsOffBalance) && !rider.ContainStatus(BaseStatus.bsDead);

    /// <summary>The ball lies on the ground and is as high as it is big. Over an edge it lifts nobody.</summary>
    static void Raise(HumanController rider, SceneObject ball)
    {
        var hips = rider.FirstBody();
        if (!PhysicsQueries.Ray(hips.Position, -Vector3.UnitY, FarBelow, Layers.Mask("Ground", "Static", "StaticGrab"), out var ground)) return;
        ball.Position = ground.Point;
        float missing = ground.Point.Y + ball.LocalScale.Y + SeatToHips - hips.Position.Y;
        if (missing < -SeatToHips) return;
        var wanted = Up(Math.Clamp(missing * Lift, -FastestLift, FastestLift));
        rider.AddForceOnAllRigidbody(wanted - hips.Velocity, ForceMode.VelocityChange, onlyOnce: true, immunityStatus: true);
    }
}
