/*
 * Two gauges share the place round the jump button, and at most one is active: the filled image
 * while a progress bar is asked for, otherwise the radial slider with the stamina. Both are driven
 * by UIEvents, heard only while the component is enabled, so OnEnable ends with Rest to begin from
 * a known state.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Screens;

/// <summary>Shows round the jump button how much breath is left, or how long a jet pack still burns.</summary>
public sealed class UIJumpButton : Component
{
    /// <summary>
    /// UISkillButton hears the same two events with ring 8, so each button has to pass over the
    /// other's number.
    /// </summary>
    const int JumpRing = 3;

    public UIImage _energy = null!;
    public RadialSlider _radialSlider = null!;

    /// <summary>Lessons come to running out of it last.</summary>
    static bool IsBreathTaught => TutorialEvents.OnCheckStaminaSliderVisibility?.Invoke() != false;

    protected override void OnEnable()
    {
        UIEvents.OnShowProgressBarOnJumpBtn += ShowEnergy;
        UIEvents.OnUpdateProgressBarOnJumpBtn += UpdateEnergy;
        UIEvents.OnStaminaChanged += ShowStaminaValue;
        UIEvents.OnResetButtons += Rest;
        Rest();
    }

    protected override void OnDisable()
    {
        UIEvents.OnShowProgressBarOnJumpBtn -= ShowEnergy;
        UIEvents.OnUpdateProgressBarOnJumpBtn -= UpdateEnergy;
        UIEvents.OnStaminaChanged -= ShowStaminaValue;
        UIEvents.OnResetButtons -= Rest;
    }

    void Rest()
    {
        ShowEnergy(JumpRing, false);
        _radialSlider.Percent = 1;
    }

    /// <summary>
    /// If nobody answers OnCheckStaminaSliderVisibility, the null counts as taught and the slider
    /// shows.
    /// </summary>
    void ShowEnergy(int btnID, bool toShow)
    {
        if (btnID != JumpRing) return;
        (_energy.Owner.Active, _radialSlider.Owner.Active) = (toShow, !toShow && IsBreathTaught);
        _energy.FillAmount = 1;
    }

    void UpdateEnergy(int btnID, float progress)
    {
        if (btnID == JumpRing) _energy.FillAmount = progress;
    }

    /// <summary>
    /// Stamina comes out of 100, the slider wants a part of 1: 40 gives 0.4.
    /// </summary>
    void ShowStaminaValue(float staminaValue) => _radialSlider.Percent = staminaValue / 100;
}
