/*
 * Finds out, for each role, whether two buttons pressed shortly after each other add up to more
 * than they do singly. Fly sets one puppet per pair on a grid, brings them all into a situation,
 * presses both buttons and keeps the farthest and highest the hips came. Run subtracts what the
 * single buttons reached and reports the worst excess per situation. Dead then uses another yard
 * to see which buttons still respond after each pair. The empty name means no button, so single
 * presses and doing nothing go through the same code as the pairs.
 */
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
/// Any two buttons within half a second, by each puppet: they carry nobody much farther or higher than the two alone do
/// together, and afterwards every button works again.
/// </summary>
static class ButtonsBench
{
    const float SecondsOfFlight = 2, LongestSkill = 9, Room = 24;
    const int InARow = 8, Hugs = 10010;

    static readonly float[] pauses = [0, 0.3f];

    /// <summary>Each as a quick press does it, and how one sees that it works.</summary>
    static readonly Dictionary<string, (Action<HumanController> Press, Func<HumanController, bool> Works, bool IsSkill)> buttons = new()
    {
        [""] = (_ => { }, _ => true, false),
        ["jump"] = (Jump, puppet => puppet.IsDoingJump, false),
        ["punch"] = (puppet => { puppet.HumanActorMainActionDown(); puppet.HumanActorMainActionUp(); }, puppet => puppet.IsPunchingProcess(), false),
        ["grab"] = (puppet => puppet.Action2Function(), puppet => puppet.TryGrabLeft, false),
        ["head-butt"] = (puppet => puppet.CmdHumanActorAction3(), puppet => puppet.ContainStatus(bsHeadButting), false),
        ["dance"] = (puppet => puppet.CmdHumanActorAction4(), puppet => puppet.ContainStatus(bsDancing), false),
        ["trick"] = (puppet => puppet.HumanActorAction9Up(), puppet => puppet.InCasting || puppet.GetCharacterID() == Hugs, true), // who needs somebody in his arms for it
        ["great skill"] = (puppet => puppet.HumanActorAction8Up(), puppet => puppet.InCasting, true),
    };

    /// <summary>What everybody is doing when the first button goes down, and how many metres may come on top of the two alone.</summary>
    static readonly (string Name, float Farther, float Higher, Action<PuppetYard> Begin)[] situations =
    [
        ("from a stand", 1.5f, 0.5f, _ => { }),
        ("at a run", 2.5f, 0.75f, yard =>
        {
            // The steering stays on while the buttons are pressed; Fly takes it away half a second
            // after the first press.
            foreach (var puppet in yard.Puppets) PuppetYard.Steer(puppet, Vector3.UnitZ);
            yard.Run(1);
        }),
        ("in the air", 1.5f, 0.75f, yard =>
        {
            foreach (var puppet in yard.Puppets) Jump(puppet);
            yard.Run(0.2);
        }),
        ("carrying somebody", 1.5f, 0.75f, yard =>
        {
            // The loop walks a copy, so that the puppets entered inside it neither disturb it nor
            // get a partner themselves.
            foreach (var puppet in yard.Puppets.ToArray()) yard.Enter(puppet.Position.Flat + Vector3.UnitZ * 0.8f, 180)._humanActor.KnockOut();
            yard.Run(0.5);
            foreach (var puppet in yard.Puppets) puppet.Action2Function();
            yard.Run(2);
        }),
        ("just back", 1.5f, 0.5f, yard =>
        {
            foreach (var puppet in yard.Puppets) puppet.AddStatus(new AddStatusObject("", ssImmunity, PlayerConstSettings.IMMUNITY_TIME));
        }),
    ];

    public static void Run(BenchTable table)
    {
        var flights = situations.ToDictionary(s => s.Name, _ => new List<(string Name, Reach More)>());
        var dead = new List<string>();
        var builds = new HashSet<int>();
        foreach (var role in RoleStaticData.Instance.Data)
        {
            // Cuts off the first six characters of the icon's name; a shorter one would throw.
            string name = role.roleIcon[6..];
            // Add returns true for the first role of a build, which gets all 57 presses: 15 with
            // an empty side and 42 pairs of different buttons. Later roles of that build get 37,
            // the same 15 and the 22 pairs with a skill in them.
            var presses = Presses(onlySkills: !builds.Add(role.roleBody));
            foreach (float pause in pauses)
            {
                // Holds what the first situation gave for this role and pause, so "from a stand"
                // has to remain first in the list.
                Dictionary<(string First, string Second), Reach>? free = null;
                foreach (var (situation, _, _, begin) in situations)
                {
                    var reached = Fly(role.ID, presses, pause, begin);
                    free ??= reached; // whoever has thrown what he carried jumps as high as ever
                    // What happens without any button is contained in both single results and so
                    // is subtracted twice; adding it once makes up for that. If the pair comes 6 m
                    // far, the two alone 3 m and 2 m, and a puppet without buttons 1 m, the excess
                    // is 6 - 3 - 2 + 1 = 2 m.
                    foreach (var (first, second) in presses.Where(p => p is { First: not "", Second: not "" }))
                        flights[situation].Add(($"{name}: {first}, {second} after {pause} s", reached[(first, second)] - Alone(first, "") - Alone("", second) + reached[("", "")]));

                    // Takes the better of this situation and the stand, for distance and height
                    // separately, so a button that a situation hampers is still allowed its usual
                    // reach.
                    Reach Alone(string first, string second) => reached[(first, second)].Or(free[(first, second)]);
                }
            }
            // Once per role, outside the loop over the pauses, because Dead has a fixed pause of
            // its own.
            dead.AddRange(Dead(role.ID, presses).Select(pair => $"{name}: {pair}"));
        }
        foreach (var (situation, farther, higher, _) in situations)
        {
            // The farthest and the highest are looked for separately, so the note may name two
            // different pairs. MaxBy throws on an empty list of these tuples, so there must be at
            // least one role.
            var (far, high) = (flights[situation].MaxBy(f => f.More.Far), flights[situation].MaxBy(f => f.More.High));
            table.AtMost($"{situation}, farther than the two alone", far.More.Far, farther, "m");
            table.AtMost($"{situation}, higher than the two alone", high.More.High, higher, "m");
            table.Note($"{far.Name}; {high.Name}");
        }
        // The row counts all of them, though at most ten are named below it.
        table.AtMost("buttons that stay dead", dead.Count, 0);
        foreach (string button in dead.Take(10)) table.Note(button);
    }

    /// <summary>Each button alone, and all pairs. Of puppets of one build only the skills differ.</summary>
    static (string First, string Second)[] Presses(bool onlySkills) =>
    [
        .. from first in buttons.Keys from second in buttons.Keys
           where first is "" || second is "" || first != second && (!onlySkills || buttons[first].IsSkill || buttons[second].IsSkill)
           select (first, second),
    ];

    /// <summary>How far and how high the hips come by each pair, and by each button alone.</summary>
    static Dictionary<(string First, string Second), Reach> Fly(int role, (string First, string Second)[] presses, float pause, Action<PuppetYard> begin)
    {
        // Puppets, starts, results and presses share one index from here on; the pairs become keys
        // at the end and must therefore be distinct.
        var (yard, puppets) = Enter(role, presses.Length);
        begin(yard);
        // Taken after the situation has begun, so the run-up or the jump before the first button
        // doesn't count as distance.
        Vector3[] starts = [.. puppets.Select(p => p._interactionSystem.hips.Position)];
        var reached = new Reach[presses.Length];
        PressBoth(yard, puppets, presses, pause, Measure);
        // Fills up to half a second since the first press, whatever the pause: 0.5 s more after
        // none, 0.2 s more after 0.3 s. A pause above 0.5 would make this negative.
        yard.Run(0.5 - pause, Measure);
        foreach (var puppet in puppets) PuppetYard.Steer(puppet, default);
        yard.Run(SecondsOfFlight, Measure);
        return presses.Zip(reached).ToDictionary();

        void Measure()
        {
            for (int i = 0; i < presses.Length; i++)
            {
                var way = puppets[i]._interactionSystem.hips.Position - starts[i];
                // Keeps the maximum over all measured moments, not the final place. As the results
                // start at zero, a puppet that only sinks has a height of 0.
                reached[i] = reached[i].Or(new(way.Flat.Length(), way.Y));
            }
        }
    }

    /// <summary>Which buttons do nothing any more, and after which two.</summary>
    static IEnumerable<string> Dead(int role, (string First, string Second)[] presses)
    {
        var (yard, puppets) = Enter(role, presses.Length);
        PressBoth(yard, puppets, presses, 0.2f, () => { });
        // Lets whatever the two buttons started run out, so that a button isn't called dead merely
        // because a skill is still going on.
        yard.Run(LongestSkill);
        // The buttons are tried one after another on the same puppets, so each later one also
        // comes after the earlier tries. The empty one always counts as working.
        foreach (var (name, (press, works, _)) in buttons)
        {
            // Whoever fails the condition check at this moment is entered as having worked, which
            // keeps him out of the list for this button only.
            bool[] worked = [.. puppets.Select(p => !p.ConditionStateCheck())]; // a neighbour's bike may have run over him
            foreach (var puppet in puppets)
            {
                // Filled up before each try, so that a skill doesn't stay away for want of energy.
                puppet._humanActor.IncreaseEnergy(float.MaxValue);
                press(puppet);
            }
            yard.Run(2, () =>
            {
                // One moment in which the button shows its effect is enough, since many of these
                // states are over before the two seconds are.
                for (int i = 0; i < puppets.Length; i++) worked[i] |= works(puppets[i]);
            });
            foreach (var (pair, _) in presses.Zip(worked).Where(p => !p.Second)) yield return $"{name} after {pair.First}, {pair.Second}";
        }
    }

    /// <summary>One for each pair, far from each other.</summary>
    static (PuppetYard, HumanController[]) Enter(int role, int count)
    {
        var yard = new PuppetYard(seed: 1);
        SceneTree.Create("skills").Add<SkillManager>();
        SceneTree.Create("tags").Add<MultiTagSystem>();
        // Rows of eight, 24 apart, shifted by four places both ways: number 0 stands at (-96,
        // -96), number 10 at (-48, -72). The division is meant to drop the remainder, as it picks
        // the row.
        HumanController[] puppets = [.. Enumerable.Range(0, count).Select(i => yard.Enter(new Vector3(i % InARow - InARow / 2, 0, i / InARow - InARow / 2) * Room, 0, role))];
        foreach (var puppet in puppets) puppet.ReportTransform();
        yard.Run(0.8);
        return (yard, puppets);
    }

    /// <summary>
    /// Returns right after the second press without another tick, so the caller has to run the yard
    /// on to see its effect. Energy is filled up once, before the first press.
    /// </summary>
    static void PressBoth(PuppetYard yard, HumanController[] puppets, (string First, string Second)[] presses, float pause, Action eachTick)
    {
        foreach (var (puppet, pair) in puppets.Zip(presses))
        {
            puppet._humanActor.IncreaseEnergy(float.MaxValue);
            buttons[pair.First].Press(puppet);
        }
        yard.Run(pause, eachTick);
        foreach (var (puppet, pair) in puppets.Zip(presses)) buttons[pair.Second].Press(puppet);
    }

    static void Jump(HumanController puppet)
    {
        // Down and up follow each other with no tick between them, the quickest press there can
        // be.
        puppet.HumanActorAction1Down();
        puppet.HumanActorAction1Up();
    }

    /// <summary>Metres.</summary>
    readonly record struct Reach(float Far, float High)
    {
        /// <summary>
        /// Compares the two numbers independently, so the result can join the distance of one
        /// moment to the height of another.
        /// </summary>
        public Reach Or(Reach other) => new(MathF.Max(Far, other.Far), MathF.Max(High, other.High));

        public static Reach operator +(Reach one, Reach other) => new(one.Far + other.Far, one.High + other.High);

        public static Reach operator -(Reach one, Reach other) => new(one.Far - other.Far, one.High - other.High);
    }
}
