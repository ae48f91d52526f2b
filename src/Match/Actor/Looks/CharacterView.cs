using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Presentation;
using Knockabout.Match.Puppet;
using Knockabout.Match.Setup;
using AssetFiles = Knockabout.Engine.Assets.Assets;
using PuppetView = Knockabout.Engine.Drawing.PuppetView;

namespace Knockabout.Match.Actor;

/// <summary>Dresses a character's body, and shows on it the face that it makes.</summary>
public sealed class CharacterView : Component
{
    /// <summary>How clear whoever stands before the winner becomes, and in how many seconds.</summary>
    const float Clearest = 1, SecondsToClear = 0.3f;

    /// <summary>From here on nobody would know whose name or disc it is.</summary>
    const float Gone = 0.9f;

    /// <summary>How well players see their own puppet through what hides it.</summary>
    const float Shine = 0.8f;

    /// <summary>The part of the way from the camera by which that may be nearer before feet or head than before the hips.</summary>
    const float Slant = 0.035f;

    HumanController human = null!;
    PuppetView view = null!;
    ExpressionDriver face = null!;
    SideMark sideMark = null!;
    readonly List<ToyView> veiled = [];
    bool isNameShown = true, isOwn;
    float clearness;

    public PuppetLook Look { get => view.Look; set => view.Look = value; }

    public void Dress(HumanController character, PuppetRig body)
    {
        human = character;
        view = Owner.GetOrAdd<PuppetView>();
        face = Owner.GetOrAdd<ExpressionDriver>();
        Owner.GetOrAdd<CharacterWake>().Follow(character, body);
        sideMark = Owner.GetOrAdd<SideMark>();
        Owner.GetOrAdd<CoatParticles>().Follow(Owner.GetOrAdd<HumanFxController>(), body);
        foreach (var muscle in body.muscles) view.Attach(muscle.bone, muscle.Owner, Quaternion.Inverse(Muscle.AxesOf(muscle.detailGroup)));
        string model = PlayerConstSettings.GetRole(character.GetCharacterID()).roleModel;
        view.Look = PuppetLook.Of(model[(model.LastIndexOf('/') + 1)..]);
        if (UIFightData.GetRoleBattleSkinView(character.GetActorUID()) is not { } clothes) return;
        Owner.GetOrAdd<CostumeDummyPoints>();
        CostumeDummyPoints.EquipAllSkins(Owner, clothes, character.GetCharacterID());
    }

    protected override void OnLateUpdate()
    {
        (view.Mood, view.IsHolding, view.Outline) = (face.Mood, human.IsGrabbing(), isNameShown ? sideMark.Outline : null);
        if (human.Get<HumanFxController>() is not { } effects) return;
        view.OnSkin = RisesFrom(effects);
        view.IsStiff = effects.IsOfIce || effects.IsOfStone;
        isOwn = HumanData.IsLocalPlayer(human.GetActorGroupID(), human.GetActorUID());
        if (isOwn) Stage.Dazzle = effects.Blindness;
        bool isInTheWay = CameraManager.Current?.HidesHero(human.Owner) ?? false;
        clearness = Math.Clamp(clearness + (isInTheWay ? 1 : -1) * Clock.FrameTime / SecondsToClear, 0, Clearest);
        var hiddenFrom = isOwn ? CameraManager.Current?.HiddenFrom(human.Owner, human.IsGrabbing()) : null;
        view.ShinesFrom = hiddenFrom - Slant ?? view.ShinesFrom;
        view.Shine = Math.Clamp(view.Shine + (hiddenFrom is null ? -1 : 1) * Clock.FrameTime / SecondsToClear, 0, Shine);
        var coat = effects.Coat.Tint;
        view.Tint = coat with { Clearness = MathF.Max(coat.Clearness, clearness), IsUndazzled = isOwn && effects.Blindness > 0 };
        Veil(view.Tint.Clearness);
        ShowName(view.Tint.Clearness < Gone && (isOwn || Stage.Dazzle < 0.5f) && !human.ContainStatus(BaseStatus.bsDead));
    }

    /// <summary>What is in the hands is seen no better than who holds it, and as before once it leaves them.</summary>
    void Veil(float clearness)
    {
        foreach (var thing in veiled) thing.Tint = default;
        veiled.Clear();
        if (clearness == 0) return;
        foreach (var prop in human.GetPropControllerBaseNewList()) veiled.AddRange(prop.Root.GetAllInChildren<ToyView>());
        foreach (var thing in veiled) thing.Tint = new Tint(default, 0, Clearness: clearness);
    }

    /// <summary>Whoever dies or leaves while dazzled would go on seeing nothing but white.</summary>
    protected override void OnDisable()
    {
        Veil(0);
        if (isOwn) Stage.Dazzle = 0;
    }

    /// <summary>Current makes the hair stand on end whatever else goes on.</summary>
    Effect? RisesFrom(HumanFxController effects)
    {
        var coat = effects.Coat;
        string name = coat.Opacity < 1 ? "" : human.ContainStatus(BaseStatus.ssElectricShock) ? "HairOnEnd"
            : coat.Flame > 0.5f ? "SkinFlames" : coat.Ice > 0.2f ? "SkinFrost" : "";
        return name == "" ? null : AssetFiles.Load<Effect>("Effects/" + name);
    }

    /// <summary>Nobody is betrayed by a name in the air, or by a disc at their feet.</summary>
    void ShowName(bool isShown)
    {
        if (isShown == isNameShown) return;
        isNameShown = sideMark.Enabled = isShown;
        human.theUIPlayerHUD?.ShowPlayerHud(isShown);
    }
}
