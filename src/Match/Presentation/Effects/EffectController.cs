/*
 * Watches one effect that hangs on a player and reports its end through EffectEvents, so that
 * whoever keeps the effects can finish it. Init says whose effect it is; OnUpdate then checks time
 * and statuses, while a crash arrives as an event. All these ways meet in End, which switches the
 * component off.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;

namespace Knockabout.Match.Presentation;

/// <summary>Ends an effect on somebody's body: after a time, with what becomes of them, or when they crash into something.</summary>
public sealed class EffectController : Component
{
    public BaseStatus[] containingStatusArray = [];
    public bool destroyWhenTargetHumanControllerHitEnvironment;

    /// <summary>Seconds; 0 for no limit.</summary>
    public float lifeTime;

    uint groupID, effectUID;
    string targetPlayerUID = "";
    HumanController? humanController;
    float accumulatedTime;

    public void Init(uint inputGroupID, uint inputEffectUID, string inputTargetPlayerUID)
    {
        (groupID, effectUID, targetPlayerUID) = (inputGroupID, inputEffectUID, inputTargetPlayerUID);
        humanController = HumanData.GetHumanController(groupID, targetPlayerUID);
    }

    protected override void OnEnable()
    {
        accumulatedTime = 0;
        if (destroyWhenTargetHumanControllerHitEnvironment) GameEvents.onPlayerHitEnvironment += EndByCrash;
    }

    /// <summary>
    /// Taking off a listener that was never added does nothing, so the flag needn't be asked again.
    /// </summary>
    protected override void OnDisable() => GameEvents.onPlayerHitEnvironment -= EndByCrash;

    protected override void OnUpdate()
    {
        accumulatedTime += Clock.FrameTime;
        bool isTimeUp = lifeTime > 0 && accumulatedTime > lifeTime;
        // Time counts without a body, too; statuses only while the puppet exists.
        if (isTimeUp || humanController.Exists() && containingStatusArray.Any(humanController.ContainStatus)) End();
    }

    void EndByCrash(uint group, string player, float damage)
    {
        // The event tells of crashes of others as well.
        if (group == groupID && player == targetPlayerUID) End();
    }

    /// <summary>Once; what is left of it plays out.</summary>
    void End()
    {
        Enabled = false;
        EffectEvents.onDestroyEffect?.Invoke(groupID, effectUID);
    }
}
