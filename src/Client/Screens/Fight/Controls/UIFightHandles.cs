using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Arenas;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>Steers the player's puppet in a match: swipes at the left, buttons at the right. Who plays by keys or gamepad has small ones, which hide less.</summary>
public sealed class UIFightHandles : FightControls
{
    const float Small = 0.66f, SecondsToChange = 0.2f, Faint = 0.35f;

    /// <summary>Where the small buttons lie, from here to the lower right, as a part of the screen.</summary>
    static readonly Vector2 corner = new(0.84f, 0.55f);

    public SceneObject _input = null!;
    public SceneObject _controls = null!;

    float size = 1;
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
        _input.Active = flag;
    }

    /// <summary>While another bar has the keys, they pass these buttons by.</summary>
    protected override void OnUpdate()
    {
        Owner.GetOrAdd<CanvasGroup>().interactable = !UIFocus.IsLent;
        Fit(Devices.InUse == DeviceKind.Touch ? 1 : Small);
        _controls.GetOrAdd<CanvasGroup>().Alpha = HidesTheBall ? Faint : 1;
        if (LocalPlayer.Input is { } input) input.ScreenStick = swipes.Direction;
    }

    /// <summary>Whoever plays by keys or gamepad needs the buttons only as a reminder, and the ball more.</summary>
    bool HidesTheBall => size < 1 && SceneTree.FindAny<Football>() is { } ball && Stage.OnScreen(ball.Owner.Position) is { } place
        && place.X > corner.X * Devices.ScreenSize.X && place.Y > corner.Y * Devices.ScreenSize.Y;

    void Fit(float wanted)
    {
        if (wanted == size) return;
        _controls.ScaleTo(size = wanted, SecondsToChange);
    }
}
