/*
 * Pins down how a stick's direction is rounded to one of 32 numbered ways: 0 for a stick at rest,
 * 1 for (0, 1), then on through 9, 17 and 25 at the quarter turns.
 */
using System.Numerics;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Tests.Actor;

public class InputTests
{
    /// <summary>
    /// The ways lie 11.25 degrees apart, so one gives over to the next at 5.625: (0.09, 0.996) is
    /// 5.2 degrees off and stays 1, (0.1, 0.995) is 5.7 degrees off and becomes 2.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(0, 1, 1)]
    [InlineData(1, 0, 9)]
    [InlineData(0, -1, 17)]
    [InlineData(-1, 0, 25)]
    [InlineData(0.1f, 0.995f, 2)]
    [InlineData(0.09f, 0.996f, 1)]
    [InlineData(0.9999f, -0.01f, 9)]
    [InlineData(0.70711f, -0.70711f, 13)]
    [InlineData(-0.70711f, 0.70711f, 29)]
    [InlineData(-0.70711f, -0.70711f, 21)]
    public void A_stick_becomes_the_nearest_of_32_ways(float x, float y, byte index) =>
        Assert.Equal(index, DirectionHelper.GetIndex(new Vector2(x, y)));

    [Fact]
    public void Every_way_leads_back_to_its_number()
    {
        // 0 is left out, since it means a stick at rest and no way.
        for (byte i = 1; i <= 32; i++) Assert.Equal(i, DirectionHelper.GetIndex(DirectionHelper.GetDirection(i)));
    }
}
