using Knockabout.Engine.Drawing;
using Knockabout.Window;

namespace Knockabout.Client.Tests.Window;

public class QualityKeeperTests
{
    sealed class Wall : TimeProvider
    {
        public double Seconds { get; set; }

        public override long GetTimestamp() => (long)(Seconds * TimestampFrequency);
    }

    readonly Wall wall = new();

    /// <summary>Seconds that a picture takes in each quality, from high to small, and where the machine is after 15 seconds.</summary>
    [Theory]
    [InlineData(0.01, 0.01, 0.01, 0.01, "High")]
    [InlineData(0.1, 0.03, 0.02, 0.02, "Medium")]
    [InlineData(0.4, 0.2, 0.05, 0.05, "Low")]     // two cores without a graphics card
    [InlineData(1.5, 0.9, 0.5, 0.1, "Small")]     // the same with a large window
    public void The_slower_the_machine_the_sooner_it_is_helped(double high, double medium, double low, double small, string expected)
    {
        var seconds = new Dictionary<Quality, double> { [Quality.High] = high, [Quality.Medium] = medium, [Quality.Low] = low, [Quality.Small] = small };
        Assert.Equal(typeof(Quality).GetField(expected)!.GetValue(null), After(15, Quality.High, quality => seconds[quality]));
    }

    [Fact]
    public void A_fluent_machine_that_was_away_for_a_while_is_still_fluent()
    {
        var keeper = new QualityKeeper(wall);
        for (int i = 0; i < 200; i++)
        {
            wall.Seconds += i % 50 == 49 ? 60 : 0.016;
            Assert.Equal(Quality.High, keeper.Judge(Quality.High));
        }
    }

    /// <summary>In a fight, once the machine has time for it again.</summary>
    [Theory]
    [InlineData(0.03, "High")]
    [InlineData(0.2, "Medium")]
    public void What_was_only_busy_gets_its_fine_picture_back(double high, string expected)
    {
        var keeper = new QualityKeeper(wall) { MayClimb = true };
        Assert.Equal(Quality.Low, After(8, Quality.High, _ => 0.08, keeper));
        Assert.Equal(typeof(Quality).GetField(expected)!.GetValue(null), After(120, Quality.Low, quality => quality == Quality.High ? high : 0.02, keeper));
        Assert.Equal(expected != "High", keeper.IsSure);
    }

    /// <summary>Soft letters in a large window stay no longer than they have to, either.</summary>
    [Fact]
    public void Without_a_graphics_card_it_goes_back_to_where_it_began_and_no_further()
    {
        var keeper = new QualityKeeper(wall) { MayClimb = true, Best = Quality.Medium };
        Assert.Equal(Quality.Small, After(15, Quality.Medium, _ => 0.5, keeper));
        Assert.Equal(Quality.Medium, After(150, Quality.Small, _ => 0.03, keeper));
    }

    Quality After(double end, Quality quality, Func<Quality, double> length, QualityKeeper? keeper = null)
    {
        keeper ??= new QualityKeeper(wall);
        while (wall.Seconds < end)
        {
            wall.Seconds += length(quality);
            quality = keeper.Judge(quality);
        }
        return quality;
    }
}
