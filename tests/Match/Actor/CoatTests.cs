using Knockabout.Match.Actor;

namespace Knockabout.Match.Tests.Actor;

public class CoatTests
{
    /// <summary>Anything but nothing takes puppets their fur and the machine its time.</summary>
    [Fact]
    public void Who_has_thawed_looks_as_before()
    {
        var coat = Coat.None.Approach(Coat.None with { Ice = 1 }, 0.4f);
        Assert.NotEqual(default, coat.Tint);

        for (int i = 0; i < 3; i++) coat = coat.Approach(Coat.None, 0.15f);

        Assert.Equal(default, coat.Tint);
    }
}
