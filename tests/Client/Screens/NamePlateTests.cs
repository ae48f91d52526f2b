/*
 * Checks in a running practice fight that names, crowns, bars, stickers and hints over the puppets
 * can be read and don't lie over each other or over the score. Some tests cause a state by events
 * or actor calls, let Loop.Run pass some time and then measure. Others point mark.Target at an
 * empty scene object, move it in small steps and call FindPlace themselves, followed by
 * SyncPosition where drawn rectangles are measured and not just Place, the arrow or the alpha.
 * Tests with a score set UIFightData.RecentGameType before they open its screen. Covered compares
 * the parts of different plates for the two tests where nothing may overlap.
 */
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Match.Tools;
using Knockabout.Toybox.Icons;
using System.Numerics;

namespace Knockabout.Client.Tests.Screens;

/// <summary>What hovers over the puppets of a fight can be read, however close they stand.</summary>
public sealed class NamePlateTests : PracticeGame
{
    /// <summary>
    /// How far two boxes may overlap in height before Hides counts it. An overlap of exactly 4
    /// still passes, since the comparison is strict.
    /// </summary>
    const float Touching = 4;

    /// <summary>The arrow lay on them for most of the time, and a leader's crown and name, too.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_holds_a_bomb_reads_its_seconds(bool isLeader)
    {
        ((UIPlayerHud)Me!.theUIPlayerHUD!).ResetCrown(isLeader ? 0 : 1);
        // Press and release get a tick each, so the key is down for one whole step of the loop and
        // isn't pressed and let go within the same one.
        foreach (bool isDown in (bool[])[true, false])
        {
            Devices.Post(new KeyEvent(Key.O, isDown));
            Loop.Tick();
        }
        // Ten looks, a quarter of a second apart, cover two and a half seconds of the countdown,
        // so an arrow that lies on the numbers only for a while is caught as well.
        for (int i = 0; i < 10; i++)
        {
            Loop.Run(0.25);
            Assert.Empty(Covered());
        }
    }

    /// <summary>The arrow lay over a flowerpot, and its wearer thought that it wasn't worn.</summary>
    [Fact]
    public void Ones_own_mark_hangs_over_the_hat()
    {
        // The same mark is measured twice, first with decoration 0 and then with 1. SetInformation
        // is called again after each change of the player list, and a second passes before the
        // height is read. ToPixels counts Y upwards here, so the hat has to lift the mark by more
        // than 20 pixels.
        var mark = (UIPlayerHud)Me!.theUIPlayerHUD!;
        List<float> heights = [];
        foreach (int hat in (int[])[0, 1])
        {
            UIFightData.Players = [new() { Account = Me.GetActorUID(), SkinView = new() { Decoration1 = hat } }];
            mark.SetInformation(Me);
            Loop.Run(1);
            heights.Add(UIScreen.ToPixels(mark.Get<RectTransform>()!.WorldCentre).Y);
        }
        Assert.True(heights[1] > heights[0] + 20, string.Join(' ', heights));
    }

    /// <summary>On the kitchen's shelf it could jump to and fro beside whoever swayed.</summary>
    [Fact]
    public void On_high_ground_ones_own_mark_stays_on_one_side_of_the_face()
    {
        // The loop below climbs by 0.02 until the mark has left its place above the head and its
        // arrow has turned fully to the side, to 271 degrees or less. Put stands first in the
        // condition because it moves the mark; the angle read after it belongs to the new height.
        var (mark, place) = ((UIPlayerHud)Me!.theUIPlayerHUD!, SceneTree.Create("place"));
        float height = 0;
        while (Put(0) == 0 || mark.arrow.LocalAngles.Z > 271) height += 0.02f;
        int jumps = 0;
        float last = Put(0);
        // Each step also tries a spot 0.05 further on, so the target goes forward and partly back:
        // 1.00, 1.05, 1.02, 1.07. A mark that changes sides at a bare threshold would jump several
        // times around it. One change of more than 100 pixels is expected on the whole way.
        for (float way = 0; way < 6; way += 0.02f)
            foreach (float sway in (float[])[0, 0.05f])
            {
                float now = Put(way + sway);
                if (MathF.Abs(now - last) > 100) jumps++;
                last = now;
            }
        Assert.Equal(1, jumps);

        // Gives 0 while the arrow points straight down, and otherwise the mark's X on the screen,
        // so the caller can tell "above" from "beside" by one number. Place must have a value once
        // the arrow is turned, or this throws.
        float Put(float x)
        {
            (place.Position, mark.Target) = (new(x, height, 0), place);
            mark.FindPlace();
            return mark.arrow.LocalAngles.Z == 0 ? 0 : mark.Place!.Value.X;
        }
    }

    /// <summary>On its way to the side of the face the triangle seemed to point up, away from the puppet.</summary>
    [Fact]
    public void Ones_own_mark_points_down_or_to_the_side()
    {
        var (mark, place) = ((UIPlayerHud)Me!.theUIPlayerHUD!, SceneTree.Create("place"));
        // The set gathers each angle, rounded to whole degrees, that the arrow takes between the
        // heights 0 and 8. An arrow that turned gradually would leave values between 0 and 270 in
        // it and fail the comparison at the end.
        var turns = new HashSet<int>();
        for (float height = 0; height < 8; height += 0.02f)
        {
            (place.Position, mark.Target) = (new(0, height, 0), place);
            mark.FindPlace();
            turns.Add((int)MathF.Round(mark.arrow.LocalAngles.Z));
        }
        Assert.Equal([0, 270], turns.Order());
    }

    /// <summary>
    /// Five anchors crowd around one spot: the player and four decoys of a rival, one of which also
    /// carries a ticking bomb. The positions are thrown anew in each of the twenty rounds.
    /// </summary>
    [Fact]
    public void Names_crowns_and_seconds_of_a_scuffle_hide_nothing_of_each_other()
    {
        // A fixed seed throws the same positions in each run, so a failure can be repeated.
        var dice = new Random(3);
        var rival = HumanData.GetAllHumanControllerInGroupID(HumanData.currentPlayerGroupID).First(human => human != Me);
        var crowd = Enumerable.Range(0, 4).Select(_ => SceneTree.Create("hips")).ToArray();
        foreach (var hips in crowd) FightEvents.OnDecoyAppears!.Invoke(rival, hips);
        GameEvents.onBombTicks!.Invoke(crowd[0].AddChild("bomb"), 100);
        // The plates are gathered only after the decoys have been announced, because each
        // announcement adds one and those have to take their turn with the crown, too.
        var names = SceneTree.FindAll<UIPlayerHud>().ToArray();
        for (int round = 0; round < 20; round++)
        {
            foreach (var hips in crowd) hips.Position = Me!.Position + new Vector3(dice.NextSingle() - 0.5f, 0, dice.NextSingle() - 0.5f);
            // Exactly one plate gets rank 0, and with it the crown, in each round. With five
            // names, round 2 gives it to the one at index 3, as (2 + 3) % 5 is 0.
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
        // The lower limit of 0 keeps the name from sinking below the hips. If it hung 200 pixels
        // above them while the rival stood, it may hang at most 140 above them now.
        Assert.InRange(HeightOfName(), 0, 0.7f * standing);

        // Stage.OnScreen counts Y downwards, unlike UIScreen.ToPixels, so the hips' Y less the
        // name's is positive while the name is above them.
        float HeightOfName() => Stage.OnScreen(rival._interactionSystem.hips.ActingBody.Owner.Position)!.Value.Y - ((UIPlayerHud)rival.theUIPlayerHUD!).Place!.Value.Y;
    }

    /// <summary>Everybody saw which of the two was the leader, and a blow in the dark was counted over the sheet as well.</summary>
    [Fact]
    public void A_decoy_has_the_crown_of_its_original_and_none_of_its_later_wounds()
    {
        // The order matters: the crown is given before the decoy appears, because the new plate
        // has to take it over, and the blow falls afterwards, because it must not reach that
        // plate.
        var rival = HumanData.GetAllHumanControllerInGroupID(HumanData.currentPlayerGroupID).First(human => human != Me);
        rival.theUIPlayerHUD!.ResetCrown(0);
        FightEvents.OnDecoyAppears!.Invoke(rival, SceneTree.Create("hips"));
        // Single also proves that the event added just one plate besides the player's and the
        // rival's.
        var plate = SceneTree.FindAll<UIPlayerHud>().Single(hud => hud != Me!.theUIPlayerHUD && hud != rival.theUIPlayerHUD);
        Assert.True(plate.Crown.Active);
        int numbers = Numbers(plate);
        ActorEvents.OnActorStaminaChanged!.Invoke(HumanData.currentPlayerGroupID, rival.GetActorUID(), new(newStamina: 50, damagedStamina: 12, isACriticalHit: false));
        Assert.Equal((numbers, 2), (Numbers(plate), Numbers((UIPlayerHud)rival.theUIPlayerHUD)));

        // Counts by name the parts beside the template for damage numbers. The template itself is
        // among those children and counts, too, if its name begins that way; hence the decoy is
        // compared with its own earlier count and not with zero.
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
        // The bar is switched on by hand, since no blow has been dealt that would show it. All
        // three parts have to be there at once for their edges to be compared.
        plate._slider.Owner.Active = true;
        Loop.Run(0.1);
        var (crown, star, bar) = (BoxOf(plate.Crown), BoxOf(plate._bountyStar), BoxOf(plate._slider.Owner));
        Assert.True(plate._userName.Owner.Active, "the star of whoever stands far away has no name beside it");
        Assert.True(plate._bountyStar.IsActive && star.Low.Y >= bar.High.Y && star.High.Y <= crown.Low.Y, $"{crown}, {star}, {bar}");

        static UIBox BoxOf(SceneObject part) => UIBox.Of(part.Get<RectTransform>()!);
    }

    /// <summary>
    /// Film is the sticker's list of picture names. The first half looks each of them up, for each
    /// sticker; the second plays one sticker and watches what is drawn.
    /// </summary>
    [Fact]
    public void Each_sticker_has_pictures_and_moves_over_the_puppet()
    {
        // What the book gives for a name without a picture serves as the measure: a film picture
        // that yields the same is missing.
        var nothing = IconBook.Find("emoji/nothing");
        Assert.All(EmoticonStaticData.EmoticonList.SelectMany(sticker => sticker.Film), picture => Assert.NotEqual(nothing, IconBook.Find(picture)));

        Me!.ShowSticker(EmoticonStaticData.EmoticonList[0].ID);
        var film = ((UIPlayerHud)Me.theUIPlayerHUD!).sticker.Get<UIFightEmoticon>()!.umovie;
        var seen = new List<string>();
        for (int i = 0; i < 50; i++, Loop.Tick()) seen.Add(film.Get<UIImage>()!.Sprite);
        // Distinct keeps the order of first sight, so this checks that the pictures come in the
        // film's order as well as that none is left out within the fifty ticks.
        Assert.Equal(EmoticonStaticData.EmoticonList[0].Film, seen.Distinct());
        Loop.Run(2);
        Assert.False(film.Owner.IsActive);
    }

    /// <summary>
    /// The bar is measured against 120, not 100. After a loss of 50 and a gain of 20 it stands at
    /// 50 / 120, about 0.42, when the reward pops up, and at 70 / 120, about 0.58, a little over a
    /// second later. The negative damage is the gain, so the bar has to start from the health
    /// before it.
    /// </summary>
    [Fact]
    public void A_reward_fills_the_bar_to_what_the_puppet_can_take()
    {
        var mark = (UIPlayerHud)Me!.theUIPlayerHUD!;
        Me._humanActor.DecreaseHp(50);
        Me._humanActor.IncreaseHp(20);
        mark.PopUpDamage(-20, true);
        Assert.Equal(50f / 120, mark._slider.Value, 0.01f);
        Loop.Run(1.1);
        Assert.Equal(70f / 120, mark._slider.Value, 0.01f);
    }

    /// <summary>
    /// The bar is first seen to appear after the loss of 30. Without that check the last one would
    /// also pass for a bar that never came up.
    /// </summary>
    [Fact]
    public void A_potion_right_after_a_crash_leaves_no_full_bar_over_the_head()
    {
        var mark = (UIPlayerHud)Me!.theUIPlayerHUD!;
        Me._humanActor.DecreaseHp(30);
        Loop.Run(0.3);
        Assert.True(mark._slider.Owner.Active);
        Me._humanActor.IncreaseMaxHP(1.5f);
        Loop.Run(2);
        Assert.False(mark._slider.Owner.Active);
    }

    /// <summary>It stayed in the air, and nobody knew whose it was.</summary>
    [Fact]
    public void A_rivals_bar_goes_with_their_name()
    {
        var rival = HumanData.GetAllHumanControllerInGroupID(HumanData.currentPlayerGroupID).First(human => human != Me);
        var mark = (UIPlayerHud)rival.theUIPlayerHUD!;
        // The rival is put close by, so that name and bar are shown at all before the player is
        // knocked out.
        rival._puppet.Stand(Me!.Position - new Vector3(1, 0.5f, 0), 0);
        Loop.Run(0.5);
        rival._humanActor.DecreaseHp(30);
        Loop.Run(0.3);
        Assert.True(mark._slider.Owner.Active);
        Me._humanActor.KnockOut();
        Loop.Run(0.1);
        Assert.False(mark._userName.Owner.Active);
        Assert.False(mark._slider.Owner.Active);
    }

    /// <summary>Their name came back with their colours.</summary>
    [Fact]
    public void No_name_is_over_whoever_dies_unseen()
    {
        var rival = HumanData.GetAllHumanControllerInGroupID(HumanData.currentPlayerGroupID).First(human => human != Me);
        var mark = (UIPlayerHud)rival.theUIPlayerHUD!;
        rival._puppet.Stand(Me!.Position - new Vector3(1, 0.5f, 0), 0);
        Loop.Run(0.5);
        // Makes sure that the name was there before; otherwise its absence at the end would prove
        // nothing about dying unseen.
        Assert.True(mark._userName.Owner.Active);
        StateParade.States["invisible"](rival, 5);
        Loop.Run(1);
        rival.OnCharacterDead();
        Loop.Run(1);
        Assert.False(mark._userName.Owner.Active);
    }

    /// <summary>
    /// The first number is where on the screen the name shall be, in pixels from the left. At 160
    /// it would lie on the list and must be transparent, at 400 it is beside the list and fully
    /// drawn.
    /// </summary>
    [Theory]
    [InlineData(160, 0)]
    [InlineData(400, 1)]
    public void Nobody_s_name_shines_through_the_list_of_points(float across, float alpha)
    {
        UIFightData.RecentGameType = GameManager.GameType.Point;
        UIViewManager.Instance.OpenUI(UINames.UIFightScore);
        UIEvents.OnUpdateScores?.Invoke([new("Ann")]);
        var decoy = SceneTree.Create("decoy");
        var mark = SceneTree.FindAny<UIHudManager>()!.AddHud<UIPlayerHud>("UIPlayerHud", decoy);
        mark.SetInformation(Me!, decoy);
        // A grid of 4000 places, a quarter apart, from -12.5 to 12.25 across and from -2.5 to 7.25
        // in height. It replaces a way to compute the place in the world from a point on the
        // screen.
        var places = from x in Enumerable.Range(-50, 100) from y in Enumerable.Range(-10, 40) select new Vector3(x, y, 0) / 4;
        // MinBy leaves the decoy at the last place tried and not at the best one, so the outer
        // PutTo moves it there before the alpha is read.
        PutTo(places.MinBy(place => Vector2.Distance(PutTo(place), new(across, 115))));
        Assert.Equal(alpha, mark.Get<CanvasGroup>()!.Alpha);

        Vector2 PutTo(Vector3 place)
        {
            decoy.Position = place;
            mark.FindPlace();
            return mark.Place ?? default;
        }
    }

    /// <summary>At the back of the stage, below the score, whoever sent one saw nothing of it.</summary>
    [Fact]
    public void Ones_own_sticker_is_seen_everywhere_below_the_score()
    {
        UIFightData.RecentGameType = GameManager.GameType.TeamLife;
        var score = ((UIFightScore)UIViewManager.Instance.OpenUI(UINames.UIFightScore)!)._team.Get<RectTransform>()!;
        Me!.ShowSticker(EmoticonStaticData.EmoticonList[0].ID);
        Loop.Run(0.5);
        var mark = (UIPlayerHud)Me.theUIPlayerHUD!;
        var bubble = mark.sticker.Get<UIFightEmoticon>()!.bubble.Get<RectTransform>()!;
        var place = SceneTree.Create("place");
        for (float height = -3; height < 5; height += 0.1f)
        {
            (place.Position, mark.Target) = (new(0, height, 0), place);
            mark.FindPlace();
            mark.SyncPosition();
            // From the lower edge of the score down to the upper edge of the bubble; below zero
            // they overlap, and one unit is forgiven for rounding.
            float gap = score.WorldCentre.Y - score.Size.Y / 2 - (bubble.WorldCentre.Y + bubble.Size.Y / 2);
            Assert.True(gap > -1 && mark.sticker.Get<CanvasGroup>()!.Alpha == 1, $"{gap} at {height}");
            // The name has to stay below the bubble's lower edge or be transparent.
            float tail = bubble.WorldCentre.Y - bubble.Size.Y / 2, name = mark._userName.Rect.WorldCentre.Y;
            Assert.True(name < tail || mark._userName.Get<CanvasGroup>()!.Alpha == 0, $"the name lies over it at {height}");
        }
    }

    /// <summary>It was used up, and nothing was seen of it.</summary>
    [Fact]
    public void Sleepers_see_their_own_sticker_above_how_to_wake()
    {
        Me!.AddStatus(BaseStatus.bsUnconcious);
        Loop.Run(0.1);
        Me.ShowSticker(EmoticonStaticData.EmoticonList[0].ID);
        Loop.Run(0.5);
        var mark = (UIPlayerHud)Me.theUIPlayerHUD!;
        // The boxes are taken after the sticker has had half a second to open. Its lower edge may
        // then dip up to 20 into the hint or float up to 40 above it.
        var (bubble, hint) = (UIBox.Of(mark.sticker.Get<UIFightEmoticon>()!.bubble.Get<RectTransform>()!), UIBox.Of(mark.wakeUp.Get<RectTransform>()!));
        Assert.Equal((true, 1f), (mark.wakeUp.Active, mark.sticker.Get<CanvasGroup>()!.Alpha));
        Assert.InRange(bubble.Low.Y - hint.High.Y, -20, 40);
    }

    /// <summary>Left of all buttons it was over a friend who slept there, too.</summary>
    [Fact]
    public void How_to_wake_stands_beside_the_buttons_and_close_to_who_sleeps()
    {
        Me!.AddStatus(BaseStatus.bsUnconcious);
        Loop.Run(1);
        var mark = (UIPlayerHud)Me.theUIPlayerHUD!;
        var words = mark.wakeUp.GetAllInChildren<UIText>()[0].Rect;
        UIBox[] buttons = [.. SceneTree.FindAll<UIGraphic>().Where(graphic => graphic.Tag == "action" && graphic.Owner.IsActive).Select(graphic => UIBox.Of(graphic.Rect))];
        // Without any button the search for overlaps below would pass and check nothing.
        Assert.NotEmpty(buttons);
        var place = SceneTree.Create("place");
        for (float x = 1; x < 5; x += 0.2f)
            for (float height = 0; height > -4; height -= 0.2f)
            {
                (place.Position, mark.Target) = (new(x, height, 0), place);
                mark.FindPlace();
                // Twenty steps let the hint arrive, so it is judged where it comes to rest and not
                // on its way.
                for (int i = 0; i < 20; i++) mark.SyncPosition();
                var hint = UIBox.Of(words);
                Assert.DoesNotContain(buttons, button => button.IsInColumnOf(hint) && button.IsInRowOf(hint));
                var sleeper = Stage.OnScreen(place.Position)!.Value;
                // Only where the sleeper is left of 1650 and above 800 must the hint be within 100
                // pixels of them; nearer to the corner it may give way to the buttons. Boxes count
                // X from the middle of the screen, so half its width is added: on one 1920 wide,
                // 100 becomes 1060.
                if (sleeper is { X: < 1650, Y: < 800 }) Assert.InRange(hint.Middle.X + Devices.ScreenSize.X / 2, sleeper.X - 100, sleeper.X + 100);
            }
    }

    /// <summary>Its beginning was covered.</summary>
    [Fact]
    public void How_to_wake_stands_beside_the_list_of_points()
    {
        UIFightData.RecentGameType = GameManager.GameType.Point;
        var score = (UIFightScore)UIViewManager.Instance.OpenUI(UINames.UIFightScore)!;
        UIEvents.OnUpdateScores!.Invoke([.. Enumerable.Range(0, 6).Select(i => new HumanActor.MatchScore($"{i}") { userName = $"{i}" })]);
        Me!.AddStatus(BaseStatus.bsUnconcious);
        Loop.Run(1);
        var mark = (UIPlayerHud)Me.theUIPlayerHUD!;
        var words = mark.wakeUp.GetAllInChildren<UIText>().Single(text => text.Text == UITexts.Say("Fight_WakeUp")).Rect;
        var (list, place, near) = (UIBox.Of(score._pointRoot.Get<RectTransform>()!), SceneTree.Create("place"), 0);
        for (float across = -7; across < 0; across += 0.25f)
            for (float height = -2; height < 6; height += 0.25f)
            {
                (place.Position, mark.Target) = (new(across, height, 0), place);
                mark.FindPlace();
                for (int i = 0; i < 20; i++) mark.SyncPosition();
                var hint = UIBox.Of(words);
                Assert.False(hint.IsInRowOf(list) && hint.IsInColumnOf(list), $"{hint} at {across} {height}");
                // Counts hints at the height of the list that begin before 200 past its right
                // edge. More than five of the 896 places must do so, or the sweep never came near
                // enough to test anything.
                if (hint.IsInRowOf(list) && hint.Low.X < list.High.X + 200) near++;
            }
        Assert.True(near > 5);
    }

    /// <summary>It shrank beside the star, and nobody could read whom to catch.</summary>
    [Fact]
    public void A_long_name_keeps_its_size_beside_the_star()
    {
        var mark = (UIPlayerHud)Me!.theUIPlayerHUD!;
        mark._userName.Owner.Active = mark._bountyStar.Active = true;
        mark._userName.Text = "RobinRedbreast";
        Loop.Run(0.1);
        // Text narrower than its preferred width would be squeezed, so the rectangle must offer
        // that width, less one for rounding, although the star takes room in the same row.
        Assert.True(mark._userName.Rect.Size.X >= mark._userName.PreferredWidth - 1, $"{mark._userName.Rect.Size.X} of {mark._userName.PreferredWidth}");
    }

    /// <summary>Over whoever was thrown up, half of them was above the screen.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Stickers_and_crowns_are_whole_wherever_their_puppet_is_in_the_picture(bool wearsCrown)
    {
        var rival = HumanData.GetAllHumanControllerInGroupID(HumanData.currentPlayerGroupID).First(human => human != Me);
        rival.ShowSticker(EmoticonStaticData.EmoticonList[0].ID);
        Loop.Run(0.5);
        var mark = (UIPlayerHud)rival.theUIPlayerHUD!;
        mark.ResetCrown(wearsCrown ? 0 : 1);
        Loop.Run(0.1);
        var bubble = mark.sticker.Get<UIFightEmoticon>()!.bubble.Get<RectTransform>()!;
        var crown = mark.Crown.Get<RectTransform>()!;
        var place = SceneTree.Create("place");
        int seen = 0;
        foreach (float across in (float[])[-8, -4, 0, 4, 8])
            for (float height = -3; height < 8; height += 0.25f)
            {
                (place.Position, mark.Target) = (new(across, height, 0), place);
                mark.FindPlace();
                mark.SyncPosition();
                var (head, middle) = (Stage.OnScreen(place.Position + new Vector3(0, 1.82f, 0))!.Value, UIScreen.ToPixels(bubble.WorldCentre));
                // Clamp changes a point only if it is outside, so places where the head is out of
                // the picture are left out. They are not counted either, and the check after the
                // loops demands more than 50 of the 220.
                if (head != Vector2.Clamp(head, default, Devices.ScreenSize)) continue;
                seen++;
                // The distance from the bubble's middle to the nearer edge, less half its size in
                // pixels. With the middle at 60 and a width of 100 there are 10 pixels left; at 40
                // it would be -10, and cut off.
                var room = Vector2.Min(middle, Devices.ScreenSize - middle) - bubble.Size / 2 * UIScreen.Scale;
                Assert.True(room.X > -1 && room.Y > -1, $"{room} at {head}");
                if (wearsCrown) Assert.InRange(UIScreen.ToPixels(crown.WorldCentre).Y, 0, Devices.ScreenSize.Y - crown.Size.Y / 2 * UIScreen.Scale + 1);
            }
        Assert.True(seen > 50);
    }

    /// <summary>Neither they nor the names on them could be read.</summary>
    [Fact]
    public void Names_lie_behind_the_sticker_of_a_scuffle_whoever_stands_in_front()
    {
        var rival = HumanData.GetAllHumanControllerInGroupID(HumanData.currentPlayerGroupID).First(human => human != Me);
        rival._puppet.Stand(new(1, 0.05f, -2), 0);
        Me!._puppet.Stand(new(-1, 0.05f, 0), 0);
        Loop.Run(0.2);
        rival.ShowSticker(EmoticonStaticData.EmoticonList[0].ID);
        var mark = ((UIPlayerHud)rival.theUIPlayerHUD!).Owner;
        // In front of the player, behind and in front again, so that a change of depth in either
        // direction has its chance to reorder the plates. The one with the sticker must remain the
        // last child of its parent.
        foreach (float depth in (float[])[-2, 2, -2])
        {
            rival._puppet.Stand(new(1, 0.05f, depth), 0);
            Loop.Run(0.2);
            Assert.Same(mark, mark.Parent!.Children[^1]);
        }
    }

    /// <summary>
    /// Three plates follow the same puppet and would share one place. Sorted by height, each has to
    /// be more than 25 above the one before: 100, 130 and 160 give the pairs (130, 100) and (160,
    /// 130).
    /// </summary>
    [Fact]
    public void Names_in_a_scuffle_climb_above_each_other()
    {
        var names = SceneTree.FindAny<UIHudManager>()!;
        UIPlayerHud[] scuffle = [.. Enumerable.Range(0, 3).Select(_ => names.AddHud<UIPlayerHud>("UIPlayerHud", Me!.Owner))];
        foreach (var name in scuffle) name.SetInformation(Me!);
        Loop.Run(1);
        float[] heights = [.. scuffle.Select(name => name.Get<RectTransform>()!.WorldCentre.Y).Order()];
        Assert.All(heights.Skip(1).Zip(heights), pair => Assert.True(pair.First - pair.Second > 25));
    }

    /// <summary>Half of it shone through, or was cut off.</summary>
    [Theory]
    [InlineData(0)]     // those below the score climbed behind it
    [InlineData(6)]
    public void No_name_of_a_scuffle_is_behind_the_score_or_the_news(float across)
    {
        UIFightData.RecentGameType = GameManager.GameType.TeamLife;
        var score = (UIFightScore)UIViewManager.Instance.OpenUI(UINames.UIFightScore)!;
        var news = (UIFightKillEvent)UIViewManager.Instance.OpenUI(UINames.UIFightKillEvent)!;
        var rival = HumanData.GetAllHumanControllerInGroupID(HumanData.currentPlayerGroupID).First(human => human != Me);
        var (place, names, seen) = (SceneTree.Create("place"), SceneTree.FindAny<UIHudManager>()!, new HashSet<float>());
        UIPlayerHud[] scuffle = [.. Enumerable.Range(0, 5).Select(_ => names.AddHud<UIPlayerHud>("UIPlayerHud", place))];
        foreach (var name in scuffle) name.SetInformation(rival, place);
        for (float height = -1; height < 4; height += 0.5f)
        {
            place.Position = new(across, height, 0);
            ActorEvents.OnActorStaminaChanged!.Invoke(rival.GetActorGroupID(), rival.GetActorUID(), new(50, 5, false)); // else nobody names a rival
            UIEvents.OnAddSpecialKillEvent!.Invoke(new(HumanData.currentPlayerGroupID, -1, [new(rival.GetActorUID(), 1, "HIT")], rival.GetActorUID(), 0));
            Loop.Run(0.5);
            // Gathered anew at each height, since rows of news come and go while the loop runs.
            RectTransform[] covers = [score._team.Get<RectTransform>()!, .. news.Owner.GetAllInChildren<UIFightNormalKillEventInfo>().Where(row => row.Owner.IsActive).Select(row => row.Get<RectTransform>()!)];
            foreach (var name in scuffle)
            {
                float alpha = name.Get<CanvasGroup>()!.Alpha;
                seen.Add(alpha);
                var box = UIBox.Of(name._userName.Owner.Get<RectTransform>()!);
                if (alpha > 0) Assert.DoesNotContain(covers, cover => box.IsInRowOf(UIBox.Of(cover)) && box.IsInColumnOf(UIBox.Of(cover)));
            }
        }
        // Both a hidden and a shown name must have occurred, and no alpha in between. If all were
        // hidden, the check for overlaps would have looked at nothing.
        Assert.Equal(2, seen.Count);
    }

    /// <summary>
    /// Names each pair of visible parts from different plates that overlap. A pair is found from
    /// both sides, so one overlap gives two lines, and "over" doesn't tell which of them is drawn
    /// in front.
    /// </summary>
    static IEnumerable<string> Covered()
    {
        // A plate without a CanvasGroup is kept, since only an alpha of exactly 0 leaves it out.
        // The array measures each box once, before the pairs are formed.
        var seen = SceneTree.FindAll<UIHudBase>().Where(hud => hud.Owner.Get<CanvasGroup>() is not { Alpha: 0 })
            .SelectMany(hud => PartsOf(hud).Where(part => part.IsActive).Select(part => (Hud: hud, part.Name, Box: UIBox.Of(part.Get<RectTransform>()!)))).ToArray();
        return from one in seen from other in seen where one.Hud != other.Hud && Hides(one.Box, other.Box) select $"{one.Name} over {other.Name}";
    }

    /// <summary>
    /// Only the parts that have to be read or that could cover them are compared; bars, stars and
    /// stickers are left to tests of their own, and other kinds of plates yield nothing.
    /// </summary>
    static SceneObject[] PartsOf(UIHudBase hud) => hud switch
    {
        UIPlayerHud name => [name._userName.Owner, name.Crown, name.arrow],
        UIBombPropHud bomb => [bomb.countdownText.Owner],
        _ => [],
    };

    /// <summary>
    /// The boxes must share a column and overlap in height by more than Touching. Heights of 100 to
    /// 130 and 125 to 150 overlap by 5 and count; 100 to 130 and 140 to 160 give -10 and don't.
    /// </summary>
    static bool Hides(UIBox one, UIBox other) =>
        one.IsInColumnOf(other) && Math.Min(one.High.Y, other.High.Y) - Math.Max(one.Low.Y, other.Low.Y) > Touching;
}
