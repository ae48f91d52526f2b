namespace Knockabout.Match.Events;

public static partial class ActorEvents
{
    /// <summary>Who killed or helped to kill, and how.</summary>
    public sealed record KillerInfo(string killerUID, int killType, string killParam);

    /// <summary>How awake somebody is (1 is fully), and what the last hit took.</summary>
    public sealed record PlayerStaminaChangeInfo(float newStamina, float damagedStamina, bool isACriticalHit);
}
