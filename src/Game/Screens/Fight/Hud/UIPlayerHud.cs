/*
 * Marks one puppet with name, crown and two bars laid out for health. SetInformation ties it to a
 * controller and resets the bars; each update then takes the hips as the target to hover over.
 * SetSlider moves the front bar at once, while OnUpdate holds the delayed bar back for a moment
 * and then lets it glide down, with both bars shown until it arrives.
 */
using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Game.Actor;
using Knockabout.Game.App;

namespace Knockabout.Game.Screens;

/// <summary>A puppet's name, the leader's crown, and after a hit for a moment how much it can still take.</summary>
public sealed class UIPlayerHud : UIHudBase, IPlayerHud
{
    const float TrailWaits = 1;

    public UIText _userName = null!;
    public UIImage _flag = null!;
    public SceneObject Crown = null!;
    public UISlider _slider = null!;
    public UISlider DelaySlider = null!;

    HumanController? human;
    float trailTime;
    Tween? trail;

    protected override Vector3 Offset => new(0, 1.35f, 0);

    /// <summary>A frozen puppet has another body, and the mark stays with it.</summary>
    public override bool IsValid => human.Exists();

    public void SetInformation(HumanController whose)
    {
        human = whose;
        _userName.Text = whose.GetPlayerName();
        // The local player is tested first, so the own tone wins over the team's.
        _userName["tone"] = whose.IsLocalPlayer ? "mint" : IsFriend(whose) ? "sky" : "cream";
        _slider.Get<UIGraphic>()!["tone"] = whose.IsLocalPlayer ? "mint" : IsFriend(whose) ? "sky" : "coral";
        // With both bars equal, OnUpdate sees no loss and starts no trail.
        _slider.SetSilently(1);
        DelaySlider.SetSilently(1);
        ShowBars(false);
        Crown.Active = false;
    }

    public void ShowPlayerHud(bool isShow) => _userName.Owner.Active = isShow;

    public void ResetCrown(int RankNum) => Crown.Active = RankNum == 0;

    public void SetSlider(float num)
    {
        // The lower limit of 1 prevents a division by zero. 30 of 120 gives 0.25, and the name
        // turns to (255, 63, 63).
        float share = num / Math.Max(human?.GetMaxHp() ?? 100, 1);
        _slider.SetSilently(share);
        _userName.Colour = new Colour(255, (byte)(255 * share), (byte)(255 * share));
        // A gain lifts the delayed bar at once, so only losses leave a trail.
        if (DelaySlider.Value < share) DelaySlider.SetSilently(share);
    }

    /// <summary>A reward that fills the bar again.</summary>
    public void PopUpDamage(float damage, bool isACriticalHit)
    {
        if (!isACriticalHit) return;
        ShowBars(true);
        // Damage counts in hundredths of the bar and a negative value fills it: -20 at 0.5 goes to
        // 0.7, never beyond 1.
        _slider.Get<UIGraphic>()!.FillTo(Math.Min(_slider.Value - damage / 100, 1), 1).Then(() => ShowBars(false));
    }

    protected override void OnUpdate()
    {
        if (human.Exists()) Target = human._interactionSystem.hips.ActingBody.Owner;
        // A running trail is left to finish; if a further hit has lowered the front bar meanwhile,
        // the next wait begins after it.
        if (DelaySlider.Value <= _slider.Value || trail is { IsOver: false }) return;
        ShowBars(true);
        trailTime += Clock.FrameTime;
        if (trailTime < TrailWaits) return;
        trailTime = 0;
        trail = DelaySlider.Get<UIGraphic>()!.FillTo(_slider.Value, 0.5f).With(Easing.QuadIn).Then(() => ShowBars(false));
    }

    /// <summary>A blow that was dealt before the match ended may land after it.</summary>
    protected override void OnDestroy() => human?.theUIPlayerHUD = null;

    void ShowBars(bool areShown) => (_slider.Owner.Active, DelaySlider.Owner.Active) = (areShown, areShown);

    /// <summary>
    /// Without data for the current player nobody counts as a friend.
    /// </summary>
    static bool IsFriend(HumanController whose) =>
        HumanData.GetPlayerData(HumanData.currentPlayerUID, HumanData.currentPlayerGroupID) is { } me && me.IsTeammateOf(whose._humanActor);
}
