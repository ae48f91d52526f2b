using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Tests.Scenes;

public sealed class MoverTests
{
    /// <summary>From a pack's arena: what moved so was nowhere, and everybody on it, too.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(-4)]
    [InlineData(float.NaN)]
    public void A_timetable_that_takes_no_time_moves_nothing(float end)
    {
        var raft = new Mover("raft", Matrix4x4.Identity, [new(0, default, default), new(end, Vector3.UnitX, default)], Even: true);
        Assert.Equal(Matrix4x4.Identity, raft.At(3));
    }
}
