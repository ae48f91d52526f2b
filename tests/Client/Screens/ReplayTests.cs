/*
 * Plays the same fight of six robots twice, once with the fight's screens open, and compares the
 * two courses as text. Any screen that writes to the match or uses up its chance numbers would
 * make them differ.
 */
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Rules;
using Knockabout.Match.Tests.Rules;
using Knockabout.Toybox;

namespace Knockabout.Client.Tests.Screens;

public sealed class ReplayTests : FreshGame
{
    [Fact]
    public void Who_watches_a_match_changes_nothing_in_it() => Assert.Equal(Fight(isWatched: false), Fight(isWatched: true));

    /// <summary>Where six robots are, and how well, every ten seconds.</summary>
    static string Fight(bool isWatched)
    {
        // Both fights must start from the same state of the loop, or they would differ without
        // anybody watching.
        Loop.Reset(Now);
        Toys.Register();
        if (isWatched)
            foreach (var screen in (string[])[UINames.UIFightScore, UINames.UIFightKillEvent, UINames.UIFight]) UIViewManager.Instance.OpenUI(screen);
        var brawl = new Brawl(GameManager.GameType.Point, 1, 2, 3, 4, 5, 6);
        var course = new List<string>();
        for (int time = 0; time < 90; time += 10)
        {
            Loop.Run(10);
            // A puppet that is missing leaves its place empty instead of failing, so its absence
            // is compared too.
            for (int i = 0; i < 6; i++) course.Add($"{time} {Brawl.Name(i)} {brawl.Puppet(i)?._interactionSystem.hips.Position} {brawl[i]._maxHp} {brawl[i].GetKillScore()}");
        }
        if (isWatched) UIViewManager.Instance.ClearUI();
        return string.Join('\n', course);
    }
}
