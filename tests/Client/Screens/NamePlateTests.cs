using System.Numerics;
using Knockabout.Client.Screens;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;

namespace Knockabout.Client.Tests.Screens;

/// <summary>What hovers over the puppets of a fight can be read, however close they stand.</summary>
public sealed class NamePlateTests : PracticeGame
{
    const float Touching = 4;

    /// <summary>The arrow lay on them for most of the time, and a leader's crown and name, too.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_holds_a_bomb_reads_its_seconds(bool isLeader)
    {
        ((UIPlayerHud)Me!.theUIPlayerHUD!).ResetCrown(isLeader ? 0 : 1);
        foreach (bool isDown in (bool[])[true, false])
        {
            Devices.Post(new KeyEvent(Key.O, isDown));
            Loop.Tick();
        }
        for (int i = 0; i < 10; i++)
        {
            Loop.Run(0.25);
            Assert.Empty(Covered());
        }
    }

    /// <summary>On the kitchen's shelf it could jump to and fro beside whoever swayed.</summary>
    [Fact]
    public void On_high_ground_ones_own_mark_stays_on_one_side_of_the_face()
    {
        var (mark, place) = ((UIPlayerHud)Me!.theUIPlayerHUD!, SceneTree.Create("place"));
        float height = 0;
        while (Put(0) == 0 || mark.arrow.LocalAngles.Z > 271) height += 0.02f;
        int jumps = 0;
        float last = Put(0);
        for (float way = 0; way < 6; way += 0.02f)
            foreach (float sway in (float[])[0, 0.05f])
            {
                float now = Put(way + sway);
                if (MathF.Abs(now - last) > 100) jumps++;
                last = now;
            }
        Assert.Equal(1, jumps);

        float Put(float x)
        {
            (place.Position, mark.Target) = (new(x, height, 0), place);
            mark.FindPlace();
            return mark.arrow.LocalAngles.Z == 0 ? 0 : mark.Place!.Value.X;
        }
    }

    [Fact]
    public void Names_crowns_and_seconds_of_a_scuffle_hide_nothing_of_each_other()
    {
        var dice = new Random(3);
        var rival = HumanData.GetAllHumanControllerInGroupID(HumanData.currentPlayerGroupID).First(human => human != Me);
        var crowd = Enumerable.Range(0, 4).Select(_ => SceneTree.Create("hips")).ToArray();
        foreach (var hips in crowd) FightEvents.OnDecoyAppears!.Invoke(rival, hips);
        GameEvents.onBombTicks!.Invoke(crowd[0].AddChild("bomb"), 100);
        var names = SceneTree.FindAll<UIPlayerHud>().ToArray();
        for (int round = 0; round < 20; round++)
        {
            foreach (var hips in crowd) hips.Position = Me!.Position + new Vector3(dice.NextSingle() - 0.5f, 0, dice.NextSingle() - 0.5f);
            foreach (var (i, name) in names.Index()) name.ResetCrown((round + i) % names.Length);
            Loop.Run(0.5);
            Assert.Empty(Covered());
        }
    }

    /// <summary>A giant's name and star hung over whoever stood behind, and nobody knew whom to throw off.</summary>
    [Fact]
    public void A_sleepers_name_hangs_close_over_the_body()
    {
        var rival = HumanData.GetAllHumanControllerInGroupID(HumanData.currentPlayerGroupID).First(human => human != Me);
        Loop.Run(0.5);
        float standing = HeightOfName();
        rival._humanActor.KnockOut();
        Loop.Run(2);
        Assert.InRange(HeightOfName(), 0, 0.7f * standing);

        float HeightOfName() => Stage.OnScreen(rival._interactionSystem.hips.ActingBody.Owner.Position)!.Value.Y - ((UIPlayerHud)rival.theUIPlayerHUD!).Place!.Value.Y;
    }

    /// <summary>Everybody saw which of the two was the leader, and a blow in the dark was counted over the sheet as well.</summary>
    [Fact]
    public void A_decoy_has_the_crown_of_its_original_and_none_of_its_later_wounds()
    {
        var rival = HumanData.GetAllHumanControllerInGroupID(HumanData.currentPlayerGroupID).First(human => human != Me);
        rival.theUIPlayerHUD!.ResetCrown(0);
        FightEvents.OnDecoyAppears!.Invoke(rival, SceneTree.Create("hips"));
        var plate = SceneTree.FindAll<UIPlayerHud>().Single(hud => hud != Me!.theUIPlayerHUD && hud != rival.theUIPlayerHUD);
        Assert.True(plate.Crown.Active);
        int numbers = Numbers(plate);
        ActorEvents.OnActorStaminaChanged!.Invoke(HumanData.currentPlayerGroupID, rival.GetActorUID(), new(newStamina: 50, damagedStamina: 12, isACriticalHit: false));
        Assert.Equal((numbers, 2), (Numbers(plate), Numbers((UIPlayerHud)rival.theUIPlayerHUD)));

        static int Numbers(UIPlayerHud hud) => hud.damageTextPrefab.Owner.Parent!.Children.Count(part => part.Name.StartsWith("damage", StringComparison.Ordinal));
    }

    /// <summary>Every blow cut off the lower part of the one thing that all were looking for.</summary>
    [Fact]
    public void The_wanted_star_stands_free_between_the_crown_and_the_bar()
    {
        var rival = HumanData.GetAllHumanControllerInGroupID(HumanData.currentPlayerGroupID).First(human => human != Me);
        var plate = (UIPlayerHud)rival.theUIPlayerHUD!;
        rival._humanActor.SetBountyValue(1);
        plate.ResetCrown(0);
        plate._slider.Owner.Active = true;
        Loop.Run(0.1);
        var (crown, star, bar) = (BoxOf(plate.Crown), BoxOf(plate._bountyStar), BoxOf(plate._slider.Owner));
        Assert.True(plate._bountyStar.IsActive && star.Low.Y >= bar.High.Y && star.High.Y <= crown.Low.Y, $"{crown}, {star}, {bar}");

        static UIBox BoxOf(SceneObject part) => UIBox.Of(part.Get<RectTransform>()!);
    }

    static IEnumerable<string> Covered()
    {
        var seen = SceneTree.FindAll<UIHudBase>().Where(hud => hud.Owner.Get<CanvasGroup>() is not { Alpha: 0 })
            .SelectMany(hud => PartsOf(hud).Where(part => part.IsActive).Select(part => (Hud: hud, part.Name, Box: UIBox.Of(part.Get<RectTransform>()!)))).ToArray();
        return from one in seen from other in seen where one.Hud != other.Hud && Hides(one.Box, other.Box) select $"{one.Name} over {other.Name}";
    }

    static SceneObject[] PartsOf(UIHudBase hud) => hud switch
    {
        UIPlayerHud name => [name._userName.Owner, name.Crown, name.arrow],
        UIBombPropHud bomb => [bomb.countdownText.Owner],
        _ => [],
    };

    static bool Hides(UIBox one, UIBox other) =>
        one.IsInColumnOf(other) && Math.Min(one.High.Y, other.High.Y) - Math.Max(one.Low.Y, other.Low.Y) > Touching;
}
