/*
 * Checks that stickers drawn from RandomGenerator repeat under the same seed, yet do not advance
 * Chance.Source: its first number is the same before any draw as after 120 of them.
 */
using Knockabout.Match.Setup;

namespace Knockabout.Match.Tests.Setup;

public sealed class RandomGeneratorTests : FreshGame
{
    [Fact]
    public void Stickers_take_nothing_from_the_luck_of_a_fight_and_come_again_when_it_is_played_again()
    {
        Chance.Seed(7);
        int next = Chance.Source.Next();
        int[] stickers = Draw();
        Assert.All(stickers, number => Assert.InRange(number, 0, 5));

        Chance.Seed(7);
        Assert.Equal(stickers, Draw());
        Assert.Equal(next, Chance.Source.Next());
    }

    static int[] Draw() => [.. Enumerable.Range(0, 120).Select(_ => RandomGenerator.Next(RandomGeneratorType.Battle, 6))];
}
