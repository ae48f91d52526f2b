using Knockabout.Data.Tables;

namespace Knockabout.Match.Actor;

/// <summary>One status that a character holds, with who caused it and how long it lasts.</summary>
public sealed class AddStatusObject(string casterID, BaseStatus targetStatus, float duration)
{
    public const float NoLimit = -1;

    public AddStatusObject(string casterID, BaseStatus targetStatus, float duration, bool muteEvent, int hitType,
        string? hitTypeParam, string? statusParam, string? fxPrefabName, string? bindTarget) : this(casterID, targetStatus, duration)
    {
        this.muteEvent = muteEvent;
        this.hitType = hitType;
        this.hitTypeParam = hitTypeParam;
        this.statusParam = statusParam;
        this.fxPrefabName = fxPrefabName;
        this.bindTarget = bindTarget;
    }

    public readonly BaseStatus targetStatus = targetStatus;
    public readonly string casterID = casterID;
    public readonly bool muteEvent;

    /// <summary>Seconds left, or <see cref="NoLimit"/>.</summary>
    public float duration = duration;

    /// <summary>How the caster is credited if the character dies of it.</summary>
    public readonly int hitType;
    public readonly string? hitTypeParam;

    /// <summary>What the status itself needs to know: a speed factor, a key map.</summary>
    public readonly string? statusParam;

    /// <summary>Names of effects, and the body parts that they sit on, both separated by ";".</summary>
    public readonly string? fxPrefabName;
    public readonly string? bindTarget;

    /// <summary>What it does to its holder, from the moment it is held.</summary>
    internal HeldStatus? kind;

    public bool IsOver => duration is <= 0 and not NoLimit;

    public void Reduce(float seconds)
    {
        if (duration != NoLimit) duration = Math.Max(duration - seconds, 0);
    }
}
