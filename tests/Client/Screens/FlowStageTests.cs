/*
 * Pins how FlowStage maps a phase and a kind of match to an EGameType, and back: Of is held
 * against written numbers, and PhaseOf has to undo Of.
 */
using Knockabout.Client.Screens;
using Knockabout.Match.Setup;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

public sealed class FlowStageTests
{
    /// <summary>
    /// Rank gives 113, 213 and 313 with a team, but 0, 202 and 302 without one.
    /// </summary>
    [Theory]
    [InlineData(WarType.Free, true, 112, 212, 312)]
    [InlineData(WarType.Rank, true, 113, 213, 313)]
    [InlineData(WarType.RankNoviciate, true, 113, 213, 313)]
    [InlineData(WarType.Bounty, true, 114, 214, 314)]
    [InlineData(WarType.Bomb, true, 115, 215, 315)]
    [InlineData(WarType.Football, true, 116, 216, 316)]
    [InlineData(WarType.Rank, false, 0, 202, 302)]
    [InlineData(WarType.Point, false, 0, 203, 303)]
    public void Each_kind_of_match_has_its_stages(WarType type, bool hasTeam, int team, int search, int confirm)
    {
        Assert.Equal((EGameType)team, FlowStage.Of(FlowPhase.Team, type, hasTeam));
        Assert.Equal((EGameType)search, FlowStage.Of(FlowPhase.Search, type, hasTeam));
        Assert.Equal((EGameType)confirm, FlowStage.Of(FlowPhase.Confirm, type, hasTeam));
    }

    [Fact]
    public void Every_stage_belongs_to_the_step_that_makes_it()
    {
        // The team stays on, because without one the Team phase of Rank and Point gives 0, which
        // names no step to come back from.
        foreach (var phase in Enum.GetValues<FlowPhase>())
            foreach (var type in Enum.GetValues<WarType>())
                Assert.Equal(phase, FlowStage.PhaseOf(FlowStage.Of(phase, type, hasTeam: true)));
    }
}
