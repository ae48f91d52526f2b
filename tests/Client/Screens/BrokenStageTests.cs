using System.Collections;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;

namespace Knockabout.Client.Tests.Screens;

/// <summary>A pack's puppet that can't be drawn, a row that has gone: something fails behind the screens, and the player still gets from one to the next.</summary>
public sealed class BrokenStageTests : FlowGame
{
    public BrokenStageTests() => Loop.IsStrict = false;

    /// <summary>Nothing in the lobby could be pressed any more, at every start.</summary>
    [Fact]
    public void A_puppet_that_can_not_be_shown_locks_no_lobby()
    {
        var stage = UIEvents.OnChangePuppetAsync;
        UIEvents.OnChangePuppetAsync = (_, _, _) => Fail();
        try
        {
            UIViewManager.Instance.ClearUI();
            UIViewManager.Instance.OpenUI(UINames.UIMain);
            Loop.Run(1);
            AwaitLobby();
        }
        finally
        {
            UIEvents.OnChangePuppetAsync = stage;
        }

        static IEnumerator Fail() => throw new InvalidDataException("There is no such puppet");
    }

    /// <summary>The way to the puppets had no screen, the curtain didn't open, and the match had no end.</summary>
    [Fact]
    public void A_match_is_played_and_counted_though_stage_and_screens_fail()
    {
        Action stage = Fail;
        Action<uint, string, uint, SceneObject> names = (_, _, _, _) => Fail();
        Action<GameManager.GameState, GameManager.GameType> scores = (_, _) => Fail();
        Listen(isOn: true);
        try
        {
            Press("quickStartObject");
            TakePuppet();
            EndFight();
            LeaveResults();
            AwaitLobby();
        }
        finally
        {
            Listen(isOn: false);
        }

        static void Fail() => throw new InvalidDataException("There is no such picture");

        void Listen(bool isOn)
        {
            HubExtensions.Hook(ref UIEvents.OnSetLobbyCamera, stage, isOn);
            HubExtensions.Hook(ref UIEvents.OnSelectRoleCamera, stage, isOn);
            HubExtensions.Hook(ref ActorEvents.OnActorReportTransform, names, isOn);
            HubExtensions.Hook(ref FightEvents.OnChangeFightState, scores, isOn);
        }
    }

    /// <summary>Escape does nothing any more by then, and no result came.</summary>
    [Fact]
    public void Whoever_has_played_a_match_that_can_not_be_summed_up_gets_out_of_it()
    {
        Press("quickStartObject");
        TakePuppet();
        AwaitFight();
        HumanData.GetPlayers(UISinglePlayerData.Group)[^1]._userName = null!;
        EndFight();
        Await(UINames.UIMessageBox, "leftButton");
        Press("leftButton");
        AwaitLobby();
    }

    /// <summary>It lay over all others, and no press reached them.</summary>
    [Fact]
    public void A_screen_goes_though_its_end_fails()
    {
        var view = UIViewManager.Instance.OpenUI(UINames.UISelectRole)!;
        Assert.Throws<InvalidDataException>(() => view.Close(() => throw new InvalidDataException("It has lost its list")));
        Loop.Run(0.1);
        Assert.False(view.Exists());
    }
}
