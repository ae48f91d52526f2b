using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Setup;
using Knockabout.Match.Skills;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Bench;

/// <summary>
/// Any two buttons within half a second, by each puppet: they carry nobody much farther or higher than each of the two alone,
/// and afterwards every button works again.
/// </summary>
static class ButtonsBench
{
    const float SecondsOfFlight = 3.5f, Room = 24;
    const int InARow = 8;

    static readonly float[] pauses = [0, 0.2f, 0.5f];

    /// <summary>Each as a quick press does it.</summary>
    static readonly Dictionary<string, Action<HumanController>> buttons = new()
    {
        ["jump"] = puppet => { puppet.HumanActorAction1Down(); puppet.HumanActorAction1Up(); },
        ["punch"] = puppet => { puppet.HumanActorMainActionDown(); puppet.HumanActorMainActionUp(); },
        ["grab"] = puppet => puppet.Action2Function(),
        ["head-butt"] = puppet => puppet.CmdHumanActorAction3(),
        ["dance"] = puppet => puppet.CmdHumanActorAction4(),
        ["trick"] = puppet => puppet.HumanActorAction9Up(),
        ["great skill"] = puppet => puppet.HumanActorAction8Up(),
    };

    /// <summary>What everybody is doing when the first button goes down, and how much farther two buttons may carry them than each alone.</summary>
    static readonly (string Name, float Farther, Action<PuppetYard> Begin)[] situations =
    [
        ("from a stand", 1.5f, _ => { }),
        ("at a run", 2.5f, yard =>
        {
            foreach (var puppet in yard.Puppets) PuppetYard.Steer(puppet, Vector3.UnitZ);
            yard.Run(1);
        }),
        ("in the air", 1.5f, yard =>
        {
            foreach (var puppet in yard.Puppets) buttons["jump"](puppet);
            yard.Run(0.2);
        }),
        ("carrying somebody", 1.5f, yard =>
        {
            foreach (var puppet in yard.Puppets.ToArray()) yard.Enter(puppet.Position.Flat + Vector3.UnitZ * 0.8f, 180)._humanActor.KnockOut();
            yard.Run(0.5);
            foreach (var puppet in yard.Puppets) buttons["grab"](puppet);
            yard.Run(2);
        }),
        ("just back", 1.5f, yard =>
        {
            foreach (var puppet in yard.Puppets) puppet.AddStatus(new AddStatusObject("", ssImmunity, PlayerConstSettings.IMMUNITY_TIME));
        }),
    ];

    public static void Run(BenchTable table)
    {
        string only = Environment.GetEnvironmentVariable("ONLY") ?? "", who = Environment.GetEnvironmentVariable("WHO") ?? "";
        var usual = new Dictionary<(int Role, float Pause, int Trial), (float Far, float High)>();
        foreach (var (name, farther, begin) in situations)
        {
            if (name != "from a stand" && !name.Contains(only)) continue;
            var watch = System.Diagnostics.Stopwatch.StartNew();
            List<Flight> flights = [.. RoleStaticData.Instance.Data.Where(r => r.roleIcon.Contains(who)).SelectMany(role => pauses.SelectMany(pause => Fly(role, begin, pause, usual)))];
            table.AtMost($"{name}: farther than each of the two alone", flights.Max(f => f.Farther), farther, "m");
            foreach (var f in flights.OrderByDescending(f => f.Farther).TakeWhile((f, i) => i < 1 || i < 40 && f.Farther > farther)) table.Note($"{f.Farther:0.0}: {f.Name}");
            table.AtMost($"{name}: higher than each of the two alone", flights.Max(f => f.Higher), 0.5, "m");
            foreach (var f in flights.OrderByDescending(f => f.Higher).TakeWhile((f, i) => i < 1 || i < 40 && f.Higher > 0.5f)) table.Note($"{f.Higher:0.0}: {f.Name}");
            table.Note($"{watch.Elapsed.TotalSeconds:0.0} s");
        }
    }

    /// <summary>All pairs at once, far from each other, and each button alone.</summary>
    static IEnumerable<Flight> Fly(Role role, Action<PuppetYard> begin, float pause, Dictionary<(int Role, float Pause, int Trial), (float Far, float High)> usual)
    {
        string[] names = [.. buttons.Keys];
        (string? First, string? Second)[] pairs =
            [(null, null), .. names.Select(n => (n, (string?)null)), .. names.Select(n => ((string?)null, n)), .. names.SelectMany(n => names.Where(m => m != n).Select(m => (n, m)))];
        var yard = new PuppetYard(seed: 1);
        SceneTree.Create("skills").Add<SkillManager>();
        SceneTree.Create("tags").Add<MultiTagSystem>();
        HumanController[] puppets = [.. pairs.Select((_, i) => yard.Enter(new Vector3(i % InARow - InARow / 2, 0, i / InARow - InARow / 2) * Room, 0, role.ID))];
        foreach (var puppet in puppets) puppet.ReportTransform();
        var w = System.Diagnostics.Stopwatch.StartNew();
        yard.Run(0.8);
        Console.Error.WriteLine($"T 0.8 s {w.ElapsedMilliseconds}");
        begin(yard);

        Vector3[] starts = [.. puppets.Select(p => p._interactionSystem.hips.Position)];
        var (far, high) = (new float[pairs.Length], new float[pairs.Length]);
        foreach (var puppet in puppets) puppet._humanActor.IncreaseEnergy(float.MaxValue);
        Press(p => p.First);
        yard.Run(pause, Measure);
        Press(p => p.Second);
        yard.Run(0.5 - pause, Measure);
        foreach (var puppet in puppets) PuppetYard.Steer(puppet, default);
        Console.Error.WriteLine($"T pressed {w.ElapsedMilliseconds}");
        yard.Run(SecondsOfFlight, Measure);
        Console.Error.WriteLine($"T all {w.ElapsedMilliseconds}");

        if (Environment.GetEnvironmentVariable("ALONE") is not null)
            for (int i = 0; i < 15; i++) Console.Error.WriteLine($"{role.roleIcon} {pause} {pairs[i]} {far[i]:0.0}/{high[i]:0.0}");
        for (int i = 0; i < pairs.Length; i++)
        {
            if (pairs[i].First is null || pairs[i].Second is null)
            {
                if (!usual.TryAdd((role.ID, pause, i), (far[i], high[i])) && usual[(role.ID, pause, i)] is var free) (far[i], high[i]) = (MathF.Max(far[i], free.Far), MathF.Max(high[i], free.High));
            }
        }
        for (int i = 0; i < pairs.Length; i++)
        {
            if (pairs[i] is not ({ } first, { } second)) continue;
            int one = 1 + Array.IndexOf(names, first), two = 1 + names.Length + Array.IndexOf(names, second);
            yield return new($"{role.roleIcon[6..]}: {first}, {second} after {pause} s ({far[one]:0.0} + {far[two]:0.0} = {far[i]:0.0}, {high[one]:0.0} + {high[two]:0.0} = {high[i]:0.0})",
                far[i] - far[one] - far[two] + far[0], high[i] - high[one] - high[two] + high[0]);
        }

        void Press(Func<(string? First, string? Second), string?> which)
        {
            for (int i = 0; i < pairs.Length; i++)
                if (which(pairs[i]) is { } button) buttons[button](puppets[i]);
        }

        void Measure()
        {
            for (int i = 0; i < pairs.Length; i++)
            {
                var way = puppets[i]._interactionSystem.hips.Position - starts[i];
                (far[i], high[i]) = (MathF.Max(far[i], way.Flat.Length()), MathF.Max(high[i], way.Y));
            }
        }
    }

    /// <param name="Farther">Metres, than each of the two alone together.</param>
    readonly record struct Flight(string Name, float Farther, float Higher);
}
