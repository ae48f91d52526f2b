using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Client.Tests.Screens;

/// <summary>The puppets behind the lobby's screens.</summary>
public sealed class LobbyStageTests : FlowGame
{
    [Fact]
    public void New_puppets_take_turns_and_leave_the_lobby_as_it_was()
    {
        int before = Crowd();
        Assert.True(before > 1);
        foreach (var role in RoleStaticData.Instance.Data.Take(2)) UIPlayerData.NewRoleQueue.Enqueue(role.ID);
        UIEvents.OnShowNewPuppets?.Invoke();
        UIEvents.OnShowNewPuppets?.Invoke(); // another gift has come meanwhile
        Assert.Single(UIPlayerData.NewRoleQueue);
        for (int i = 0; i < 2; i++)
        {
            Loop.Run(1.1);
            Press("_bg");
        }
        AwaitLobby();
        Assert.Equal(before, Crowd());
    }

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

    static int Crowd()
    {
        Loop.Run(0.1);
        return SceneTree.FindObject(SceneMgr.LobbyScene)!.GetAllInChildren<LobbyPlayer>().Count;
    }
}
