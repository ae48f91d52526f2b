/*
 * Plays fifty matches in one process and compares the scene tree and the managed heap after the
 * last one with what they were after the tenth.
 */
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Tests.Screens;

/// <summary>An evening of play, on demand: ./test -explicit on -method '*evening*'</summary>
public sealed class FlowLoopTests : FlowGame
{
    [Fact(Explicit = true)]
    public void An_evening_of_fifty_matches_leaves_nothing_behind()
    {
        var (objects, bytes) = (0, 0L);
        for (int match = 1; match <= 50; match++)
        {
            Press("quickStartObject");
            Await(UINames.UIMatchConfirm, "_okButton");
            Press("_okButton");
            TakePuppet();
            EndFight();
            LeaveResults();
            AwaitLobby();
            Loop.Run(1);
            long memory = GC.GetTotalMemory(forceFullCollection: true);
            Console.WriteLine($"{match}: {CountObjects()} objects, {memory / 1024} KB");
            // Measured after the tenth match, so whatever the first ten load and keep doesn't
            // count as growth.
            if (match == 10) (objects, bytes) = (CountObjects(), memory);
        }
        Assert.InRange(CountObjects(), 0, objects + 20);
        // A third more may remain: a mark of 90 MB lets 120 MB pass.
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true), 0, bytes + bytes / 3);
    }

    static int CountObjects() => SceneTree.Roots.Sum(Count);

    /// <summary>
    /// The thing itself counts too, so one with two childless children gives 3.
    /// </summary>
    static int Count(SceneObject thing) => 1 + thing.Children.Sum(Count);
}
