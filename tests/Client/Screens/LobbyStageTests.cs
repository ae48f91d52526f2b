/*
 * Drives the lobby through its events, screens and shared static data, and checks what then stands
 * on its stage or is told there. A test first sets the state that a screen reads, such as played
 * matches, a result or the window's size, then opens the screen or raises the event, and lets the
 * loop run before it asserts, since changes show only as time passes. Questions of mood and stance
 * are put to the puppet's own components. Questions of framing go through PlacesInPicture, which
 * projects the skin into the window and yields fractions of its width.
 */
using System.Numerics;
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Protocol;
using PuppetView = Knockabout.Engine.Drawing.PuppetView;

namespace Knockabout.Client.Tests.Screens;

/// <summary>The puppets behind the lobby's screens.</summary>
public sealed class LobbyStageTests : FlowGame
{
    [Fact]
    public void New_puppets_take_turns_and_leave_the_lobby_as_it_was()
    {
        int before = Crowd();
        // With no crowd to begin with, equal counts at the end would prove little.
        Assert.True(before > 1);
        foreach (var role in RoleStaticData.Instance.Data.Take(2)) UIPlayerData.NewRoleQueue.Enqueue(role.ID);
        UIEvents.OnShowNewPuppets?.Invoke();
        UIEvents.OnShowNewPuppets?.Invoke(); // another gift has come meanwhile
        // Two were queued and the first call took one, so one left means that the second call took
        // none while a puppet was on show.
        Assert.Single(UIPlayerData.NewRoleQueue);
        for (int i = 0; i < 2; i++)
        {
            Loop.Run(1.1);
            Press("_bg");
        }
        AwaitLobby();
        Assert.Equal(before, Crowd());
    }

    /// <summary>The pocket had come, and they found it by chance.</summary>
    [Theory]
    [InlineData(4, 5, "Main_PartyOpens")]
    [InlineData(6, 7, "Main_PocketOpens")]
    public void What_the_last_match_has_opened_is_told_at_home(int before, int now, string news)
    {
        // The first pass sets the scene with the count just below the threshold, the second
        // crosses it, as from 4 wins to 5. Only the toast after the second is checked.
        foreach (int played in (int[])[before, now])
        {
            UIPlayerData.BaseData.BattleTimesDic[(int)WarType.Rank] = new() { WinTimes = played };
            // Opening alone could bring back the existing screen; destroyed first, it has to be
            // built anew and read the new count.
            UIViewManager.Instance.DestroyUI(UINames.UIMain);
            UIViewManager.Instance.OpenUI(UINames.UIMain);
            AwaitLobby();
        }
        Assert.Equal(UITexts.Say(news), Toast);
    }

    /// <summary>They closed the same news in each language that they tried.</summary>
    [Fact]
    public void A_new_language_brings_no_old_news()
    {
        UICommonData.IsPopUp = true;
        UIEvents.OnLanguageChanged?.Invoke();
        // The old main screen must be seen to close first, so that the lobby awaited next is the
        // one after the login.
        Play.Until(() => !IsOpen(UINames.UIMain), what: "the login");
        AwaitLobby();
        Assert.True(UICommonData.IsPopUp);
    }

    /// <summary>
    /// The thing held while asleep is counted against the number before, so the puppet may own any
    /// number. It must be there after 2 s and gone again after 8 s, along with the mood.
    /// </summary>
    [Fact]
    public void Whoever_has_snoozed_opens_their_eyes()
    {
        var puppet = UIEvents.OnGetCurrentPuppet!()!;
        var (face, view) = (puppet.Get<ExpressionDriver>()!, puppet.Get<PuppetView>()!);
        int things = view.Look.Things.Length;
        UIEvents.OnNpcStatusChanged?.Invoke("snooze");
        Loop.Run(2);
        Assert.Equal((Mood.Unconscious, things + 1), (face.Mood, view.Look.Things.Length)); // nobody sleeps without their fish
        Loop.Run(6);
        Assert.Equal((Mood.Normal, things), (face.Mood, view.Look.Things.Length));
    }

    /// <summary>Below "Defeat" a frog beamed and threw its arms up.</summary>
    [Fact]
    public void Whoever_has_lost_goes_on_sulking()
    {
        var puppet = UIEvents.OnGetCurrentPuppet!()!;
        UIEvents.OnNpcStatusChanged?.Invoke("lost");
        Loop.Run(2); // it slips first
        // One look could fall between two cheers, so mood and right hand are sampled once a second
        // for 15 s.
        for (int i = 0; i < 15; i++)
        {
            Loop.Run(1);
            Assert.Equal(Mood.Angry, puppet.Get<ExpressionDriver>()!.Mood);
            var places = puppet.Get<PuppetView>()!.Stance!.Make().Positions;
            Assert.True(places[(int)Bone.HandRight].Y < places[(int)Bone.Head].Y, $"it cheers after {i} s");
        }
    }

    /// <summary>The last match comes back as a window: behind it nobody should turn.</summary>
    [Theory]
    [InlineData(UINames.UIRoleMain, true)]
    [InlineData(UINames.UIFightRankResult, true)]
    [InlineData(UINames.UIFightResult, false)]
    public void A_drag_turns_the_puppet_on_show(string screen, bool turns)
    {
        // The record is keyed by the player's own account, and is set before the screen opens
        // because the result screens are fed from it.
        UIResultData.SetResult(new() { Report = new() { RecordsMap = { [Me] = new() { Account = Me, RoleName = "Ann", PupetId = 10001 } } } });
        UIViewManager.Instance.OpenUI(screen);
        Loop.Run(0.5);
        Hand.Drag(SceneTree.FindAll<RotateController>().Last().Owner, new(-200, 0));
        float turned = Turns.ToAngles(UIEvents.OnGet2DPuppetRotation!()).Y;
        // A drag of 200 to the left makes 56 degrees, or 0.28 for each unit, give or take one
        // degree. Where nothing may turn, the angle stays at 0.
        Assert.Equal(turns ? 56 : 0, turned, 1f);
    }

    /// <summary>The fox's tail went on behind the list of friends, and the cat's beyond the window's edge.</summary>
    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    [InlineData(1680, 720)]
    public void Friends_in_a_team_are_seen_from_tail_to_tail(int width, int height)
    {
        Devices.ScreenSize = new(width, height);
        Lobby.Send(new CreateTeamRequest { Type = WarType.Rank });
        Play.Until(() => UIFightPrepareData.TeamInformation is { Members: [{ Ready: true }] } && IsOpen(UINames.UIMatchTeam), what: "the team");
        // The corner is measured from the middle of the screen, hence the added half: a left edge
        // at a quarter of the width right of the middle gives 0.75, on the same scale as
        // PlacesInPicture.
        float list = 0.5f + SceneTree.FindAny<UIInvitePanel>()!.Get<RectTransform>()!.WorldCorners()[0].X / UIScreen.Size.X;
        foreach (var role in RoleStaticData.Instance.Data)
        {
            TeamMemberView member = new() { PuppetId = role.ID };
            // The same role fills all three places, so each one is tried at both outer edges,
            // where a tail could stick out.
            UIEvents.OnShowTeam?.Invoke([member, member, member]);
            Loop.Tick();
            var places = SceneTree.FindAll<PuppetView>().SelectMany(PlacesInPicture).ToArray();
            Assert.True(places.Min() > 0 && places.Max() < list, $"{role.roleName} is seen from {places.Min()} to {places.Max()}, the list begins at {list}");
        }
    }

    /// <summary>In tall ones it was smaller, and stood nearer to what is written beside it.</summary>
    [Fact]
    public void Narrow_windows_show_a_puppet_in_the_same_place_and_size()
    {
        Devices.ScreenSize = new(1024, 768);
        var (place, size) = PuppetAfterMatch();
        Devices.ScreenSize = new(900, 1000);
        var (tallPlace, tallSize) = PuppetAfterMatch();
        Assert.Equal(place, tallPlace, 0.01f);
        Assert.Equal(size, tallSize, 0.01f);
    }

    /// <summary>In parts of the picture's width.</summary>
    static (float Place, float Size) PuppetAfterMatch()
    {
        StagePlaces.ShowInTheatre(StagePlaces.AfterMatch);
        StagePlaces.Call(RoleStaticData.Instance.Data[0], null, "mvp");
        Loop.Tick();
        // Skin from 0.2 to 0.4 gives place 0.3 and size 0.2. The array keeps the projection from
        // being run again for each Min and Max.
        var places = PlacesInPicture(UIEvents.OnGetCurrentPuppet!()!.Get<PuppetView>()!).ToArray();
        return ((places.Min() + places.Max()) / 2, places.Max() - places.Min());
    }

    /// <summary>How far to the right each point of its skin appears, from 0 to 1.</summary>
    static IEnumerable<float> PlacesInPicture(PuppetView puppet)
    {
        var view = SceneTree.FindAny<Camera>()!.View(1);
        var picture = new DrawList { Waits = true };
        puppet.AddTo(picture, 1);
        return picture.Items.SelectMany(item => item.Mesh.Vertices.Select(vertex =>
        {
            // Each bone has three rows, and the lowest byte of Bones picks one bone counted from
            // the item's first: first bone 10 and byte 2 give rows 36 to 38. Other bones that may
            // pull at the vertex are left out, so places are approximate where skin bends.
            int row = (item.FirstBone + (int)(vertex.Bones & 255)) * 3;
            // The 1 in the fourth place lets the row's last number shift the point, where the
            // first three only turn and scale it.
            float At(int axis) => Vector4.Dot(picture.BoneRows[row + axis], new(vertex.Position, 1));
            return view.Project(new(At(0), At(1), At(2)), Devices.ScreenSize.X / Devices.ScreenSize.Y).X;
        }));
    }

    /// <summary>
    /// Time runs briefly before the count, so that puppets just added or removed are accounted for.
    /// The lobby scene has to exist, or this throws.
    /// </summary>
    static int Crowd()
    {
        Loop.Run(0.1);
        return SceneTree.FindObject(SceneMgr.LobbyScene)!.GetAllInChildren<LobbyPlayer>().Count;
    }
}
