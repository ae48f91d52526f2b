/*
 * Keeps track of which other triggers overlap the character's own one and answers questions about
 * them. OnStart calls StartSeeing, which finds selfTrigger and registers OnComing and OnLeaving;
 * these two then fill and empty characterTriggers. Reachable prunes that list and filters it into
 * `reachable`, from which GetBestInteraction and Choose pick. Box-shaped dead zones also go into a
 * list of their own, which OnLeaving doesn't touch and CheckDeadZoneInInteraction reads.
 */
using System.Collections;
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Actor;

/// <summary>Who and what is near enough to matter.</summary>
public partial class CharacterInteraction
{
    /// <summary>Triggers inside the own one, in the order of their arrival.</summary>
    public readonly List<CharacterInteractionTrigger> characterTriggers = [];

    /// <summary>
    /// Reachable hands out this very list and clears it on its next call, so a caller must not keep
    /// it or call Reachable again while walking it.
    /// </summary>
    readonly List<CharacterInteractionTrigger> reachable = [];

    /// <summary>Deadly places stay deadly after the puppet has flown through their edge.</summary>
    readonly List<BoxCollider> everFoundDeadZoneBoxColliderList = [];

    /// <summary>
    /// A trigger that is near enough lowers maxDistance to its own distance, so the last one taken
    /// is the nearest. Null means that nothing suitable was nearer than the limit.
    /// </summary>
    public CharacterInteractionTrigger? GetBestInteraction(SceneObject character, float maxDistance, bool tryToFindCharacter, bool tryToFindEnvironment)
    {
        CharacterInteractionTrigger? best = null;
        foreach (var trigger in Reachable())
        {
            if (!(trigger.character && tryToFindCharacter || trigger.enviornment && tryToFindEnvironment)) continue;
            float distance = Vector3.Distance(character.Position, trigger.Collider.ClosestPoint(character.Position));
            if (distance < maxDistance) (best, maxDistance) = (trigger, distance);
        }
        return best;
    }

    bool CheckDeadZoneInInteraction(Vector3 place)
    {
        foreach (var zone in everFoundDeadZoneBoxColliderList)
        {
            if (!zone.Exists()) continue;
            // Twice the offset from the centre is compared with the full size: 1.5 off the centre
            // gives 3, which is inside a box 4 wide. The edge itself counts as inside.
            var inside = Vector3.Abs(zone.Owner.ToLocal(place) - zone.centre) * 2;
            if (inside.X <= zone.size.X && inside.Y <= zone.size.Y && inside.Z <= zone.size.Z) return true;
        }
        return false;
    }

    /// <summary>What can be seen and touched. The same list each time, since every puppet looks round in every frame.</summary>
    List<CharacterInteractionTrigger> Reachable()
    {
        // This has to come before the loop below, which reads humanController of characters
        // without a null check.
        characterTriggers.RemoveAll(t => !t.Exists() || t.character && !t.humanController.Exists());
        reachable.Clear();
        foreach (var trigger in characterTriggers)
            if (trigger.enviornment || trigger.character && !trigger.humanController!.ContainStatus(BaseStatus.ssInvisible) && !trigger.humanController.ContainStatus(BaseStatus.ssImmunity))
                reachable.Add(trigger);
        return reachable;
    }

    void StartSeeing()
    {
        selfTrigger = Owner.GetInChildren<CharacterInteractionTrigger>() ?? throw new InvalidOperationException($"{Owner} can't see");
        selfTrigger.RegisterAction(OnComing, OnLeaving);
        StartRoutine(LookAround());
    }

    /// <summary>Whoever stood there first is met as well.</summary>
    IEnumerator LookAround()
    {
        yield return Wait.TickEnd;
        selfTrigger.DisableTrigger();
        selfTrigger.EnableTrigger();
    }

    void OnComing(Collider other)
    {
        if (other.Get<CharacterInteractionTrigger>() is not { } trigger || trigger == selfTrigger) return;
        if (trigger.deadZone && other is BoxCollider box && !everFoundDeadZoneBoxColliderList.Contains(box)) everFoundDeadZoneBoxColliderList.Add(box);
        if (!characterTriggers.Contains(trigger)) characterTriggers.Add(trigger);
    }

    void OnLeaving(Collider other)
    {
        if (other.Get<CharacterInteractionTrigger>() is { } trigger) characterTriggers.Remove(trigger);
    }
}
