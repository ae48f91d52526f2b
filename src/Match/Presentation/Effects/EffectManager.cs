using System.Numerics;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;

namespace Knockabout.Match.Presentation;

/// <summary>
/// Shows the effects of a match and finds them again by their number. A scene without a screen has none, and then nothing is made.
/// </summary>
public sealed class EffectManager : QGSingleton<EffectManager>
{
    /// <summary>What the rules call otherwise than the toy box.</summary>
    static readonly Dictionary<string, string> looks = new()
    {
        ["PunchHit"] = "PunchLight", ["PunchHitC"] = "PunchHard", ["PunchHitS"] = "PunchHuge", ["HammerHit"] = "PunchHuge",
        ["Fx_EatProp"] = "Healing", ["PropEaten"] = "BubblePops",
        ["Fx_EatPropS"] = "FullEnergy", ["PropEatenS"] = "BubblePops",
    };

    const int ArcGun = 31000;
    const float NoticeableDelay = 0.5f;

    readonly Dictionary<uint, SceneObject> effectDic = [];

    /// <summary>Links of which only one end is known yet.</summary>
    readonly Dictionary<uint, SceneObject> waitingMagnetInfoDic = [];

    /// <summary>What is more than particles has a template in content/Fx.</summary>
    /// <param name="effectName">Only what stands behind the last slash counts.</param>
    public static SceneObject? Play(string effectName, SceneObject parent, Vector3 offset = default)
    {
        if (!Exists || effectName == "") return null;
        var name = effectName[(effectName.LastIndexOf('/') + 1)..];
        var effect = Assets.Exists("Fx/" + name) ? Templates.Create("Fx/" + name, parent) : parent.AddChild(name);
        effect.LocalPosition = offset;
        if (effect.Components.Count == 0) effect.Add<EffectView>(view => view.effect = looks.GetValueOrDefault(name, name));
        return effect;
    }

    /// <summary>Free in the scene.</summary>
    public static SceneObject? PlayAt(string effectName, Vector3 place) => Exists ? Play(effectName, Instance.Owner, place - Instance.Position) : null;

    /// <summary>A condition shows its effect each time that it looks round. What goes on by itself is there already.</summary>
    public void PlayEffectAndChangeParameter(SkillParticleInfo info)
    {
        if (ViewOf(info.effectUID) is { Loops: true } || Play(info.prefabName, Owner) is not { } effect) return;
        effect.SetPlace(info.position, Turns.FromAngles(info.rotation));
        effect.LocalScale = new Vector3(info.size);
        if (info.setColor) effect.Get<EffectView>()?.Paint(info.color);
        if (info.createTimeDelta > NoticeableDelay) effect.Get<EffectView>()?.Simulate(info.createTimeDelta);
        effectDic[info.effectUID] = effect;
    }

    /// <summary>An effect on a part of somebody's body.</summary>
    public void PlaySkillTaskEffect(uint groupID, SkillTaskParticleInfo info)
    {
        if (HumanData.GetActorTransform(groupID, info.playerUID) is not { } body) return;
        var effect = info.setParent // stays upright: on the body, not on a part that turns
            ? Play(info.prefabName, body, info.position)
            : Play(info.prefabName, Owner, (body.Root.FindDeep(info.bindMuscleName) ?? body).Position + info.position);
        effect?.Get<EffectController>()?.Init(groupID, info.effectUID, info.playerUID);
        if (effect is not null && effectDic.TryAdd(info.effectUID, effect)) HumanData.GetPlayerData(info.playerUID, groupID)?.AddEffect(info.effectUID);
    }

    /// <summary>A bang lasts longer than its bomb.</summary>
    public void DestroyEffect(uint effectUID)
    {
        if (ViewOf(effectUID) is { } view) view.Finish();
        else if (effectDic.TryGetValue(effectUID, out var effect)) effect.Destroy();
        effectDic.Remove(effectUID);
    }

    /// <summary>Whoever lost the line to the match hasn't heard what has ended meanwhile.</summary>
    public void DestroyAll()
    {
        foreach (var effect in effectDic.Values) effect.Destroy();
        effectDic.Clear();
        waitingMagnetInfoDic.Clear();
    }

    /// <summary>Lightning from one puppet to the next; whoever shoots it does so with the arc gun.</summary>
    public void OnCreateLightningBoltEffect(uint groupID, string startPlayerUID, string endPlayerUID, float duration, bool isCaster)
    {
        if (HumanData.GetHumanController(groupID, startPlayerUID) is not { } from || HumanData.GetHumanController(groupID, endPlayerUID) is not { } to) return;
        var muzzle = isCaster ? from.GetPropControllerBaseNew(ArcGun)?.Root.FindDeep("GunPoint") : null;
        Link("LightningBolt", muzzle ?? from._interactionSystem.spine.Owner, to._interactionSystem.spine.Owner)?.Destroy(duration);
    }

    /// <summary>The second end of the same number makes the link.</summary>
    public void RegisterMagnetEffect(uint uniqueMagnetID, SceneObject oneSideGameObject)
    {
        if (waitingMagnetInfoDic.TryAdd(uniqueMagnetID, oneSideGameObject) || waitingMagnetInfoDic[uniqueMagnetID] == oneSideGameObject) return;
        waitingMagnetInfoDic.Remove(uniqueMagnetID, out var first);
        Link("MagnetParticle", first!, oneSideGameObject);
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    EffectView? ViewOf(uint effectUID) => effectDic.TryGetValue(effectUID, out var effect) && effect.Exists() ? effect.Get<EffectView>() : null;

    SceneObject? Link(string name, SceneObject start, SceneObject end)
    {
        var effect = Play(name, Owner);
        if (effect?.Get<EffectLink>() is { } link) (link.Start, link.End) = (start, end);
        return effect;
    }

    void Listen(bool isOn)
    {
        HubExtensions.Hook(ref EffectEvents.onCreateEffectAtPopsition, (_, _, info) => PlayEffectAndChangeParameter(info), isOn);
        HubExtensions.Hook(ref EffectEvents.onCreateSkillTaskEffect, (group, _, info, _) => PlaySkillTaskEffect(group, info), isOn);
        HubExtensions.Hook(ref EffectEvents.onCreateLightningBolt, (group, from, to, bolt) => OnCreateLightningBoltEffect(group, from, to, bolt.duration, bolt.isCaster), isOn);
        HubExtensions.Hook(ref EffectEvents.onCreateMagnetParticle, RegisterMagnetEffect, isOn);
        HubExtensions.Hook(ref EffectEvents.onDestroyEffect, (_, effect) => DestroyEffect(effect), isOn);
    }
}
