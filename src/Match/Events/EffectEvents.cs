using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Events;

/// <summary>Effects that the rules, puppets, props and skills want to be seen. Group id first, unless said otherwise.</summary>
public static class EffectEvents
{
    public static Action<uint, string, SkillParticleInfo>? onCreateEffectAtPopsition;
    public static Action<uint, string, SkillTaskParticleInfo, bool>? onCreateSkillTaskEffect;   // caster, effect, also on an authority without a screen
    public static Action<uint, uint>? onDestroyEffect;                                          // effect UID
    public static Action<ChangePlayerFxInfo>? onChangePlayerFx;
    public static Action<ChangePlayerSkillFxPrefab>? onChangePlayerSkillFxPrefab;
    public static Action<uint, string, string, ElectData>? onCreateLightningBolt;               // from player, to player
    public static Action<uint, SceneObject>? onCreateMagnetParticle;                            // magnet id, one of its ends
    public static Action<FxPrefabChildEnability>? onSetFxPrfabChildEnability;
    public static Action<uint, string, int, int>? onSetPlayerAmmuNum;                           // player, left, most
    public static Action<uint, string, string, int>? onSetPlayerPunchGrabTargetMark;            // player, target, mark
    public static Action<uint, string, bool>? onShowPlayerDirectionIndicator;
    public static Action<uint, string, int>? onPlayActorRoleExpression;
    public static Action<uint, string, int>? onPlayEmoticonExpression;
    public static Action<int>? onSendPlayEmoticonExpression;                                    // the player of this device wants to show it

    /// <summary>Plays an effect free in the world, for everybody in the match.</summary>
    /// <param name="seconds">For one that would go on.</param>
    public static void Show(uint groupID, string effect, Vector3 place, float seconds = 0)
    {
        uint effectUID = HumanData.EffectUID;
        onCreateEffectAtPopsition?.Invoke(groupID, "", new SkillParticleInfo { prefabName = effect, position = place, effectUID = effectUID });
        if (seconds > 0) FrameScheduler.CallAfter(seconds, () => onDestroyEffect?.Invoke(groupID, effectUID));
    }

    public sealed record ChangePlayerFxInfo(
        uint groupID, string playerUID, uint stateEnum, bool showFx, string extraParam, float createTimeDelta);

    public sealed record ChangePlayerSkillFxPrefab(
        uint groupID, string playerUID, string fxPrefabName, string bindTarget, bool isShow, float showTime, float createTimeDelta);

    public sealed record FxPrefabChildEnability(uint groupID, string actorID, string effectID, string childName, bool enability);

    public sealed record ElectData(float duration, bool isCaster);
}
