/*
 * Raises the separationSpeed of bodies that enter to 4 and sets it to 0.5 when they leave. rbList
 * remembers who is inside, so that OnDestroy can slow them down too.
 */
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Tools;

/// <summary>Whatever is inside is driven out of others faster than usual.</summary>
public sealed class TestTrigger : Component, ITriggerReceiver
{
    const float Fast = 4, Usual = 0.5f;

    readonly List<Body> rbList = [];

    public void OnTriggerEnter(Collider other)
    {
        if (other.Body is not { } body) return;
        body.separationSpeed = Fast;
        // Held once however often it enters, as Remove takes out a single entry.
        if (!rbList.Contains(body)) rbList.Add(body);
    }

    public void OnTriggerExit(Collider other)
    {
        if (other.Body is not { } body) return;
        body.separationSpeed = Usual;
        rbList.Remove(body);
    }

    protected override void OnDestroy()
    {
        // Bodies that were destroyed while inside are passed over.
        foreach (var body in rbList.Where(body => body.Exists())) body.separationSpeed = Usual;
        rbList.Clear();
    }
}
