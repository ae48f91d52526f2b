using System.Numerics;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Puppet;
using Knockabout.Match.Rules;
using PuppetView = Knockabout.Engine.Drawing.PuppetView;

namespace Knockabout.Match.Actor;

/// <summary>Dresses a character's body, and shows on it the face that it makes.</summary>
public sealed class CharacterView : Component
{
    HumanController human = null!;
    PuppetView view = null!;
    ExpressionDriver face = null!;

    public PuppetLook Look { get => view.Look; set => view.Look = value; }

    public void Dress(HumanController character, PuppetRig body)
    {
        human = character;
        view = Owner.GetOrAdd<PuppetView>();
        face = Owner.GetOrAdd<ExpressionDriver>();
        Owner.GetOrAdd<CharacterWake>().Follow(character, body);
        foreach (var muscle in body.muscles) view.Attach(muscle.bone, muscle.Owner, Quaternion.Inverse(Muscle.AxesOf(muscle.detailGroup)));
        string model = PlayerConstSettings.GetRole(character.GetCharacterID()).roleModel;
        view.Look = PuppetLook.Of(model[(model.LastIndexOf('/') + 1)..]);
        if (UIFightData.GetRoleBattleSkinView(character.GetActorUID()) is not { } clothes) return;
        Owner.GetOrAdd<CostumeDummyPoints>();
        CostumeDummyPoints.EquipAllSkins(Owner, clothes, character.GetCharacterID());
    }

    protected override void OnLateUpdate()
    {
        (view.Mood, view.IsHolding) = (face.Mood, human.IsGrabbing());
        if (human.Get<HumanFxController>() is not { } effects) return;
        view.Tint = effects.Coat.Tint;
        if (HumanData.IsLocalPlayer(human.GetActorGroupID(), human.GetActorUID())) Stage.Dazzle = effects.Blindness;
    }
}
