using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Skills;

/// <summary>Reaches those whose trunk or head is being touched by somebody whom the condition watches.</summary>
public abstract class ContactCondition : ICondition
{
    readonly List<PuppetRig> watched = [];
    readonly Dictionary<string, long> lastTouches = [];

    protected override bool EvaluateImpl(out Found found)
    {
        found = new Found([.. lastTouches.Where(t => t.Value >= Since).Select(t => t.Key)], []);
        PlayParticleEffect();
        return true;
    }

    public override void OnConditionDestroy()
    {
        foreach (var puppet in watched) puppet.OnPreMuscleCollision -= NoteTouch;
    }

    protected void Watch(HumanController? human)
    {
        if (human is null || watched.Contains(human._puppet)) return;
        watched.Add(human._puppet);
        human._puppet.OnPreMuscleCollision += NoteTouch;
    }

    /// <summary>The tick from which on a touch counts. Contacts are told in the tick before this one.</summary>
    protected virtual long Since => Clock.Frame - 1;

    /// <summary>Which parts of the watched puppet count.</summary>
    protected virtual bool Counts(Muscle own) => true;

    void NoteTouch(Muscle own, Collision collision, bool isPersisting)
    {
        if (!Counts(own) || collision.Collider.Get<Muscle>() is not { group: MuscleGroup.Hips or MuscleGroup.Spine or MuscleGroup.Head } touched) return;
        if (watched.Contains(touched.puppet) || touched.puppet.humanControl?.GetActorUID() is not { } uid || uid == casterUID) return;
        lastTouches[uid] = Clock.Frame;
    }
}
