using System.Collections;
using System.Numerics;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>Where skills go.</summary>
public partial class CharacterInteraction
{
    const uint Rival = 1, FallenFriend = 2, AwakeRival = 3;
    const float SecondsToBegin = 0.12f;

    static readonly Pose placeMine = Pose.Named("placeMine");

    /// <summary>The gesture of putting down a mine keeps both arms busy.</summary>
    public bool isCastAction { get; private set; }

    public Vector3 skillDirection { get; private set; }
    public Vector3 splatDirection { get; private set; }

    /// <summary>Where the skill under way goes, whatever the stick says, and how much longer.</summary>
    Vector3 aimOfSkill;
    float secondsOfAim;

    /// <summary>By the controller: the puppet turns where its skill goes.</summary>
    public Vector3 AimSkill(Vector3 way, bool isSmall)
    {
        if (isSmall) smallSkillDirection = way;
        (aimOfSkill, secondsOfAim) = (way, way == default ? 0 : SecondsToBegin);
        return direction = way;
    }

    /// <summary>As long as the legs rest, and until the deed has begun: what is steered afterwards begins there, too.</summary>
    bool KeepsAim()
    {
        if (!Has(ssCastSkill1) && !Has(ssCastSkill3)) secondsOfAim -= Clock.FrameTime;
        return secondsOfAim > 0;
    }

    /// <summary>Where the player points; else over the ground to the nearest one of the kind within the radius, or straight ahead.</summary>
    public Vector3 SetSkillDir(uint skillDirType, uint dirRadius)
    {
        if (propDirection != default) return splatDirection = propDirection;
        var target = NearestFor(skillDirType, dirRadius);
        var ahead = MathF.Abs(direction.X) < 0.1f && MathF.Abs(direction.Z) < 0.1f ? spine.Position - hips.Position : direction;
        return splatDirection = (target is null ? ahead : target._interactionSystem.spine.ActingBody.Position - spine.ActingBody.Position).Flat.Unit;
    }

    public IEnumerator DoCastAction(float seconds)
    {
        isCastAction = true;
        for (float time = 0; time < seconds; time += Clock.FrameTime)
        {
            placeMine.Hold(this);
            yield return null;
        }
        isCastAction = false;
    }

    HumanController? NearestFor(uint kind, float radius)
    {
        HumanController? best = null;
        foreach (var human in HumanData.GetAllHumanControllerInGroupID(humanControl.GetActorGroupID()))
        {
            if (human == humanControl || human._humanActor._isDead || human._interactionSystem.IsGone || !IsMeant(kind, human)) continue;
            float distance = Vector3.Distance(human._interactionSystem.spine.ActingBody.Position, spine.ActingBody.Position);
            if (distance < radius) (best, radius) = (human, distance);
        }
        return best;
    }

    bool IsMeant(uint kind, HumanController human)
    {
        bool isFriend = humanControl._humanActor.IsTeammateOf(human._humanActor), sleeps = human.ContainStatus(bsUnconcious);
        return kind switch
        {
            Rival => !isFriend,
            AwakeRival => !isFriend && !sleeps,
            FallenFriend => isFriend && sleeps,
            _ => false,
        };
    }
}
