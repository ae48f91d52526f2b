using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Lessons;

namespace Knockabout.Client.Tests.Screens;

/// <summary>The lessons for those who want to know more, played by keys alone.</summary>
public sealed class LessonTests : FlowGame
{
    [Theory]
    [InlineData("propButton", 20000, 20001, 20002, 20003, 20004, 20006, 20005, 20007, 20008, 20009, 20010, 20015, 20011, 20016)]
    [InlineData("advanceButton", 30000, 30001, 30002, 30302, 30303, 30304, 30306, 30307, 30308, 30309, 30310)]
    public void A_beginner_comes_through_each_of_them(string lesson, params int[] steps)
    {
        UIViewManager.Instance.OpenUI(UINames.UITutorialChoose);
        Loop.Tick();
        Press(lesson);
        var beginner = new Beginner();
        beginner.PlayUntil(() => IsOpen(UINames.UIMain), seconds: 200);
        Assert.Empty(steps.Except(beginner.Steps));
        AwaitLobby();
    }

    [Fact]
    public void Whoever_falls_off_with_the_bomb_comes_back_and_finds_another()
    {
        const int Box = 20004, Bomb = 20006;
        UIViewManager.Instance.OpenUI(UINames.UITutorialChoose);
        Loop.Tick();
        Press("propButton");
        var beginner = new Beginner();
        beginner.PlayUntil(() => TutorialManager.Exists && TutorialManager.Instance.Step == Bomb, seconds: 100);

        var lost = LocalPlayer!;
        lost.OnCharacterDead();
        Loop.Run(0.1);
        Assert.Equal(Box, TutorialManager.Instance.Step);
        Assert.True(LocalPlayer is { _humanActor._isDead: false } && LocalPlayer != lost);
        beginner.PlayUntil(() => TutorialManager.Instance.Step == Bomb, seconds: 20);
    }

    static HumanController? LocalPlayer => HumanData.GetHumanController(1, TutorialManager.PLAYER_UID);
}
