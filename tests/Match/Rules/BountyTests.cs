using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Setup;
using static Knockabout.Match.Rules.GameManager;

namespace Knockabout.Match.Tests.Rules;

public class BountyTests : FreshGame
{
    [Fact]
    public void The_price_on_a_head_passes_on_and_decides_the_match()
    {
        uint usual = GameSettings.GAME_TIME_FOR_TEAM_BOUNTY;
        GameSettings.GAME_TIME_FOR_TEAM_BOUNTY = 4;
        var brawl = new Brawl(GameType.TeamBounty, 1, 1, 2, 2).Until(GameState.Combat);
        GameSettings.GAME_TIME_FOR_TEAM_BOUNTY = usual;
        Assert.Equal([1, 0, 1, 0], Carried(brawl));

        brawl.Kill(3, 0); // carries nothing
        brawl.Kill(0, 2);
        Assert.Equal([0, 0, 1, 0], Carried(brawl));
        Assert.Equal((1, 1), (brawl[0].GetBountyLost(), brawl[2].GetBountyEarned()));
        Loop.Run(2.1);
        Assert.Equal([0, 1, 1, 0], Carried(brawl));

        brawl.Until(GameState.PreResult, 2.1f);
        Assert.Equal(0, UIFightData.BattleResult);
    }

    [Theory]
    [InlineData(2, 1)]
    [InlineData(1, 0)] // a friend
    public void News_tell_of_a_star_only_if_somebody_has_won_it(int killer, int star)
    {
        var told = new List<int>();
        GameEvents.onSpecialKillEvent += Note;
        void Note(GameEvents.SpecialKillEventInfo news) => told.Add((int)news.bountyValue);
        var brawl = new Brawl(GameType.TeamBounty, 1, 1, 2, 2).Until(GameState.Combat);
        brawl.Kill(0, killer);
        GameEvents.onSpecialKillEvent -= Note;
        Assert.Equal((star, star), (told[0], brawl[0].GetBountyLost()));
    }

    /// <summary>The clock took it from whoever fell, and gave it to who already lay below the stage.</summary>
    [Fact]
    public void Stars_dont_change_heads_in_mid_fall()
    {
        var brawl = new Brawl(GameType.TeamBounty, 1, 1, 2, 2).Until(GameState.Combat);
        var (carrier, mate) = (brawl.Puppet(0), brawl.Puppet(1));
        var stage = carrier.Position;
        Loop.Run(29.5);
        carrier.Position = mate.Position = new(40, 1, 0);
        Loop.Run(1);
        Assert.Equal([1, 0, 0, 0], Carried(brawl)); // the other side's is on its way
        carrier.Position = stage;
        Loop.Run(2.1);
        Assert.Equal([1, 0, 0, 1], Carried(brawl));
    }

    /// <summary>It went to a friend while its wearer flew off, still above the stage, and the throw was for nothing.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Stars_stay_with_who_is_asleep_or_held_until_that_is_over(bool isHeld)
    {
        var brawl = new Brawl(GameType.TeamBounty, 1, 1, 2, 2).Until(GameState.Combat);
        Loop.Run(29.5);
        if (isHeld) brawl.Puppet(0).AddStatus(BaseStatus.bsBeenGrabbed);
        else brawl[0].KnockOut();
        Loop.Run(1);
        Assert.Equal([1, 0, 0, 0], Carried(brawl));
        if (isHeld) brawl.Puppet(0).RemoveStatus(BaseStatus.bsBeenGrabbed);
        else brawl[0].RecoverLife();
        Loop.Run(2.5);
        Assert.Equal([0, 1, 0, 1], Carried(brawl));
    }

    /// <summary>Whoever jumped or was held up just then was taken for falling, and the star came back to who had carried it before.</summary>
    [Fact]
    public void Stars_also_reach_who_is_in_the_air_above_the_stage()
    {
        var brawl = new Brawl(GameType.TeamBounty, 1, 1, 2, 2).Until(GameState.Combat);
        brawl.Kill(0, 2);
        Loop.Run(1.9);
        brawl.Puppet(1).Position += new Vector3(0, 3, 0);
        Loop.Run(0.2);
        Assert.Equal([0, 1, 1, 0], Carried(brawl));
    }

    /// <summary>It came to somebody who lay in a rival's arms.</summary>
    [Theory]
    [InlineData(false, false, 1)]
    [InlineData(true, false, 2)]
    [InlineData(false, true, 2)]
    [InlineData(true, true, 1)] // there is nobody else
    public void Stars_pass_over_who_is_asleep_or_held_while_a_friend_can_guard_them(bool isAsleep, bool isHeld, int next)
    {
        var brawl = new Brawl(GameType.TeamBounty, 1, 1, 1, 2).Until(GameState.Combat);
        brawl.Kill(0, 3);
        Loop.Run(1.9);
        if (isAsleep) brawl[1].KnockOut();
        if (isHeld) brawl.Puppet(1).AddStatus(BaseStatus.bsBeenGrabbed);
        if (isAsleep && isHeld) brawl[2].KnockOut();
        Loop.Run(0.2);
        Assert.Equal(1, brawl[next].GetBountyValue());
    }

    /// <summary>For seconds nobody could win it, shortly before the end.</summary>
    [Fact]
    public void Stars_go_to_somebody_on_the_stage()
    {
        var brawl = new Brawl(GameType.TeamBounty, 1, 1, 1, 2).Until(GameState.Combat);
        brawl.Kill(0, 3);
        Loop.Run(1);
        brawl.Kill(1, 3);
        Loop.Run(1.1);
        Assert.Equal(1, brawl[2].GetBountyValue());
    }

    static IEnumerable<int> Carried(Brawl brawl) => Enumerable.Range(0, 4).Select(i => (int)brawl[i].GetBountyValue());
}
