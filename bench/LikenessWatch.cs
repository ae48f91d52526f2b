/*
 * Adds up by name what a process shows and plays during a stretch of time. Listen hooks into
 * sounds and fight events beforehand; Look then goes through the visuals once a tick. Begin
 * empties the list and starts the count, Tell stops and prints it, with End as the line that the
 * reader waits for. Things seen count in seconds, sounds and events in times they came, all in one
 * dictionary that Note fills.
 */
using System.Globalization;
using System.Reflection;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Props;
using Expression = System.Linq.Expressions.Expression;

namespace Knockabout.Bench;

/// <summary>Writes down what there is to see and hear for somebody in front of this process, and what their screens are told.</summary>
static class LikenessWatch
{
    public const string End = "told";

    static readonly Dictionary<string, double> seen = [];
    static double last;

    public static bool IsOn { get; private set; }

    public static void Listen()
    {
        Audio.Posted += name => Note("sound " + name, 1);
        foreach (var hub in typeof(FightEvents).GetFields(BindingFlags.Static | BindingFlags.Public)) Hear(hub);
    }

    public static void Begin()
    {
        seen.Clear();
        IsOn = true;
    }

    /// <summary>Once a tick.</summary>
    public static void Look()
    {
        double passed = Clock.RealTime - last;
        // Kept up even while nothing is watched, or the first look after Begin would count all the
        // time since the last try.
        last = Clock.RealTime;
        if (!IsOn || passed <= 0) return;
        foreach (var visual in SceneTree.FindAll<Visual>())
        {
            if (!visual.Enabled) continue;
            string name = NameOf(visual);
            // Visuals of the same name add up: two alike, seen for one second, give 2.
            Note(name, passed);
            // Height weighted with time: something seen for 2 seconds at a scale of 1.5 gives 3,
            // so a wrong size shows even where the seconds agree.
            if (visual is not PuppetView) Note("size of " + name, passed * visual.Owner.Scale.Y);
        }
    }

    public static void Tell()
    {
        IsOn = false;
        // A tab parts name and number because names contain spaces; the reader takes only lines
        // with exactly two parts.
        foreach (var (what, much) in seen) Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{what}\t{much:0.00}"));
        Console.WriteLine(End);
    }

    static string NameOf(Visual visual) => visual switch
    {
        EffectView view => $"effect {view.effect} on {view.Owner.Parent?.Name}",
        ToyView view => $"toy {view.toy}{(view.burning ? " burning" : "")}{(view.loaded ? " loaded" : "")}{(IsMine(view) ? "" : Cover(view.Tint))}",
        PuppetView view => $"puppet {view.Owner.GetInParents<HumanController>()?.GetActorUID() ?? view.Owner.Name} {view.Mood}{Cover(view.Tint)}",
        WornView view => $"worn {view.toy}",
        _ => visual.GetType().Name,
    };

    /// <summary>They are hidden on devices only.</summary>
    static bool IsMine(ToyView view) => view.Owner.GetInParents<MinePropMeshController>() is not null;

    /// <summary>
    /// A clearness of 0.95 is unseen, 0.5 is half. At 0.1 or less any tint but the default one
    /// counts as tinted.
    /// </summary>
    static string Cover(Tint tint) => tint.Clearness > 0.9f ? " unseen" : tint.Clearness > 0.1f ? " half" : tint == default ? "" : " tinted";

    /// <summary>Events differ in their arguments, so a listener has to be built for each.</summary>
    static void Hear(FieldInfo hub)
    {
        // Relies on each public static field of FightEvents being of a delegate type; another
        // would have no Invoke.
        var invoke = hub.FieldType.GetMethod("Invoke")!;
        if (invoke.ReturnType != typeof(void)) return;
        var arguments = invoke.GetParameters().Select(p => Expression.Parameter(p.ParameterType)).ToArray();
        var note = Expression.Call(typeof(LikenessWatch).GetMethod(nameof(NoteEvent), BindingFlags.Static | BindingFlags.NonPublic)!,
            Expression.Constant(hub.Name), Expression.NewArrayInit(typeof(object), arguments.Select(a => Expression.Convert(a, typeof(object)))));
        // Builds a delegate of the hub's own type that boxes its arguments into an array for
        // NoteEvent. Combine keeps the listeners already there and accepts an empty hub.
        hub.SetValue(null, Delegate.Combine((Delegate?)hub.GetValue(null), Expression.Lambda(hub.FieldType, note, arguments).Compile()));
    }

    static void NoteEvent(string name, object[] with)
    {
        if (name == nameof(FightEvents.OnChangePropSlot)) with = with[..2]; // devices read in the prop's own name how often it can be used
        // Plain values become part of the name, so the same event with another number is another
        // entry; objects and positions are left out.
        Note($"event {name} {string.Join(' ', with.Where(w => w is string or int or bool or Enum))}", 1);
    }

    static void Note(string what, double much)
    {
        if (IsOn) seen[what] = seen.GetValueOrDefault(what) + much;
    }
}
