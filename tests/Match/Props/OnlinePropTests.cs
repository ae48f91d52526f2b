/*
 * Checks what a device shows when it doesn't reckon a prop itself. Some tests build a likeness
 * with NetworkEntityManager.Build, pass it to NetworkBaseProp.Tame, add it to the scene and then
 * let time pass or move it by hand. The others play with real props first and then look at them as
 * another device would, by adding the network component, by changing the role or by naming another
 * current player.
 */
using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Net;
using Knockabout.Match.Props;
using Knockabout.Match.Setup;
using Knockabout.Match.Tests.Rules;

namespace Knockabout.Match.Tests.Props;

/// <summary>What devices show that hear of props from the host alone.</summary>
public class OnlinePropTests : PropTest
{
    /// <summary>The sheet stood as still as a puppet that waits, and bubbles were there at once.</summary>
    [Theory]
    [InlineData("Decoy", "Stick")]
    [InlineData("Bubble", "Skin")]
    public void Whoever_plays_online_sees_sheets_rock_and_bubbles_grow(string thing, string part)
    {
        var likeness = NetworkEntityManager.Build(thing)!;
        NetworkBaseProp.Tame(likeness);
        SceneTree.Add(likeness);
        var seen = likeness.Find(part)!;
        Run(0.1f);
        // One pair serves both cases, as a change of either the rotation or the scale makes it
        // differ.
        var before = (seen.LocalRotation, seen.LocalScale);
        Run(0.2f);
        Assert.NotEqual(before, (seen.LocalRotation, seen.LocalScale));
    }

    [Fact]
    public void Whoever_plays_online_sees_the_wheels_of_a_bike_turn()
    {
        var likeness = NetworkEntityManager.Build("Bike")!;
        NetworkBaseProp.Tame(likeness);
        SceneTree.Add(likeness);
        Run(0.1f);
        Assert.Equal(0, likeness.Get<ToyView>()!.open);
        // Nothing drives the likeness, so the test moves it by 3 units per second; open has to
        // follow from the change of place alone, here 1.5 units in half a second.
        Run(0.5f, () => likeness.Position += new Vector3(0, 0, 3 * Clock.Step));
        Assert.InRange(likeness.Get<ToyView>()!.open, 0.4f, 0.6f);
    }

    [Fact]
    public void A_bike_goes_with_its_rider_on_all_devices_until_it_rolls_on_alone()
    {
        StandBeside(6);
        Use(11100);
        Run(2.5f);
        var bike = SceneTree.FindAny<BikeJointBreakController>()!.Owner.Add<NetworkBaseProp>();
        // The call tells whether there is news, isFixed whether the bike is bound to a rider.
        // After the knock-out there has to be news again, this time with isFixed false.
        Assert.True(bike.HasNewPlaceOnBody(out bool isFixed) && isFixed);
        puppet._humanActor.KnockOut();
        Run(0.5f);
        Assert.True(bike.HasNewPlaceOnBody(out isFixed) && !isFixed);
    }

    /// <summary>Their devices hear neither of sticks nor of looks: the arm pointed at a rival, and the gun in it past them.</summary>
    [Fact]
    public void Whoever_plays_online_sees_guns_point_where_they_are_aimed()
    {
        StandBeside(6);
        Use(30200);
        Run(1);
        puppet.IsUsingItemAnalogStick = true;
        puppet._interactionSystem.propDirection = Vector3.UnitZ;
        // The stick points along X and the prop along Z, so a gun that followed the stick would be
        // 90 degrees off.
        Run(1, () => puppet.Inputindex = DirectionHelper.GetIndex(Vector2.UnitX));
        var gun = puppet.GetPropControllerBaseNewList()[0];
        Assert.InRange(Directions.DegreesBetween(gun.Root.Forward, Vector3.UnitZ), 0, 1);

        // From here on stick and aim are cleared and the look is turned to X. No tick passes
        // before GoWith, so a gun that still points along Z, within 10 degrees, can't have that
        // from any of the three.
        UIFightData.Role = MatchRole.Client;
        (puppet.IsUsingItemAnalogStick, puppet._interactionSystem.propDirection) = (false, default);
        puppet._interactionSystem.LookAlong(Vector3.UnitX);
        gun.GoWith(puppet);
        Assert.InRange(Directions.DegreesBetween(gun.Root.Forward, Vector3.UnitZ), 0, 10);
    }

    /// <summary>On the players' own machines, to which the host tells whose it is.</summary>
    [Fact]
    public void A_rival_sees_a_mine_from_near_only()
    {
        uint owners = 0;
        // Has to be set before the mine is laid, as the event is what tells the team that Init
        // needs.
        GameEvents.onMineLaid = (_, team) => owners = team;
        StandBeside(6);
        Use(20200);
        Run(0.5f);
        Aim(-Vector3.UnitX);
        Run(1);
        var mine = SceneTree.FindAny<MineProp>()!;
        mine.Root.Add<MinePropMeshController>().Init(owners);
        GameEvents.onMineLaid = null;
        // The dummy of team 2 becomes the one who looks: at 5 metres the clearness is 1 and the
        // mine unseen, at 2 metres it is 0.5.
        HumanData.SetCurrentPlayerGroupIDAndUID(Brawl.Group, Brawl.Name(1), 2);
        Assert.Equal(1, ClearnessFor(dummy, distance: 5));
        Assert.Equal(0.5f, ClearnessFor(dummy, distance: 2));
        // For the puppet who laid it the mine shows at 5 metres too, where the rival saw nothing.
        HumanData.SetCurrentPlayerGroupIDAndUID(Brawl.Group, Brawl.Name(0), 1);
        Assert.Equal(0.5f, ClearnessFor(puppet, distance: 5));

        // Moves the viewer and lets 0.2 s pass, so that the mine can react to the new distance
        // before its tint is read.
        float ClearnessFor(HumanController viewer, float distance)
        {
            viewer._puppet.Stand(mine.Root.Position + new Vector3(distance, 0.05f, 0), 0);
            Run(0.2f);
            return mine.Root.Get<ToyView>()!.Tint.Clearness;
        }
    }
}
