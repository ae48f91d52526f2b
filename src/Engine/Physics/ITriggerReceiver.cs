namespace Knockabout.Engine.Physics;

/// <summary>A component that hears what enters its trigger, or which triggers it enters itself.</summary>
public interface ITriggerReceiver
{
    void OnTriggerEnter(Collider other) { }

    void OnTriggerStay(Collider other) { }

    void OnTriggerExit(Collider other) { }
}
