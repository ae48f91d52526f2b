using System.Collections;
using System.Numerics;

namespace Knockabout.Engine.Scenes;

/// <summary>A piece of behaviour on an object. Its public fields are what a template sets.</summary>
public abstract class Component : IMortal
{
    bool enabled = true;

    public SceneObject Owner { get; internal set; } = null!;

    public bool IsDestroyed { get; internal set; }

    /// <summary>Its own switch; see <see cref="IsOn"/> for whether it works at the moment.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            RefreshOn();
        }
    }

    /// <summary>Enabled on an active object: gets its callbacks.</summary>
    public bool IsOn { get; private set; }

    public Vector3 Position { get => Owner.Position; set => Owner.Position = value; }

    public Quaternion Rotation { get => Owner.Rotation; set => Owner.Rotation = value; }

    /// <summary>Stands still with its scene.</summary>
    internal bool IsHeld => Loop.IsHeld && Owner.Root.SceneName != SceneTree.Kept;

    internal bool IsCreated { get; private set; }

    internal bool IsStarted { get; private set; }

    public T? Get<T>() where T : class => Owner.Get<T>();

    /// <summary>Takes only this component off its object, at the end of the tick.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        Graveyard.Add(this);
    }

    /// <summary>Runs the first step at once. On an inactive object it waits until that becomes active.</summary>
    public Routine StartRoutine(IEnumerator steps) => RoutineRunner.Start(steps, Segment.Frame, this);

    public void StopAllRoutines() => RoutineRunner.StopAll(this);

    /// <summary>Calls later, in game time, unless the object goes before.</summary>
    public Routine CallAfter(float seconds, Action action) => StartRoutine(FrameScheduler.Delayed(seconds, action));

    protected virtual void OnCreate() { }
    protected virtual void OnEnable() { }
    protected virtual void OnStart() { }
    protected virtual void OnPhysicsStep() { }
    protected virtual void OnUpdate() { }
    protected virtual void OnLateUpdate() { }
    protected virtual void OnDisable() { }
    protected virtual void OnDestroy() { }
    protected virtual void OnPause(bool isPaused) { }
    protected virtual void OnQuit() { }

    /// <summary>The object has got another parent or another place among its siblings.</summary>
    internal virtual void FamilyChanged() { }

    internal void CallPhysicsStep() => OnPhysicsStep();
    internal void CallUpdate() => OnUpdate();
    internal void CallLateUpdate() => OnLateUpdate();
    internal void CallPause(bool isPaused) => OnPause(isPaused);
    internal void CallQuit() => OnQuit();

    internal void Create()
    {
        if (IsCreated) return;
        IsCreated = true;
        Loop.Guard(OnCreate);
    }

    internal void Start()
    {
        IsStarted = true;
        Loop.Guard(OnStart);
    }

    internal void RefreshOn()
    {
        bool shouldBeOn = enabled && IsCreated && !IsDestroyed && Owner.IsActive;
        if (shouldBeOn == IsOn) return;
        IsOn = shouldBeOn;
        if (IsOn) Callbacks.Add(this);
        else Callbacks.Remove(this);
        Loop.Guard(IsOn ? OnEnable : OnDisable);
    }

    internal void Bury()
    {
        IsDestroyed = true;
        RefreshOn();
        StopAllRoutines();
        if (IsCreated) Loop.Guard(OnDestroy);
    }
}
