using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Skills;

/// <summary>One cast: what whoever casts a skill tells the <see cref="SkillManager"/>.</summary>
public sealed record PushSkillParameter(
    uint groupID,
    string casterID,
    uint skillID,
    bool isBSkill,
    Vector3 executePosition,
    Vector3 targetPosDir,
    int hitType,
    string hitTypeParam)
{
    /// <summary>Hit types: how a kill is credited.</summary>
    public const int NoHit = 0, SkillHit = 2, PropHit = 3;

    /// <summary>Goes when the skill first takes effect, as a thrown bottle does.</summary>
    public SceneObject? gameObjectToDestroy { get; init; }

    /// <summary>Given to every condition; often the UID of whom the cast is about.</summary>
    public string extraParam { get; init; } = "";
}
