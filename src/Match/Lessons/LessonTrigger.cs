using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Puppet;

namespace Knockabout.Match.Lessons;

/// <summary>A zone that waits for one of a lesson's actors, reports once and is gone.</summary>
public abstract class LessonTrigger : Component, ITriggerReceiver
{
    bool everTriggered;

    /// <summary>For whom it waits.</summary>
    protected abstract string AwaitedUID { get; }

    /// <summary>What goes with it; otherwise only the zone itself.</summary>
    protected virtual SceneObject Whole => Owner;

    public void OnTriggerEnter(Collider other)
    {
        if (other.Owner.GetInParents<PuppetRig>()?.humanControl is { } actor && actor.GetActorUID() == AwaitedUID && Counts(actor)) Fire(OnReached);
    }

    /// <summary>Whoever stood there before the zone came counts, too.</summary>
    public void OnTriggerStay(Collider other) => OnTriggerEnter(other);

    protected abstract void OnReached();

    /// <summary>As long as not, the zone goes on waiting.</summary>
    protected virtual bool Counts(HumanController actor) => true;

    protected void Fire(Action report)
    {
        if (everTriggered) return;
        everTriggered = true;
        Whole.Destroy();
        report();
    }
}
