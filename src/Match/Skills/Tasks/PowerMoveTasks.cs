using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using static Knockabout.Engine.Physics.Directions;

namespace Knockabout.Match.Skills;

/// <summary>Tasks that give the caster something big for a moment. It goes with the caster's body, and with the caster if that leaves.</summary>
[SkillTasks]
static class PowerMoveTasks
{
    const float BubbleAhead = 0.2f, BubbleUp = 0.45f, SecondsOfBubble = 0.56f; // a tick more than it takes to grow

    /// <summary>"ENTITY": out of the face and ahead. What it meets is the business of the skill's conditions.</summary>
    public static void CreateQiGong(ITask task)
    {
        foreach (var human in task.Targets)
        {
            var ahead = (human.MoveDirection() != default ? human.MoveDirection() : human.BodyFront()).Flat.Unit;
            Attach(task, human, human.Owner, human.HipsPoint() + Up(BubbleUp) + ahead * BubbleAhead, Turns.Look(ahead), SecondsOfBubble);
        }
    }

    /// <summary>"ENTITY,seconds": over the right fist.</summary>
    public static void CreateSingleBlowTrigger(ITask task)
    {
        foreach (var human in task.Targets)
        {
            var hand = human._interactionSystem.rightHand;
            Attach(task, human, hand.Owner, hand.Position, hand.Rotation, task.Number(1));
        }
    }

    /// <summary>The caster itself feels nothing of it.</summary>
    static void Attach(ITask task, HumanController human, SceneObject parent, Vector3 place, Quaternion turn, float seconds)
    {
        if (NetworkEntityManager.ManualGenerateItem(task.Text(0), place, turn, task.groupID) is not { } thing) return;
        thing.SetParent(parent, keepPlace: true);
        foreach (var collider in thing.GetAllInChildren<Collider>()) human._puppet.IgnoreCollisionsForAllRigidbody(collider, true);
        thing.Destroy(seconds);
    }
}
