using System.Numerics;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Game.Actor;

namespace Knockabout.Game.Match;

/// <summary>
/// Shows the effects of a match and finds them again by their number. A scene without a screen has none, and then nothing is made.
/// </summary>
public sealed class EffectManager : QGSingleton<EffectManager>
{
    /// <summary>What the rules call otherwise than the toy box.</summary>
    static readonly Dictionary<string, string> looks = new()
    {
        ["PunchHit"] = "PunchLight", ["HammerHit"] = "PunchHuge", ["Fx_EatProp"] = "Healing", ["PropEaten"] = "BubblePops",
        ["ItemSpawnParticle"] = "BoxArrives", ["PowerItemSpawnParticle"] = "BoxArrives", ["SpawnPositionParticle"] = "PuppetArrives",
        ["Fx_EatPropS"] = "FullEnergy", ["PropEatenS"] = "BubblePops",
    };

    readonly Dictionary<uint, SceneObject> effectDic = [];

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

    public void PlayEffectAndChangeParameter(SkillParticleInfo info)
    {
        if (Play(info.prefabName, Owner) is not { } effect) return;
        effect.SetPlace(info.position, Turns.FromAngles(info.rotation));
        effect.LocalScale = new Vector3(info.size);
        effectDic.TryAdd(info.effectUID, effect);
    }

    /// <summary>An effect on a part of somebody's body.</summary>
    public void PlaySkillTaskEffect(uint groupID, SkillTaskParticleInfo info)
    {
        var body = HumanData.GetActorTransform(groupID, info.playerUID);
        if ((body?.FindDeep(info.bindMuscleName) ?? body) is not { } part) return;
        var effect = info.setParent ? Play(info.prefabName, part, info.position) : Play(info.prefabName, Owner, part.Position + info.position);
        if (effect is not null) effectDic.TryAdd(info.effectUID, effect);
    }

    /// <summary>What ends by itself may do so: a bang lasts longer than its bomb.</summary>
    public void DestroyEffect(uint effectUID)
    {
        if (effectDic.Remove(effectUID, out var effect) && effect.Exists() && effect.Get<EffectView>() is not { Loops: false }) effect.Destroy();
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
