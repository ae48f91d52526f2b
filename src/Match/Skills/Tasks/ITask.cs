using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;

namespace Knockabout.Match.Skills;

/// <summary>Something that a skill does to those whom its step reached: one row of the table, and the moment.</summary>
public sealed class ITask
{
    readonly float[] modifiers;
    readonly Lazy<string[]> pieces;

    public ITask(SkillTask row, CastingConditionsTask step, Found found)
    {
        Row = row;
        (groupID, casterID) = (step.cast.groupID, step.cast.casterID);
        (castingPosition, targetPosDir) = (step.cast.executePosition, step.cast.targetPosDir);
        (hitType, hitTypeParam) = (step.cast.hitType, step.cast.hitTypeParam);
        (targetActors, dynamicObjects, conditionParam) = ([.. found.Targets], [.. found.Bodies], found.ExtraParam);
        duration = row.duration * ModifierOf(row.statusDurationModifier);
        modifiers = row.taskParamModification is "" ? [] : [.. row.taskParamModification.Split(',').Select(ModifierOf)];
        pieces = new(() => row.taskParam.Split(','));
    }

    public SkillTask Row { get; }

    public readonly uint groupID;
    public readonly string casterID;

    /// <summary>The caster is often among them.</summary>
    public readonly IReadOnlyList<string> targetActors;

    /// <summary>Loose things that the step reached.</summary>
    public readonly IReadOnlyList<Body> dynamicObjects;

    public readonly Vector3 castingPosition, targetPosDir;

    /// <summary>What the condition has to say about its find, such as the speed of a hit.</summary>
    public readonly string conditionParam;

    public readonly int hitType;
    public readonly string hitTypeParam;

    /// <summary>Seconds, the caster's badges included.</summary>
    public readonly float duration;

    /// <summary>Null once the caster has left the match.</summary>
    public HumanController? Caster => HumanData.GetHumanController(groupID, casterID);

    /// <summary>Those who are still there.</summary>
    public IEnumerable<HumanController> Targets =>
        targetActors.Select(uid => HumanData.GetHumanController(groupID, uid)).OfType<HumanController>();

    /// <summary>
    /// Those who take on the row's status. Whoever doesn't, such as somebody who has just come back, must be spared what only
    /// the end of the status would end.
    /// </summary>
    public IEnumerable<HumanController> Susceptible =>
        Targets.Where(human => human.AllowCastingCommand(BaseStatusHelper.Parse(Row.actorStatusType)));

    /// <summary>The loose things that are still there. Whoever drives a ball away has played it.</summary>
    public IEnumerable<Body> ThingsToDrive()
    {
        foreach (var thing in dynamicObjects)
        {
            if (!thing.Exists()) continue;
            if (Caster is { } caster) thing.Get<Football>()?.Touch(caster);
            yield return thing;
        }
    }

    public string Text(int index) => pieces.Value[index].Trim();

    public float Number(int index) => SkillText.Number(Text(index));

    public int Whole(int index) => (int)Number(index);

    /// <summary>A parameter enlarged by the caster's badges.</summary>
    public float Scaled(int index, int modifier = 0) => Number(index) * GetTaskParamModifier(modifier);

    public float GetTaskParamModifier(int index) => index < modifiers.Length ? modifiers[index] : 1;

    float ModifierOf(string key) => Caster?.GetLevelModifier(key) ?? 1;
}
