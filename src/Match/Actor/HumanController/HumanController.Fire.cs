using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    const float Ignited = 100;

    /// <summary>What burns this character, and what it passes on.</summary>
    internal float fireDamagePerSecond, fireDuration, maxFireDuration;

    /// <summary>How hot each burning neighbour has made the character.</summary>
    readonly Dictionary<string, float> ignitionBy = [];
    float lastHighestUpdateIgniteValue;

    /// <summary>For the fire that the caller then lights with a status.</summary>
    public void SetPlayerOnFire(float damagePerSecond, float inputFireDuration, float inputMaxFireDuration) =>
        (fireDamagePerSecond, fireDuration, maxFireDuration) = (damagePerSecond, inputFireDuration, inputMaxFireDuration);

    public void MakePlayerCrazy(float deltaAngle) => crazyDeltaAngle = deltaAngle;

    /// <summary>The one who lit the first fire answers for all that it lights.</summary>
    internal void TryToIgnite(HumanController by, string arsonist, float deltaTime)
    {
        float heat = ignitionBy.GetValueOrDefault(by.GetActorUID()) + GameSettings.IGNITE_DAMAGE_INCREASE_VALUE_PER_SECOND * deltaTime;
        ignitionBy[by.GetActorUID()] = heat;
        if (heat < Ignited) return;

        ignitionBy.Clear();
        SetPlayerOnFire(by.fireDamagePerSecond, by.fireDuration, by.maxFireDuration);
        AddStatus(new AddStatusObject(arsonist, ssFire, fireDuration, false, GameSettings.KILL_TYPE_PROP, "10500", "", "", ""));
        if (ContainStatus(ssFire)) ActorEvents.OnFirePass?.Invoke(by.GetActorUID()); // some bodies don't burn
        AddStatus(new AddStatusObject(arsonist, ssCrazy, fireDuration, false, GameSettings.KILL_TYPE_PROP, "10500", "", "", ""));
        MakePlayerCrazy(PlayerConstSettings.CRAZY_DELTAANGULAR);
    }

    void UpdateIgnite(float deltaTime)
    {
        float highest = 0;
        foreach (var (uid, heat) in ignitionBy)
        {
            float left = heat - GameSettings.IGNITE_DAMAGE_DECREASE_VALUE_PER_SECOND * deltaTime;
            if (left > 0) ignitionBy[uid] = left;
            else ignitionBy.Remove(uid);
            highest = Math.Max(highest, left);
        }
        if (highest == lastHighestUpdateIgniteValue) return;
        lastHighestUpdateIgniteValue = highest;
        ChangeFx(FxState.FireProgress, highest > 0, highest);
    }

    /// <summary>Characters in reach who matter, any part of whom is that near to any part of this one.</summary>
    internal IEnumerable<HumanController> Neighbours(float distance, Func<HumanController, bool> matters) => _interactionSystem.characterTriggers
        .Select(trigger => trigger.Exists() ? trigger.humanController : null).OfType<HumanController>().Distinct()
        .Where(other => other != this && matters(other) && IsNear(other, distance));

    bool IsNear(HumanController other, float distance)
    {
        foreach (var own in _puppet.muscles)
            foreach (var their in other._puppet.muscles)
                if ((own.Position - their.Position).LengthSquared() < distance * distance) return true;
        return false;
    }
}
