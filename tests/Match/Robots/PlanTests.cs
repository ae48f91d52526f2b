using System.Collections;
using System.Reflection;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Robots;
using Knockabout.Match.Rules;
using Knockabout.Match.Tests.Rules;

namespace Knockabout.Match.Tests.Robots;

public class PlanTests : FreshGame
{
    /// <summary>What a robot finds out anew each time before it uses it, its clock, and whether it is still in the match.</summary>
    static readonly string[] mayStay = ["selfStatus", "propType", "selfPropStatus", "Elapsed", "lastStep", "counter", "enableRunningAI"];

    /// <summary>They aimed where the last rival had been, and the fallen kept each other in memory.</summary>
    [Fact]
    public void Nothing_of_a_plan_outlives_it()
    {
        var brawl = new Brawl("Map501", GameManager.GameType.TeamLife, 1, 2, 1, 2);
        while (brawl.Rules?.RecentGameState != GameManager.GameState.Combat) Loop.Tick();
        FirstAgent[] robots = [.. Enumerable.Range(0, 4).Select(i => brawl.Puppet(i).Owner.Get<FirstAgent>()!)];
        var before = Array.ConvertAll(robots, Read);
        Loop.Run(20);
        var during = Array.ConvertAll(robots, Read);

        foreach (var robot in robots) robot.ResetAI();
        var after = Array.ConvertAll(robots, Read);
        for (int i = 0; i < robots.Length; i++)
        {
            Assert.NotSame(during[i]["plan"], after[i]["plan"]);
            Assert.NotSame(during[i]["memory"], after[i]["memory"]);
            Assert.Empty(from field in after[i]
                         where field.Key is not ("plan" or "memory") && !Equals(field.Value, before[i][field.Key]) && !mayStay.Any(field.Key.Contains)
                         select $"{field.Key} was {before[i][field.Key]} and is {field.Value}");
        }
    }

    static Dictionary<string, object?> Read(FirstAgent robot) =>
        typeof(FirstAgent).GetFields(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public | BindingFlags.DeclaredOnly)
            .ToDictionary(field => field.Name, field => field.GetValue(robot) is ICollection many ? many.Count : field.GetValue(robot));
}
