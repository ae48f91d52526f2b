/*
 * Plays a one-against-one bomb match without a screen and checks when the second player's two
 * pockets hold a bomb, another prop or nothing. The constructor only sets the match up; Begin runs
 * it and then switches the robots off, so a starting item is written into
 * UISinglePlayerData.verifyPlayers before Begin. After that the tests act through Puppet, let time
 * pass with RunWithoutBoxes or Loop.Run, and compare Pockets, a pair of icon names.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Props;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Tests.Rules;

public class BombMatchTests : FreshGame
{
    const int Cake = 10500, Hammer = 30100;

    readonly Brawl brawl;

    public BombMatchTests() => brawl = new(GameManager.GameType.TeamBombMatch, 1, 2);

    HumanController Puppet => brawl.Puppet(1);

    [Fact]
    public void The_fight_begins_with_a_bomb_and_thirteen_seconds_after_it_is_used_comes_the_next()
    {
        Begin();
        Assert.Equal(("bomb", ""), Pockets);
        Puppet.CmdHumanActorAction6();
        // Stops half a second short of the refresh time; the next run ends half a second past it,
        // so the bomb must come within that one second.
        RunWithoutBoxes(GameSettings.DEFAULT_BOMB_REFRESH_TIME - 0.5);
        Assert.Equal(("", ""), Pockets);
        RunWithoutBoxes(1);
        Assert.Equal(("bomb", ""), Pockets);
    }

    /// <summary>Somebody with a cake was thrown at until he was out.</summary>
    [Fact]
    public void Whoever_brings_something_along_has_a_bomb_besides()
    {
        UISinglePlayerData.verifyPlayers[1] = UISinglePlayerData.verifyPlayers[1] with { InitItemId = Cake };
        Begin();
        Assert.Equal(("cake", "bomb"), Pockets);
    }

    /// <summary>Whoever plays elsewhere sees the seconds run on in the other pocket.</summary>
    [Fact]
    public void A_find_moves_the_wait_for_the_next_bomb_to_the_other_pocket()
    {
        Begin();
        Puppet.CmdHumanActorAction6();
        RunWithoutBoxes(5);
        var shown = new Dictionary<int, float>();
        // A wait that is no longer shown is noted as 0. A pocket that was never reported is
        // missing here, and the lookup below throws.
        void Note(uint group, string player, GameEvents.ShowCoolDownInfo wait) => shown[wait.itemSlotNum] = wait.showCoolDown ? wait.coolDown : 0;
        GameEvents.onSetItemSlotRefreshCoolDown += Note;
        Assert.True(Puppet.PickUpTargetProp(Cake, "found"));
        GameEvents.onSetItemSlotRefreshCoolDown -= Note;
        // Of 13 seconds 5 have passed, so pocket 2 must show about 8, while pocket 1, which now
        // has the cake, shows no wait.
        Assert.Equal((0, 8), (shown[1], MathF.Round(shown[2])));
        RunWithoutBoxes(8.5);
        Assert.Equal(("cake", "bomb"), Pockets);
    }

    /// <summary>They had broken the power box, and nothing came.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_has_no_room_for_a_power_boxs_gift_hears_why_it_waits(bool isFull)
    {
        Begin(); // with a bomb
        if (isFull) Puppet.PickUpTargetProp(Cake, "found");
        var gift = PutBox(new(3, 0, 0));
        // The bomb fills one pocket and the cake the other, so the gift stays and is told of once.
        // Without the cake there is room, and the box goes without news.
        Assert.Equal(isFull ? 1 : 0, CountNews(() => gift.TryToPickUpPower(Puppet, Puppet.PickUpGift)));
        Assert.Equal(isFull, gift.Exists());
    }

    /// <summary>They read of it in every tick, until the bomb was there.</summary>
    [Fact]
    public void Whoever_stands_at_a_box_while_a_pocket_awaits_its_bomb_hears_nothing()
    {
        Begin();
        Puppet.CmdHumanActorAction6();
        RunWithoutBoxes(1);
        Puppet.PickUpTargetProp(Cake, "found");
        var box = PutBox(default);
        Assert.Equal(0, CountNews(() => { }));
        Assert.True(box.Exists());
    }

    /// <summary>The nearest got it in every tick, and could never take it.</summary>
    [Fact]
    public void Whoever_has_no_room_for_a_box_leaves_it_to_others()
    {
        Begin();
        Puppet.CmdHumanActorAction6();
        RunWithoutBoxes(1);
        Puppet.PickUpTargetProp(Cake, "found");
        // The box will lie at Puppet's own position, 0 away against 0.7 for the rival, so the
        // rival gets it only if the nearer player is passed over.
        brawl.Puppet(0)._puppet.Stand(Puppet.Position + new Vector3(0.7f, 0, 0), 0);
        var box = PutBox(default);
        Loop.Run(0.5);
        Assert.False(box.Exists());
        Assert.Equal(("cake", ""), Pockets);
    }

    InteractablePropController PutBox(Vector3 way) =>
        NetworkEntityManager.ManualGenerateItem("___TestInteractableProp", Puppet.Position + way, Quaternion.Identity, Brawl.Group)!.Get<InteractablePropController>()!;

    /// <summary>How often a full pocket is told of.</summary>
    static int CountNews(Action act)
    {
        int count = 0;
        // The bar ends the number: a status 5 would not match news that begin with 51.
        void Hear(uint group, string player, string news) => count += news.StartsWith($"{(int)BaseStatus.bsInstantProp}|", StringComparison.Ordinal) ? 1 : 0;
        GameEvents.onChangeBtnState += Hear;
        act();
        // Still listening, so news repeated in later ticks count too.
        Loop.Run(0.2);
        GameEvents.onChangeBtnState -= Hear;
        return count;
    }

    [Fact]
    public void Robots_throw_the_bomb_first_wherever_it_is_and_then_use_the_rest()
    {
        UISinglePlayerData.verifyPlayers[1] = UISinglePlayerData.verifyPlayers[1] with { InitItemId = Hammer };
        Begin();
        Puppet.UseProp();
        Assert.Equal(("swing-hammer", ""), Pockets);
        RunWithoutBoxes(0.5);
        Puppet.HumanActorAction10Down();
        Puppet.HumanActorAction10Up();
        RunWithoutBoxes(1.5);
        Puppet.UseProp();
        RunWithoutBoxes(0.5);
        // The bomb left 2.5 seconds ago, too short a time for the next one to be here.
        Assert.Equal(("", ""), Pockets);
    }

    /// <summary>Online the first bomb comes while people still load the arena.</summary>
    [Fact]
    public void No_bomb_from_before_the_count_down_stays_as_a_dud()
    {
        Begin();
        Assert.True(Puppet.PickUpTargetProp(10100, "early"));
        NetworkEventManager.onServerStartToCountDown?.Invoke(Brawl.Group);
        Loop.Tick();
        Assert.Equal(("", ""), Pockets);
        Assert.True(Puppet.PropSlot(1).IsWaitingForRefresh());
    }

    (string, string) Pockets => (IconIn(1), IconIn(2));

    /// <summary>
    /// A pocket that waits for its bomb reads as empty, too; IsWaitingForRefresh tells the two
    /// apart.
    /// </summary>
    string IconIn(int pocket) => PropStaticData.GetProp(Puppet.PropSlot(pocket).propID)?.propIcon ?? "";

    /// <summary>Everybody stands still.</summary>
    void Begin()
    {
        Loop.Run(5);
        foreach (var puppet in HumanData.GetAllHumanControllerInGroupID(Brawl.Group)) puppet.RunAI(false);
        RunWithoutBoxes(0.5);
    }

    /// <summary>Or one may lie at their feet.</summary>
    static void RunWithoutBoxes(double seconds)
    {
        // Boxes go before each tick, so one that appears in the last tick is still there on
        // return.
        for (double end = Clock.Time + seconds; Clock.Time < end; Loop.Tick())
            foreach (var box in SceneTree.FindAll<InteractablePropController>()) box.Owner.Destroy();
    }
}
