using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The puppet's great skill: blows fill its ring, and once that is full, it glows and can be pressed.</summary>
public sealed class UISkillButton : Component
{
    const int SkillRing = 8;
    const float Full = 100, LooksFull = 92;

    public HoldButton _icon = null!;
    public UIImage _iconGray = null!;
    public SceneObject _readyObject = null!;
    public UIImage _energy = null!;
    public UIImage _progress = null!;
    public AimRing _totalMask = null!;

    SkillAim? aim;
    Tween? filling;
    bool isAsleep;

    static float OwnEnergy => LocalPlayer.Character is { } me ? me.GetEnergy() / me._humanActor._maxEnergy * Full : 0;

    protected override void OnEnable()
    {
        UIEvents.OnSkillEnergyChanged += OnEnergeChange;
        UIEvents.OnSetWakeUpWarningVisibility += Sleep;
        UIEvents.OnShowProgressBarOnJumpBtn += ShowEnergy;
        UIEvents.OnUpdateProgressBarOnJumpBtn += UpdateEnergy;
        UIEvents.OnResetButtons += Init;
        Init();
    }

    protected override void OnDisable()
    {
        UIEvents.OnSkillEnergyChanged -= OnEnergeChange;
        UIEvents.OnSetWakeUpWarningVisibility -= Sleep;
        UIEvents.OnShowProgressBarOnJumpBtn -= ShowEnergy;
        UIEvents.OnUpdateProgressBarOnJumpBtn -= UpdateEnergy;
        UIEvents.OnResetButtons -= Init;
    }

    void Init()
    {
        var skill = SkillStaticData.S_GetSkillData(RoleStaticData.GetRoleByID(UICommonData.CharacterID)?.skillID ?? 0);
        (aim ??= new SkillAim(_icon, _totalMask, FightButton.Skill)).Prepare(skill);
        _icon.Get<UIImage>()!.Sprite = _iconGray.Sprite = skill?.skillIcon ?? "Star";
        Sleep(LocalPlayer.Character?.ContainStatus(BaseStatus.bsUnconcious) == true);
        ShowEnergy(SkillRing, false);
    }

    /// <summary>Meanwhile the match tells how far it is from waking in place of the skill's energy: that is for the bar below.</summary>
    void Sleep(bool isOn)
    {
        isAsleep = isOn;
        if (isOn) ShowReady(false);
        else OnEnergeChange(OwnEnergy);
    }

    /// <summary>How much of a bar: where only one blow is missing it would look full, and people pressed in vain.</summary>
    internal static float Shown(float energyValue) => energyValue >= Full ? 1 : MathF.Min(energyValue, LooksFull) / Full;

    void ShowReady(bool isReady) => (_icon.Owner.Active, _readyObject.Active, _iconGray.Owner.Active) = (isReady, isReady, !isReady);

    void OnEnergeChange(float energyValue)
    {
        if (isAsleep) return;
        bool isFull = energyValue >= Full;
        ShowReady(isFull);
        filling?.Kill();
        if (isFull || energyValue < 5) _energy.FillAmount = Shown(energyValue);
        else filling = _energy.FillTo(Shown(energyValue), 0.5f);
    }

    void ShowEnergy(int btnID, bool toShow)
    {
        if (btnID != SkillRing) return;
        _progress.Owner.Active = toShow;
        _progress.FillAmount = 1;
    }

    void UpdateEnergy(int btnID, float progress)
    {
        if (btnID == SkillRing) _progress.FillAmount = progress;
    }
}
