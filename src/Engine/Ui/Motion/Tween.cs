using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Something that changes over a time, such as panel.FadeTo(1, 0.2f). It ends with the object that it belongs to. Routines can wait for it.</summary>
public sealed class Tween : IWait
{
    static readonly List<Tween> running = [];

    readonly SceneObject? owner;
    readonly float seconds;
    readonly Action<float> step;
    Easing easing = Easing.QuadOut;
    Action? done;
    float time;
    int rounds = 1;
    bool isYoyo, isRealTime;

    static Tween() => Loop.Add(Phase.Update, StepAll);

    Tween(SceneObject? owner, float seconds, Action<float> step) => (this.owner, this.seconds, this.step) = (owner, seconds, step);

    public bool IsOver { get; private set; }

    /// <summary>Calls the step with a part from 0 to 1, from the next tick on.</summary>
    public static Tween Run(SceneObject? owner, float seconds, Action<float> step)
    {
        var tween = new Tween(owner, seconds, step);
        running.Add(tween);
        return tween;
    }

    /// <summary>Ends what moves this object, where it stands.</summary>
    public static void KillAll(SceneObject owner)
    {
        foreach (var tween in running)
            if (tween.owner == owner) tween.IsOver = true;
    }

    public Tween With(Easing value)
    {
        easing = value;
        return this;
    }

    /// <summary>Goes on while the game is paused.</summary>
    public Tween InRealTime()
    {
        isRealTime = true;
        return this;
    }

    /// <summary>Plays again and again, -1 times for ever; as a yoyo every second time backwards.</summary>
    public Tween Repeat(int times = -1, bool yoyo = false)
    {
        (rounds, isYoyo) = (times, yoyo);
        return this;
    }

    public Tween Then(Action action)
    {
        done += action;
        return this;
    }

    /// <summary>Stops it where it is; what should follow doesn't.</summary>
    public void Kill() => IsOver = true;

    static void StepAll()
    {
        int count = running.Count;
        for (int i = 0; i < count; i++) Loop.Guard(running[i].Step);
        running.RemoveAll(tween => tween.IsOver);
    }

    void Step()
    {
        if (owner is { IsDestroyed: true }) IsOver = true;
        if (IsOver) return;
        time += isRealTime ? Clock.Step : Clock.FrameTime;
        float round = seconds <= 0 ? rounds : time / seconds;
        // Sums of ticks miss a round number of seconds by a hair.
        bool isDone = rounds >= 0 && round >= rounds - 0.0001f;
        float part = isDone ? 1 : round % 1;
        bool isBack = isYoyo && (isDone ? rounds - 1 : (int)round) % 2 == 1;
        step(easing.Apply(isBack ? 1 - part : part));
        if (!isDone) return;
        IsOver = true;
        done?.Invoke();
    }
}
