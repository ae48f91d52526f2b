using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Events;
using Knockabout.Match.Tools;

namespace Knockabout.Match.Actor;

/// <summary>What the player aims, for the mark on the ground, and how keys and gamepad aim without a stick on the screen.</summary>
public sealed partial class HumanInputHandler
{
    const float SecondsToThrowFarthest = 0.8f;

    /// <summary>Since the main key went down with something to throw; null otherwise.</summary>
    double? pullsSince;

    /// <summary>The hands hold something to throw or to shoot with, so the main button aims.</summary>
    public bool IsAimingProps { get; private set; }

    /// <summary>How that is drawn.</summary>
    public string PropMark { get; private set; } = "";

    /// <summary>The button that is held down.</summary>
    public FightButton? Held { get; private set; }

    /// <summary>Where the player points while holding it; 0 leaves it to the puppet.</summary>
    public byte Aim { get; private set; }

    /// <summary>As a share of the farthest throw.</summary>
    public float Reach { get; set; }

    /// <summary>Letting go now does nothing.</summary>
    public bool CallsOff { get; set; }

    /// <summary>As the button shows it: a guest's own puppet knows of no cool-down.</summary>
    public bool IsSmallSkillReady => Clock.Time >= smallSkillFrom;

    double smallSkillFrom;

    protected override void OnEnable()
    {
        FightEvents.OnShowItemAnalogStick += OnShowItemAnalogStick;
        FightEvents.ChangeFightButtonState += OnChangeFightButtonState;
        NetworkEventManager.OnGameServerReconnet += keyboard.BeginAnew;
    }

    protected override void OnDisable()
    {
        FightEvents.OnShowItemAnalogStick -= OnShowItemAnalogStick;
        FightEvents.ChangeFightButtonState -= OnChangeFightButtonState;
        NetworkEventManager.OnGameServerReconnet -= keyboard.BeginAnew;
    }

    void OnChangeFightButtonState(BaseStatus button, ButtonState state, float seconds)
    {
        if (button == BaseStatus.ssChangeKeyMapButtonSmallSkill && state == ButtonState.Masking) smallSkillFrom = Clock.Time + seconds;
    }

    void OnShowItemAnalogStick(bool isShown, bool hasCross, string mark) => (IsAimingProps, PropMark) = (isShown, mark);

    /// <summary>Keys and gamepad have one main button for blows and throws. The longer it is held, the farther a thing flies.</summary>
    public void PressMain(bool isDown)
    {
        if (isDown ? !IsAimingProps : pullsSince is null)
        {
            if (!isDown) OnGeneralBtnEvent(FightButton.Main, ButtonEvent.Click);
            OnGeneralBtnEvent(FightButton.Main, isDown ? ButtonEvent.Down : ButtonEvent.Up);
            return;
        }
        pullsSince = isDown ? Clock.Time : null;
        if (!isDown) OnChangePropThrownDistance(Reach);
        OnGeneralBtnEvent(FightButton.ItemStick, isDown ? ButtonEvent.Down : ButtonEvent.Up);
    }

    /// <summary>The player has thought better of it.</summary>
    public void CallOff()
    {
        if (!Takes(TapeAct.CallOff)) return;
        Held = null;
        if (_humanController.Exists()) Tell(_humanController, FightButton.ItemStick, ButtonEvent.Click);
        OnSetDirection(0);
    }

    void Hold(FightButton button, ButtonEvent what)
    {
        if (what == ButtonEvent.Down) (Held, Reach, CallsOff) = (button, 0, false);
        else if (what == ButtonEvent.Up && Held == button) Held = null;
    }

    void PullFarther()
    {
        if (pullsSince is { } start) Reach = MathF.Min((float)(Clock.Time - start) / SecondsToThrowFarthest, 1);
    }
}
