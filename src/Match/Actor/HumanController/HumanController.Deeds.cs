using Knockabout.Engine.Physics;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

/// <summary>What a character does for long counts towards its player's goals.</summary>
public sealed partial class HumanController
{
    float danced, sprinted, crept;
    bool isDancingOnTop;

    /// <summary>Nobody's dance, though it may last longer than the count-down.</summary>
    bool isGreeting;

    bool IsDancing => ContainStatus(bsDancing) && AllowInput && !isGreeting;

    void CountDeeds()
    {
        if (IsDancing) Count(ref danced, Clock.FrameTime, ActorEvents.OnActorDance);
        CountTopDance();
        if (!ContainStatus(bsRun)) return;
        float way = _interactionSystem.hips.body.Velocity.Flat.Length() * Clock.FrameTime;
        if (IsBoosting) Count(ref sprinted, way, ActorEvents.OnBoosting);
        if (ContainStatus(bsDuck)) Count(ref crept, way, ActorEvents.OnDucking);
    }

    /// <summary>Once a dance, on the highest place that the arena has to stand on.</summary>
    void CountTopDance()
    {
        bool isOnTop = IsDancing && ArenaStage.Current?.IsOnTop(_interactionSystem.ball.Position) == true;
        if (isOnTop && !isDancingOnTop) ActorEvents.OnDanceOnHighestBanzi?.Invoke(GetActorUID());
        isDancingOnTop = isOnTop;
    }

    /// <summary>Told by the second and the metre; every tick would be too much talk.</summary>
    void Count(ref float sum, float more, Action<string, float>? tell)
    {
        sum += more;
        if (sum < 1) return;
        tell?.Invoke(GetActorUID(), sum);
        sum = 0;
    }
}
