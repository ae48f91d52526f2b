/*
 * Plays a list of sprites on the UIImage of its object. OnCreate sets the timing and hides it, and
 * OnStart begins if playOnAwake is set. OnUpdate gathers frame time, moves current on and calls
 * Play for each new picture. After the last picture it counts a round and calls Play(0), where the
 * mode decides between another round and Stop.
 */
using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>
/// Default, Once and Rewind end after one round; Loop and Pingpong go on until they are stopped.
/// </summary>
public enum MovieMode { Default, Once, Loop, Pingpong, Rewind }

/// <summary>A short film on an image, picture by picture. It is hidden until it plays.</summary>
public class UMovie : Component
{
    public string movieName = "";
    public List<string> spriteFrames = [];
    public MovieMode movieMode;
    public bool playOnAwake = true;
    public bool setNativeSize = true;

    readonly Dictionary<int, List<Action>> events = [];
    float frameSeconds = 0.05f, waited;
    int current, rounds;
    bool isPlaying;

    public int FrameCount => spriteFrames.Count;

    /// <summary>Pictures a second; a new value counts from the next stop.</summary>
    public int frameRate { get; set; } = 30;

    public Vector3 uiPosition { get => Owner.LocalPosition; set => Owner.LocalPosition = value; }

    public float showerWidth => Image?.Rect.Size.X ?? 0;

    public float showerHeight => Image?.Rect.Size.Y ?? 0;

    public CanvasGroup myCanvasGroup => Owner.GetOrAdd<CanvasGroup>();

    UIImage? Image => Get<UIImage>();

    /// <summary>Shows a picture and goes on from there. Returns the length of the film in seconds.</summary>
    public virtual float Play(int frame)
    {
        if (FrameCount == 0) return 0;
        int index = current = frame < FrameCount ? frame : 0;
        myCanvasGroup.Alpha = 1;
        isPlaying = true;
        bool isOver = rounds >= 1 && (movieMode is MovieMode.Default or MovieMode.Once or MovieMode.Rewind);
        // Even rounds run backwards: four pictures go 3, 2, 1, 0 and then 0, 1, 2, 3.
        if (movieMode == MovieMode.Pingpong && rounds % 2 == 0) index = FrameCount - 1 - index;
        // Rewind mirrors only the picture, not the index that events go by: with ten pictures,
        // event 0 comes with picture 9.
        if (isOver) Stop();
        else Show(movieMode == MovieMode.Rewind ? FrameCount - 1 - index : index);
        // Called from a copy, since an action may add or remove events of this frame, and changing
        // a list inside its own foreach throws.
        if (events.TryGetValue(index, out var calls))
            foreach (var call in calls.ToArray()) call();
        return frameSeconds * FrameCount;
    }

    public virtual void Pause() => isPlaying = false;

    public virtual void Resume()
    {
        if (rounds > 0) isPlaying = true;
    }

    /// <summary>Stops and hides it.</summary>
    public virtual void Reset()
    {
        Stop();
        myCanvasGroup.Alpha = 0;
    }

    /// <summary>Stops; the last picture stays.</summary>
    public virtual void Stop()
    {
        frameSeconds = 1f / frameRate;
        (waited, current, rounds, isPlaying) = (0, 0, 0, false);
    }

    public void RegistMovieEvent(int frame, Action action)
    {
        if (!events.TryGetValue(frame, out var calls)) events[frame] = calls = [];
        calls.Add(action);
    }

    public void UnregistMovieEvent(int frame, Action action) => events.GetValueOrDefault(frame)?.Remove(action);

    protected override void OnCreate()
    {
        if (movieName == "") movieName = "movieName";
        Reset();
    }

    protected override void OnStart()
    {
        if (playOnAwake) Play(0);
    }

    protected override void OnUpdate()
    {
        if (!isPlaying) return;
        waited += Clock.FrameTime;
        if (waited < frameSeconds) return;
        // Keeps the remainder, so the film holds its pace on uneven ticks. One update moves on by
        // one picture at most, and a long tick is caught up over the next ones.
        waited -= frameSeconds;
        if (++current < FrameCount)
        {
            Play(current);
            return;
        }
        current = 0;
        rounds++;
        Play(0);
    }

    void Show(int frame)
    {
        if (Image is not { } image) return;
        image.Sprite = spriteFrames[frame];
        if (setNativeSize) image.SetNativeSize();
    }
}
