using System.Numerics;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Scenes;
using Knockabout.Game.Actor;
using Knockabout.Game.App;

namespace Knockabout.Game.Match;

/// <summary>
/// Shows the effects of a match and finds them again by their number. A scene without a screen has none, and then nothing is made.
/// </summary>
public sealed partial class EffectManager : QGSingleton<EffectManager>
{
    readonly Dictionary<uint, SceneObject> effectDic = [];

    /// <summary>An effect that rides on an object.</summary>
    public static SceneObject? Play(string effectName, SceneObject parent) =>
        Exists && Assets.Exists(effectName) ? Templates.Create(effectName, parent) : null;

    public void PlayEffectAndChangeParameter(SkillParticleInfo info)
    {
        if (Play(info.prefabName, Owner) is not { } effect) return;
        effect.SetPlace(info.position, Turns.FromAngles(info.rotation));
        effect.LocalScale = new Vector3(info.size);
        if (info.setColor) effect.Get<ITinted>()?.Tint(info.color);
        effectDic.TryAdd(info.effectUID, effect);
    }

    /// <summary>An effect on a part of somebody's body.</summary>
    public void PlaySkillTaskEffect(uint groupID, SkillTaskParticleInfo info)
    {
        var body = HumanData.GetActorTransform(groupID, info.playerUID);
        var part = body?.FindDeep(info.bindMuscleName) ?? body;
        if (part is null || Play(info.prefabName, info.setParent ? part : Owner) is not { } effect) return;
        if (info.setParent) effect.LocalPosition = info.position;
        else effect.Position = part.Position + info.position;
        effectDic.TryAdd(info.effectUID, effect);
    }

    public void DestroyEffect(uint effectUID)
    {
        if (effectDic.Remove(effectUID, out var effect)) effect.Destroy();
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    void Listen(bool isOn)
    {
        HubExtensions.Hook(ref EffectEvents.onCreateEffectAtPopsition, (_, _, info) => PlayEffectAndChangeParameter(info), isOn);
        HubExtensions.Hook(ref EffectEvents.onCreateSkillTaskEffect, (group, _, info, _) => PlaySkillTaskEffect(group, info), isOn);
        HubExtensions.Hook(ref EffectEvents.onDestroyEffect, (_, effect) => DestroyEffect(effect), isOn);
    }
}
