using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Rules;

namespace Knockabout.Client.Screens;

/// <summary>Steers the player's puppet in a match: swipes at the left, buttons at the right.</summary>
public sealed class UIFightHandles : FightControls
{
    public SceneObject _input = null!;

    bool canMove;
    SwipeArea swipes = null!;

    protected override void OnCreate()
    {
        swipes = _input.GetOrAdd<SwipeArea>();
        ActiveActions(UIFightData.IsButtonActive);
    }

    /// <summary>In bomb matches one carries two.</summary>
    public override void BeforeOpen() => _itemSlot2Btn!.Active = UIFightData.RecentGameType == GameManager.GameType.TeamBombMatch;

    protected override void ActiveActions(bool flag)
    {
        base.ActiveActions(flag);
        _input.Active = canMove = flag;
        if (!flag) swipes.Stop();
    }

    /// <summary>While another bar has the keys, they pass these buttons by.</summary>
    protected override void OnUpdate()
    {
        Owner.GetOrAdd<CanvasGroup>().interactable = !UIFocus.IsLent;
        if (LocalPlayer.Input is { } input) input.ScreenStick = canMove ? swipes.Direction : (byte)0;
    }
}
