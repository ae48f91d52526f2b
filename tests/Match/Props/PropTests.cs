/*
 * Plays props and skills through a simulated match and checks what they leave behind: statuses,
 * positions, knock-out values, or controllers in the scene tree. The tests drive two figures from
 * the base class, puppet, who mostly acts, and dummy, who mostly suffers it, through the inherited
 * helpers Use, StandBeside, Aim and Run. Run lets game time pass; where an effect may come and go
 * within that time, it is given a callback that remembers it or keeps the maximum. Order and
 * pauses matter: a prop usually gets some time to reach the hands before it is aimed or let go,
 * and several checks rely on the sum of the Run times before them.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Props;
using Knockabout.Match.Rules;
using Knockabout.Match.Skills;
using Knockabout.Match.Tests.Rules;
using Knockabout.Match.Tools;

namespace Knockabout.Match.Tests.Props;

public class PropTests : PropTest
{
    /// <summary>
    /// The two checks stand at 3.9 s and 4.1 s, so the change from light to box has to fall between
    /// them, and the light has to be gone by the time the box is there.
    /// </summary>
    [Fact]
    public void A_light_shines_where_a_box_will_stand_until_it_does()
    {
        GameEvents.onPropGenerated?.Invoke(1, "box", 10100);
        Run(3.9f);
        Assert.Equal((1, 0), (Signs("BoxArrives"), SceneTree.FindAll<InteractablePropController>().Count));
        Run(0.2f);
        Assert.Equal((0, 1), (Signs("BoxArrives"), SceneTree.FindAll<InteractablePropController>().Count));
    }

    [Fact]
    public void A_box_that_has_to_be_broken_comes_in_a_light_of_its_own()
    {
        GameEvents.onTryToGenerateBoxProp?.Invoke(1, "box", 100, 1000);
        Run(0.9f);
        // The zero matters as much as the one: the ordinary light must not shine beside the
        // special one.
        Assert.Equal((0, 1), (Signs("BoxArrives"), Signs("PowerBoxArrives")));
        Run(0.2f);
        Assert.Equal(0, Signs("PowerBoxArrives"));
        Assert.NotNull(SceneTree.FindAny<PropPowerBox>());
    }

    /// <summary>A bomb, a banana peel, a hammer and a glove gun stayed in the pocket, whereas blows ended the dance.</summary>
    [Theory]
    [InlineData(10100)]
    [InlineData(20100)]
    [InlineData(30100)]
    [InlineData(30200)]
    public void Whoever_uses_a_prop_dances_no_more(int prop)
    {
        puppet.CmdHumanActorAction4();
        Run(0.5f);
        // Without this check the test would also pass if the dance had never begun.
        Assert.True(puppet.ContainStatus(BaseStatus.bsDancing));
        Use(prop);
        Run(0.1f);
        // The empty slot proves that the prop really left the pocket, and that the dance was not
        // ended by something else while the prop stayed unused.
        Assert.Equal((false, true), (puppet.ContainStatus(BaseStatus.bsDancing), puppet.PropSlot(1).IsEmpty()));
    }

    /// <summary>
    /// Compares the effect's name, so that two kinds of light can be counted separately at the same
    /// moment.
    /// </summary>
    static int Signs(string light) => SceneTree.FindAll<EffectView>().Count(view => view.effect == light);

    /// <summary>A misspelt word in one costs what it says, and the game goes on.</summary>
    [Fact]
    public void Every_template_of_a_match_is_read_without_a_complaint()
    {
        var faults = new List<string>();
        // A named function rather than a lambda, because the very same handler has to be taken off
        // the static event again below; otherwise it would go on collecting from later tests.
        void Note(string line, bool isError)
        {
            if (isError) faults.Add(line);
        }
        Log.Written += Note;
        // Toys have to be registered before the loop, as the check for unknown toys asks Assets
        // for them by name.
        Toybox.Toys.Register();
        foreach (var template in Assets.Below("Entities").Concat(Assets.Below("Fx")).Where(path => Assets.Exists(path, ".xml")))
        {
            var thing = Templates.Build(template);
            // Inactive children are searched too, or a misspelt name in a part that is switched
            // off at first would go unnoticed. The template's path goes into the message, since
            // all faults are reported together at the end.
            faults.AddRange(thing.GetAllInChildren<ToyView>(includeInactive: true).Where(view => !Assets.Knows<Toy>(view.toy)).Select(view => $"{template}: no toy {view.toy}"));
            faults.AddRange(thing.GetAllInChildren<EffectView>(includeInactive: true).Where(view => !Assets.Knows<Effect>("Effects/" + view.effect)).Select(view => $"{template}: no effect {view.effect}"));
            // Taken away at once, so that the templates don't pile up in the scene.
            thing.Destroy();
        }
        Log.Written -= Note;
        Assert.Empty(faults);
    }

    /// <summary>
    /// The bomb is still held 2 s after it was taken and has gone off by 3.5 s, so the fuse has to
    /// end between the two. Being off balance shows that the holder felt the blast.
    /// </summary>
    [Fact]
    public void A_bomb_goes_off_in_the_hands_of_who_waits_too_long()
    {
        Use(10100);
        Run(2);
        Assert.True(puppet.ContainStatus(BaseStatus.bsPrepareThrowProp));
        Run(1.5f);
        Assert.False(puppet.ContainStatus(BaseStatus.bsPrepareThrowProp));
        Assert.True(puppet.ContainStatus(BaseStatus.bsOffBalance));
        Assert.Null(SceneTree.FindAny<BombPropController>());
    }

    /// <summary>Guns fell, and bombs didn't.</summary>
    [Theory]
    [InlineData(901)] // the fox's glove
    [InlineData(912)] // the ghost's howl
    public void Whoever_lets_go_of_everything_lets_go_of_a_bomb_too(uint skill)
    {
        // The dummy stands on the +X side of the puppet, which is why its skill is cast towards
        // -X.
        StandBeside(1.6f);
        Use(10100);
        Run(0.7f);
        dummy.CastSkill(skill, -Vector3.UnitX, 0, "");
        Run(1);
        // Only 1.7 s have passed since the bomb was taken, less than the 2 s for which a bomb is
        // held in the test above. So the hands are empty because of the skill and not of the fuse,
        // and the bomb must still exist.
        Assert.NotNull(SceneTree.FindAny<BombPropController>());
        Assert.False(puppet.ContainStatus(BaseStatus.bsPrepareThrowProp));
    }

    /// <summary>The purple ones from the boxes had the pictures of their small red brothers there.</summary>
    [Theory]
    [InlineData(30100, BaseStatus.ssChangeKeyMapButtonMain)]
    [InlineData(130100, BaseStatus.ssChangeKeyMapButtonMain)]
    [InlineData(30500, BaseStatus.ssChangeKeyMapButtonJump)]
    [InlineData(130500, BaseStatus.ssChangeKeyMapButtonJump)]
    public void The_button_of_a_hammer_or_a_pack_shows_just_that(int prop, BaseStatus button)
    {
        string shown = "";
        // Assigned and not added, so it replaces any handler that was there. Looks meant for other
        // buttons leave the remembered one as it was; of several for the expected button the last
        // counts.
        FightEvents.ChangeFightButton = (changed, look) => shown = changed == button ? look : shown;
        Use(prop);
        Run(0.5f);
        // The commas on both sides keep an icon's name from being found inside a longer one, as
        // "ham" would be in "hammer".
        Assert.Contains($",{PropStaticData.GetProp(prop)!.propIcon},", shown, StringComparison.Ordinal);
    }

    [Fact]
    public void A_bomb_flies_where_its_thrower_aims()
    {
        Use(10100);
        Run(1);
        var bomb = SceneTree.FindAny<BombPropController>()!;
        puppet.HumanActorAction10Down();
        // The direction is set while the button is down, since letting it go is what throws the
        // bomb.
        puppet._interactionSystem.propDirection = -Vector3.UnitX;
        Run(0.2f);
        // Taken before the release, as the flight is measured from here. The throw goes towards
        // -X, so the difference is positive: from -4 to -7 gives 3.
        var hands = bomb.Position;
        puppet.HumanActorAction10Up();
        Run(0.5f);
        Assert.InRange(hands.X - bomb.Position.X, 1, 8);
        Assert.InRange(MathF.Abs(hands.Z - bomb.Position.Z), 0, 1);
    }

    [Fact]
    public void Weapons_go_with_the_hands_and_fly_when_they_are_let_go()
    {
        Use(30200);
        Run(1);
        var gun = SceneTree.FindAny<FrozenGunPropController>()!;
        Assert.InRange((gun.Position - puppet._interactionSystem.rightHand.Position).Length(), 0, 0.4f);
        puppet.ReleaseAllPropControllerBaseNew();
        Run(1);
        // As long as a body is kinematic, physics doesn't move it; only when that is off can the
        // gun fall. Five seconds later it must have left the scene.
        Assert.False(gun.Get<Body>()!.Kinematic);
        Run(5);
        Assert.False(gun.Exists());
    }

    [Theory]
    [InlineData(30100)]
    [InlineData(130100)]
    public void A_hammer_bats_away_whoever_is_too_near(int hammer)
    {
        StandBeside(6);
        Use(hammer);
        float hurt = 0, pace = 0;
        // Ends as soon as both thresholds have been met, and after six turns at the latest. Harm
        // and speed may come from different turns, since the maxima are carried over.
        for (int turn = 0; turn < 6 && (hurt < 15 || pace < 2); turn++) // it doesn't meet everybody at full speed
        {
            // Put beside the ball anew in each turn, because a hit drives the dummy out of its
            // reach.
            dummy._puppet.Stand(puppet._interactionSystem.ball.Position + new Vector3(1.4f, 0, 0), 0);
            Run(1.5f, () => (hurt, pace) = (MathF.Max(hurt, dummy._humanActor._knockOut), MathF.Max(pace, dummy._interactionSystem.hips.ActingBody.Velocity.Flat.Length())));
        }
        // The upper bound of 10 matters too: the blow has to bat somebody away, not shoot them
        // off.
        Assert.True(hurt >= 15 && pace is >= 2 and < 10, $"hurt {hurt}, {pace} m/s");
    }

    [Fact]
    public void A_hammer_swings_robots_round_too()
    {
        StandBeside(6);
        Use(30100);
        Run(0.3f);
        puppet.RunAI(true);
        var (front, turned) = (puppet._interactionSystem.GetBodyFront(), 0f);
        // The right side is worked out before anything is assigned, so front is still the
        // direction of the step before. For unit vectors the Y of the cross product is the sine of
        // the angle between them, nearly the angle itself for small steps: 0.1 rad adds 0.0998.
        // Turning back subtracts, so swaying to and fro doesn't add up to a full turn.
        Run(3, () => (front, turned) = (puppet._interactionSystem.GetBodyFront(), turned + Vector3.Cross(front, puppet._interactionSystem.GetBodyFront()).Y));
        Assert.True(turned > MathF.Tau, $"only {turned} rad");
    }

    /// <summary>A hammer kept left left and right right.</summary>
    [Fact]
    public void Whoever_is_confused_goes_the_wrong_way_with_a_hammer_too()
    {
        StandBeside(6);
        Use(30100);
        Run(1);
        puppet.AddStatus(new AddStatusObject("", BaseStatus.ssConfuse, 2));
        var start = puppet._interactionSystem.hips.Position;
        // The stick's Y is the world's Z, so without the confusion this would lead towards +Z; the
        // check below wants a negative way. The input stays as it is until the end.
        puppet.Inputindex = DirectionHelper.GetIndex(Vector2.UnitY);
        Run(1);
        Assert.InRange(puppet._interactionSystem.hips.Position.Z - start.Z, -6, -1);
        Assert.False(puppet.IsSpinningHammer);
        // Now 2.2 s have passed since the confusion of 2 s was added. With the same input still
        // held, the hammer has to start spinning by itself.
        Run(1.2f);
        Assert.True(puppet.IsSpinningHammer);
    }

    [Fact]
    public void Cold_arms_stay_drawn_in_when_a_hammer_goes()
    {
        Use(30100);
        Run(0.5f);
        puppet.DoColdDamage("", 90, 0, "", 1);
        // Letting go of the hammer must not reset the arm's joint while the cold holds it: the
        // limit stays at the 90 given above and returns to the muscle's own default later.
        puppet.ReleaseAllPropControllerBaseNew();
        Run(0.1f);
        Assert.Equal(90, puppet._interactionSystem.leftUpperArm.joint.HighAngularXLimit);
        Run(2);
        Assert.Equal(puppet._interactionSystem.leftUpperArm.DefaultHighXLimit, puppet._interactionSystem.leftUpperArm.joint.HighAngularXLimit);
    }

    /// <summary>From some places it only came to rest at somebody.</summary>
    [Theory]
    [InlineData(2.2f)]
    [InlineData(3)]
    [InlineData(4.5f)]
    public void A_bubble_swallows_whoever_it_meets(float distance)
    {
        StandBeside(distance);
        Use(30800);
        Run(0.5f);
        Aim(Vector3.UnitX);
        bool isCaught = false;
        // Remembered with |=, since the bubble may have burst again before the 3 s are over.
        Run(3, () => isCaught |= dummy.ContainStatus(BaseStatus.ssBubble));
        Assert.True(isCaught);
    }

    /// <summary>They floated until the end of the match, and nobody could touch them.</summary>
    [Fact]
    public void A_bubble_whose_shooter_leaves_as_it_closes_bursts()
    {
        StandBeside(2.2f);
        Use(30800);
        Run(0.5f);
        Aim(Vector3.UnitX);
        bool isCaught = false;
        Run(3, () =>
        {
            // Losing gravity is the sign that the bubble has closed. At that first moment the
            // shooter's conditions are removed, and once isCaught is set this doesn't happen
            // again.
            if (isCaught || HasWeight()) return;
            isCaught = true;
            SkillManager.Instance.RemoveConditionOfTargetCasterID(puppet.GetActorUID());
        });
        // Guards against an empty success: a dummy that was never caught would have its weight as
        // well.
        Assert.True(isCaught);
        Assert.True(HasWeight());
        Assert.Null(SceneTree.FindAny<BubblePropController>());

        bool HasWeight() => dummy._interactionSystem.hips.body.Gravity;
    }

    [Fact]
    public void A_plunger_pulls_in_even_those_who_are_near()
    {
        StandBeside(2);
        Use(30900);
        Run(0.5f);
        Aim(Vector3.UnitX);
        bool isPulled = false;
        Run(1, () => isPulled |= dummy.ContainStatus(BaseStatus.ssPluged));
        Assert.True(isPulled);
    }

    [Theory]
    [InlineData(801, BaseStatus.bsNormal)]       // nose first
    [InlineData(803, BaseStatus.ssSkillDance)]   // whoever looks at the bow dances along
    [InlineData(811, BaseStatus.bsUnconcious)]   // a hot slice in the face
    public void Small_skills_reach_whoever_stands_before_the_puppet(int skill, BaseStatus effect)
    {
        StandBeside(1.2f);
        puppet._interactionSystem.AimSkill(Vector3.UnitX, isSmall: true);
        puppet.CastSkill((uint)skill, Vector3.UnitX, PushSkillParameter.SkillHit, "");
        bool isReached = false;
        float hurt = 0;
        Run(2, () => (isReached, hurt) = (isReached || dummy.ContainStatus(effect), MathF.Max(hurt, dummy._humanActor._knockOut)));
        // The dance doesn't have to hurt, so the status is enough there. The other two skills must
        // also have raised the knock-out value at some moment.
        Assert.True(isReached && (hurt > 0 || effect == BaseStatus.ssSkillDance));
    }

    /// <summary>Those who ran or drifted off the stage by them were nobody's K.O.</summary>
    [Fact]
    public void Hats_and_balloons_are_remembered_though_they_do_not_hurt()
    {
        const int Hat = 10400, Balloon = 20300;
        StandBeside(2.2f);
        Use(Hat);
        Run(1.2f);
        Aim(Vector3.UnitX);
        Run(2.5f);
        // The hitter is remembered by the prop's ID as text. If nobody was remembered, the null
        // makes the comparison fail instead of throwing.
        Assert.Equal((true, $"{Hat}"), (dummy.ContainStatus(BaseStatus.ssBlind), dummy._humanActor.LastHitter?.hitTypeParam));

        Use(Balloon);
        Run(1);
        // The balloon lies in the scene as a MineProp and waits, so the dummy is set down right on
        // it.
        dummy._puppet.Stand(SceneTree.FindAny<MineProp>()!.Position, 90);
        Run(1);
        Assert.Equal((true, $"{Balloon}"), (dummy.ContainStatus(BaseStatus.ssBalloon), dummy._humanActor.LastHitter?.hitTypeParam));
    }

    [Fact]
    public void A_gun_in_the_air_betrays_nobody()
    {
        const int Gun = 30200;
        dummy.PickUpTargetProp(Gun, "gun");
        dummy.CmdHumanActorAction6();
        Run(0.5f);
        // Fetched while the gun is in the hands, because after the release the list of held props
        // can't be relied on to lead to it.
        var gun = dummy.GetPropControllerBaseNewList()[0].Root.Get<ToyView>()!;
        StateParade.States["invisible"](dummy, 5);
        Run(1);
        Assert.Equal(1, gun.Tint.Clearness);
        dummy.ReleaseAllPropControllerBaseNew();
        Run(0.1f);
        // The gun is seen again a tenth of a second after it was dropped: it shares its holder's
        // invisibility only while it is held.
        Assert.Equal(0, gun.Tint.Clearness);
    }

    /// <summary>It leaves the gun a moment after the button has come up, and went where they ran.</summary>
    [Fact]
    public void Whoever_runs_past_a_rival_hits_them_with_the_arc_gun_by_a_short_press()
    {
        StandBeside(3);
        Use(31000);
        Run(1);
        // The stick stays pushed along Z while the shot goes along X, so the shooter is still
        // moving sideways when the charge leaves the gun.
        puppet.Get<HumanInputHandler>()!.ScreenStick = DirectionHelper.GetIndex(Vector2.UnitY);
        Run(0.3f);
        Aim(Vector3.UnitX);
        bool isHit = false;
        Run(1, () => isHit |= dummy.ContainStatus(BaseStatus.ssElectricShock));
        Assert.True(isHit);
    }

    /// <summary>They struck where the body still looked.</summary>
    [Theory]
    [InlineData(31200)]
    [InlineData(31300)]
    [InlineData(31400)]
    public void Pan_fish_and_shield_hit_whoever_stands_behind_also_by_a_short_press(int prop)
    {
        StandBeside(1.3f);
        // A figure at 90 degrees looks along +X, where the dummy stands. At 240 it is turned 150
        // degrees away from there, so a blow straight ahead would miss.
        puppet._puppet.Stand(new Vector3(-4, 0.05f, -2), 240);
        Run(0.3f);
        Use(prop);
        Run(0.5f);
        Aim(Vector3.UnitX, press: 0.05f);
        Run(0.6f);
        Assert.InRange(dummy.GetKnockOutValue(), 5, 40);
    }

    /// <summary>A hold means nothing else then: only the quickest presses did it.</summary>
    [Theory]
    [InlineData(0.06f)]
    [InlineData(0.4f)]
    public void The_grab_button_puts_a_gun_down(float press)
    {
        Use(30200);
        Run(1);
        Assert.True(puppet.HoldsWeapon);
        // Goes through a press by hand: button down, the hold, the button's function, button up.
        // The function runs before the release even for the short press.
        puppet.HumanActorAction2Down();
        Run(press);
        puppet.Action2Function();
        puppet.HumanActorAction2Up();
        Run(0.5f);
        Assert.False(puppet.HoldsWeapon);
    }

    /// <summary>Two buttons at once: else the next presses would shoot with empty hands for as long as the weapon would have lasted.</summary>
    [Theory]
    [InlineData(30200)]
    [InlineData(30900)]
    public void Whoever_takes_a_weapon_and_puts_it_down_at_once_has_fists_again(int weapon)
    {
        Use(weapon);
        // No time passes between taking and putting down, so the weapon goes before it has settled
        // in the hands.
        puppet.Action2Function();
        Run(0.2f);
        Assert.False(puppet.HoldsWeapon);
        // No alternative skill on the main button means that it punches again.
        Assert.Null(puppet.GetAlternativeSkillInfo(BaseStatus.ssChangeKeyMapButtonMain));
    }

    /// <summary>Both fists are always on their way then.</summary>
    [Fact]
    public void Whoever_hammers_the_punch_button_gets_a_prop_out_of_the_pocket()
    {
        // This just puts the prop into the pocket; CmdHumanActorAction6 is what takes it out.
        Assert.True(puppet.PickUpTargetProp(20200, "cushion_"));
        for (int press = 0; press < 10; press++)
        {
            puppet.HumanActorMainActionDown();
            Run(0.1f);
            puppet.HumanActorMainActionUp();
            // Asked for once, right after the fifth punch. The remaining 0.15 s and five presses
            // of 0.25 s leave 1.4 s in which the wish has to be granted although the punches go
            // on.
            if (press == 4) puppet.CmdHumanActorAction6();
            Run(0.15f);
        }
        Assert.True(puppet.PropSlot(1).IsEmpty());
    }

    /// <summary>Whose fists are never idle, and who presses that as well.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(30500, 30500)] // they wear one already
    [InlineData(40100, 10100)] // a giant takes nothing out
    public void A_pocket_with_nothing_for_the_hands_costs_no_punches(int used, int carried)
    {
        if (used > 0) Use(used);
        Run(1);
        if (carried > 0) Assert.True(puppet.PickUpTargetProp(carried, "spare_"));
        // Counts the punches of a round without the pocket button first, in the same state, so
        // that the second round has something to be measured against.
        int usual = Punches(() => { });
        Run(1);
        Assert.Equal(usual, Punches(puppet.CmdHumanActorAction6));

        int Punches(Action each)
        {
            // The time of the previous punch stays the same until the next one begins, so the
            // number of different times stands for the number of punches. The set swallows the
            // repeats from the many steps.
            var begun = new HashSet<float>();
            for (int press = 0; press < 16; press++)
            {
                each();
                puppet.HumanActorMainActionDown();
                Run(0.1f);
                puppet.HumanActorMainActionUp();
                Run(0.1f, () => begun.Add(puppet._interactionSystem.GetPreviousPunchTime()));
            }
            return begun.Count;
        }
    }

    [Theory]
    [InlineData(30300)]
    [InlineData(30500)]
    [InlineData(130500)]
    public void Whoever_wears_something_keeps_the_next_one_for_later(int worn)
    {
        Use(worn);
        Run(0.5f);
        // The first one is still worn, so the same prop has to stay in slot 1 instead of being
        // used up.
        Use(worn);
        Run(0.5f);
        Assert.Equal(worn, puppet.PropSlot(1).propID);
    }

    /// <summary>Swallowed after a potion; and then a kill, whose growth stays.</summary>
    [Fact]
    public void When_one_size_is_over_the_size_before_comes_back()
    {
        // The sizes overlap. 1.5 lasts from 0 to 9 s, 0.3 from 1 to 2.2 s, and 1.1 has no end. The
        // checks come at 2 s (0.3), 5 s (1.5) and 13 s (1.1): the lasting size, though asked for
        // last, waits until both timed ones are over.
        Grow(1.5f, 9);
        Run(1);
        Grow(0.3f, 1.2f);
        puppet.ExecuteEnlargeEffect(1.1f, 0.1f, HumanController.ForGood);
        Run(1);
        Assert.Equal(0.3f, Size, 0.01f);
        Run(3);
        Assert.Equal(1.5f, Size, 0.01f);
        Run(8);
        Assert.Equal(1.1f, Size, 0.01f);
        Grow(1.5f, 9);
        Run(1);
        // Just 1 s of the 9 has passed. Taking the status away must end the timed size early, yet
        // leave the lasting 1.1 alone.
        puppet.RemoveAllStatus();
        Run(2.5f);
        Assert.Equal(1.1f, Size, 0.01f);
    }

    /// <summary>Their small ball took them less far with each turn, and they were slower than before the potion.</summary>
    [Fact]
    public void Whoever_has_shrunk_outruns_the_others()
    {
        const int ShrinkingPotion = 40200;
        // Measured before the potion, as the run afterwards is judged relative to it: 1.1 to 1.5
        // times as far.
        float usual = MetresRun();
        Use(ShrinkingPotion);
        Run(2);
        Assert.InRange(MetresRun(), 1.1f * usual, 1.5f * usual);
    }

    /// <summary>
    /// Both runs start from the same place and direction, with half a second to come to rest, so
    /// that the distances can be compared.
    /// </summary>
    float MetresRun()
    {
        puppet._puppet.Stand(new Vector3(-5, 0.05f, -2), 90);
        Run(0.5f);
        float start = puppet.Position.X;
        puppet.Get<HumanInputHandler>()!.ScreenStick = DirectionHelper.GetIndex(Vector2.UnitX);
        Run(1.5f);
        float far = puppet.Position.X - start;
        // The stick is let go again, or the figure would go on running through whatever the test
        // does next.
        puppet.Get<HumanInputHandler>()!.ScreenStick = DirectionHelper.GetIndex(default);
        return far;
    }

    /// <summary>By the dummy, as the player's own energy comes back by itself here.</summary>
    [Fact]
    public void A_fizzy_drink_fills_the_ring_gulp_by_gulp()
    {
        dummy.SetSkillAIRatio(1);
        Assert.True(dummy.PickUpTargetProp(40300, "drink_"));
        dummy.CmdHumanActorAction6();
        Run(2);
        Assert.True(dummy.ContainStatus(BaseStatus.ssDrinkSoda));
        // Five away from both ends: after 2 s the ring must have begun to fill but not be full,
        // which rules out a drink that works at one stroke.
        Assert.InRange(dummy.GetEnergy(), 5, dummy._humanActor._maxEnergy - 5);
        Run(3);
        Assert.True(dummy.EnergyIsFull());
        Assert.False(dummy.ContainStatus(BaseStatus.ssDrinkSoda));
    }

    [Fact]
    public void Whoever_is_held_cannot_drink_and_keeps_the_potion()
    {
        dummy.SetSkillAIRatio(1);
        Assert.True(dummy.PickUpTargetProp(40100, "potion_"));
        dummy.AddStatus(BaseStatus.bsBeenGrabbed);
        dummy.CmdHumanActorAction6();
        Run(0.1f);
        // The attempt must fail without using up the potion.
        Assert.False(dummy.PropSlot(1).IsEmpty());
    }

    [Fact]
    public void Of_those_who_reach_for_a_box_the_nearest_gets_it()
    {
        StandBeside(1.2f);
        var box = SceneTree.Create("box").Add<InteractablePropController>();
        box.Owner.Add<LocalInteractableProp>(local => local.propID = 10100);
        // The box lies where the puppet stands, so the puppet is nearer than the dummy, who is 1.2
        // away.
        box.Owner.Position = puppet.Position;
        Loop.Tick();
        var winners = new List<string>();
        // All three reach within the same tick, the dummy both first and last. So neither the
        // earliest nor the latest wish can win by its order, and the choice is made by distance
        // when the loop ticks. Exactly one callback may be called.
        box.TryToPickUp(dummy, _ => winners.Add("dummy"));
        box.TryToPickUp(puppet, taken => winners.Add($"puppet {taken.CreatePackagePropData().propID}"));
        box.TryToPickUp(dummy, _ => winners.Add("dummy"));
        Loop.Tick();
        Assert.Equal(["puppet 10100"], winners);
    }

    [Fact]
    public void Every_prop_can_be_taken_and_used()
    {
        // Checks no result: a prop fails here by throwing while it is taken, used or let go.
        foreach (var prop in PropStaticData.Instance.Data)
        {
            Use(prop.ID);
            Run(0.7f);
            puppet.HumanActorMainActionDown();
            Run(0.1f);
            puppet.HumanActorMainActionUp();
            Run(0.7f);
            // Empties the hands and clears the statuses, then puts the normal one back, so that
            // one prop's effects don't reach into the trial of the next.
            puppet.ReleaseAllPropControllerBaseNew();
            puppet.RemoveAllStatus();
            puppet.AddStatus(BaseStatus.bsNormal);
        }
    }

    /// <summary>However long the fist stays in it, a blow counts once.</summary>
    [Fact]
    public void The_eighth_blow_breaks_the_power_box()
    {
        puppet._puppet.Stand(new Vector3(-4, 0.05f, -2), 90);
        var place = SceneTree.Create("place");
        place.Position = new Vector3(-3.1f, 0, -2);
        var box = NetworkEntityManager.ManualGenerateItem("___TestInteractableBox", place.Position, Quaternion.Identity, Brawl.Group)!;
        box.SetParent(place);
        int punches = 0;
        // The blow that breaks the box is counted as well, since the increment follows it: a box
        // broken by the eighth gives 8. More than 8 are allowed because some blows may miss; 40
        // ends the loop if the box holds.
        for (; box.Exists() && punches < 40; punches++)
        {
            // Set back before each blow, as punching may move the figure out of reach.
            puppet._puppet.Stand(new Vector3(-4, 0.05f, -2), 90);
            puppet.HumanActorMainActionDown();
            Run(0.1f);
            puppet.HumanActorMainActionUp();
            Run(0.7f);
        }
        Assert.False(box.Exists());
        Assert.InRange(punches, 8, 30);
    }

    [Fact]
    public void A_launcher_shows_one_rocket_fewer_after_each_shot()
    {
        StandBeside(10); // beyond the net, which would throw the dummy at the shooter
        Use(130600);
        Run(1);
        var rockets = SceneTree.FindAny<FrozenGunPropController>()!.rocketGO;
        var left = new List<int>();
        for (int shot = 0; shot < 3; shot++)
        {
            // Counted before the shot, hence 2 at first and 0 before the third.
            left.Add(rockets.Count(rocket => rocket.Exists() && rocket.Active));
            Aim(Vector3.UnitX);
            Run(1.5f);
        }
        Assert.Equal([2, 1, 0], left);
    }

    [Theory]
    [InlineData(BaseStatus.bsNormal, true)]
    [InlineData(BaseStatus.ssImmunity, false)]
    public void Mines_spare_whoever_is_immune(BaseStatus state, bool goesOff)
    {
        StandBeside(6);
        Use(20200);
        Run(0.5f);
        Aim(-Vector3.UnitX);
        Run(2);
        var mine = SceneTree.FindAny<MineProp>()!;
        // The state comes before the dummy is set on the mine, so that it holds from the first
        // touch. The normal state is the counter-proof that this mine does go off.
        dummy.AddStatus(state);
        dummy._puppet.Stand(mine.Root.Position with { Y = 0.05f }, 0);
        Run(0.5f);
        Assert.Equal(goesOff, !mine.Exists());
        Assert.Equal(goesOff, dummy._humanActor._knockOut > 0 || dummy.ContainStatus(BaseStatus.bsOffBalance));
    }

    [Theory]
    [InlineData(30200, BaseStatus.ssFrozen)]
    [InlineData(30900, BaseStatus.ssFrozen)]
    [InlineData(10700, BaseStatus.ssSlowAction)]
    public void Whoever_is_stiff_is_hit_as_well(int prop, BaseStatus stiff)
    {
        StandBeside(3);
        Use(prop);
        Run(0.5f);
        // The 9 s outlast the remaining 3.7 s, so the dummy is stiff when it is hit.
        dummy.AddStatus(new AddStatusObject(puppet.GetActorUID(), stiff, 9));
        Run(0.2f);
        Aim(Vector3.UnitX);
        float hurt = 0;
        Run(3.5f, () => hurt = MathF.Max(hurt, dummy._humanActor._knockOut));
        Assert.True(hurt > 0);
    }

    [Theory]
    [InlineData(3)]
    [InlineData(5)]
    public void A_plunger_doesnt_pass_whoever_stands_sideways(float distance)
    {
        StandBeside(distance);
        // The same spot as before, but turned to 180: at right angles to the plunger's path along
        // X, which shows it the narrow side of the body.
        dummy._puppet.Stand(new Vector3(-4 + distance, 0.05f, -2), 180);
        Use(30900);
        Run(1);
        Aim(Vector3.UnitX);
        bool isPulled = false;
        Run(1, () => isPulled |= dummy.ContainStatus(BaseStatus.ssPluged));
        Assert.True(isPulled);
    }

    [Fact]
    public void A_plunger_slips_off_whoever_is_immune_and_the_next_can_be_shot()
    {
        StandBeside(2);
        dummy.AddStatus(new AddStatusObject("", BaseStatus.ssImmunity, 9));
        Use(30900);
        Run(0.5f);
        Aim(Vector3.UnitX);
        Run(2.5f);
        // The first plug must have gone before the second shot, or the last check could be met by
        // the old one.
        Assert.Null(SceneTree.FindAny<ContactPlugPropController>());
        Aim(Vector3.UnitX);
        Run(0.6f);
        Assert.NotNull(SceneTree.FindAny<ContactPlugPropController>());
    }

    [Fact]
    public void Whoever_does_not_set_off_a_mine_leaves_it_where_it_lies()
    {
        StandBeside(6);
        Use(20100);
        Run(1.5f);
        var mine = SceneTree.FindAny<MineProp>()!;
        var place = mine.Root.Position;
        dummy.AddStatus(new AddStatusObject("", BaseStatus.ssImmunity, 9));
        // Starts 1.5 before the mine and runs along +Z across it. Ending 1 to 5 beyond proves that
        // the way led over the mine, which may have moved by 5 cm at most.
        dummy._puppet.Stand(place with { Y = 0.05f, Z = place.Z - 1.5f }, 0);
        dummy.Inputindex = DirectionHelper.GetIndex(Vector2.UnitY);
        Run(1.2f);
        Assert.InRange(dummy.Position.Z - place.Z, 1, 5);
        Assert.InRange(Vector3.Distance(mine.Root.Position, place), 0, 0.05f);
    }

    /// <summary>Each bomb begins to count anew, or the second would have hit nobody.</summary>
    [Fact]
    public void Each_prop_counts_for_itself_whom_it_hits()
    {
        var hits = new CombatStatistics(puppet._humanActor);
        for (int bomb = 0; bomb < 2; bomb++)
        {
            // The same two names for both bombs: 2 bombs times 2 rivals gives the 4 hits. EndHits
            // closes the count of one bomb, so that the names count again for the next.
            hits.RecordHits("prop,10100,0;10100", ["B", "C"], isProp: true);
            hits.EndHits("10100");
        }
        Assert.Equal((4, 2), (hits.Record.PropHitTimesMap[10100], hits.Record.PropHitOnceMap[10100]));
    }

    float Size => puppet._interactionSystem.hips.Owner.LocalScale.X;

    /// <summary>
    /// Sets the size and the matching status for the same time. The status is what RemoveAllStatus
    /// can take away; a growth for good is asked for without it.
    /// </summary>
    void Grow(float size, float seconds)
    {
        puppet.ExecuteEnlargeEffect(size, 0.2f, seconds);
        puppet.AddStatus(new AddStatusObject("", BaseStatus.ssEnlarge, seconds));
    }
}
