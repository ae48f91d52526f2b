using System.Globalization;
using System.Numerics;
using Knockabout.Engine;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout;

/// <summary>
/// Plays a list of what a player does, for tests and for pictures. A line is a time in seconds and an act; + counts from the line before:
/// <code>
/// 1      click quickStartObject    a thing on the screen by its whole name in the template, or a point of 1920 by 1080: click 960 540
/// +0.5   drag 300 300 500 300      press, move, let go; each by itself: press 300 300, move 500 300, release 500 300
/// 3      down W                    until: 4 up W
/// 5      tap Space                 also gamepad buttons: tap South
/// 5.5    stick LeftX 0.8
/// 6      text Hello
/// 7      picture out/main.png
/// +1     await _returnButton       until it is on the screen; a + in the next line counts from then
/// </code>
/// </summary>
public sealed class Script : IDisposable
{
    const double LongestWait = 600, UsualWait = 60;

    readonly record struct Act(double Time, bool IsRelative, string[] Words, int Line);

    readonly Queue<Act> acts = new();
    readonly IDisposable step;
    readonly string file;
    double last;
    string? awaited;
    int awaitedBy;
    bool hasWarned;

    public Script(string file)
    {
        this.file = file;
        var lines = File.ReadAllLines(file);
        for (int i = 0; i < lines.Length; i++)
        {
            var words = lines[i].Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0) continue;
            acts.Enqueue(new(Number(words[0]), words[0][0] == '+', words, i + 1));
        }
        step = Loop.Add(Phase.End, PlayDue);
    }

    /// <summary>Asked for a picture, by its file.</summary>
    public event Action<string> PictureWanted = _ => { };

    public bool IsOver => acts.Count == 0 && awaited is null;

    public void Dispose() => step.Dispose();

    void PlayDue()
    {
        while (!IsWaiting() && acts.TryPeek(out var next) && Due(next) <= Clock.RealTime)
        {
            acts.Dequeue();
            last = Due(next);
            Play(next.Words, next.Line);
        }
    }

    double Due(Act act) => act.Time + (act.IsRelative ? last : 0);

    bool IsWaiting()
    {
        if (awaited is null) return false;
        bool hasCome = SceneTree.FindObject(awaited) is not null;
        double waited = Clock.RealTime - last;
        if (!hasCome && !hasWarned && waited >= UsualWait)
        {
            hasWarned = true;
            Log.Fault(file, awaitedBy, $"{awaited} hasn't come in a minute; is that its name?");
        }
        if (!hasCome && waited < LongestWait) return true;
        if (!hasCome) Log.Error($"{file}: {awaited} never came");
        (awaited, last) = (null, Clock.RealTime);
        return false;
    }

    void Play(string[] words, int line)
    {
        try
        {
            if (words[1] == "await") (awaited, awaitedBy, hasWarned) = (words[2], line, false);
            else Play(words[1], words[2..]);
        }
        catch (Exception e) when (e is FormatException or ArgumentException or IndexOutOfRangeException)
        {
            Log.Fault(file, line, e.Message);
        }
    }

    void Play(string act, string[] words)
    {
        switch (act)
        {
            case "click": Drag(PlaceOf(words), PlaceOf(words)); break;
            case "drag": Drag(PlaceOf(words[..2]), PlaceOf(words[2..])); break;
            case "press": Devices.Post(new PointerEvent(0, PointerMove.Pressed, PlaceOf(words))); break;
            case "move": Devices.Post(new PointerEvent(0, PointerMove.Moved, PlaceOf(words))); break;
            case "release": Devices.Post(new PointerEvent(0, PointerMove.Released, PlaceOf(words))); break;
            case "wheel": Devices.Post(new ScrollEvent(Devices.MousePosition, new Vector2(0, Number(words[0])))); break;
            case "down": Post(words[0], true); break;
            case "up": Post(words[0], false); break;
            case "tap": Post(words[0], true); Post(words[0], false); break;
            case "stick": Devices.Post(new PadAxisEvent(0, Enum.Parse<PadAxis>(words[0]), Number(words[1]))); break;
            case "text": Devices.Post(new TextEvent(string.Join(' ', words))); break;
            case "picture": PictureWanted(words[0]); break;
            default: throw new FormatException($"nobody can {act}");
        }
    }

    static void Post(string name, bool isDown)
    {
        if (Enum.IsDefined(typeof(Key), name)) Devices.Post(new KeyEvent(Enum.Parse<Key>(name), isDown));
        else if (Enum.IsDefined(typeof(PadButton), name)) Devices.Post(new PadButtonEvent(0, Enum.Parse<PadButton>(name), isDown));
        else throw new FormatException($"no key is called {name} (Key.cs has them: Enter, D1 …), and no button: those are {string.Join(", ", Enum.GetNames<PadButton>())}");
    }

    static void Drag(Vector2 from, Vector2 to)
    {
        Devices.Post(new PointerEvent(0, PointerMove.Moved, from));
        Devices.Post(new PointerEvent(0, PointerMove.Pressed, from));
        const int steps = 5;
        for (int i = 1; i <= steps && from != to; i++) Devices.Post(new PointerEvent(0, PointerMove.Moved, Vector2.Lerp(from, to, i / (float)steps)));
        Devices.Post(new PointerEvent(0, PointerMove.Released, to));
    }

    /// <summary>Two numbers are a point of a picture of 1920 by 1080; a word names something on the screen.</summary>
    static Vector2 PlaceOf(string[] words)
    {
        if (words.Length == 2) return new Vector2(Number(words[0]), Number(words[1])) * Devices.ScreenSize / new Vector2(1920, 1080);
        var rect = SceneTree.FindObject(words[0])?.Get<RectTransform>() ?? throw new FormatException($"nothing on the screen is called {words[0]}");
        var pixels = UIScreen.ToPixels(rect.WorldCentre);
        return pixels with { Y = Devices.ScreenSize.Y - pixels.Y };
    }

    static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
