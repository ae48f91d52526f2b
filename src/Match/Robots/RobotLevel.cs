namespace Knockabout.Match.Robots;

/// <summary>How well a robot of some level plays. Times are in milliseconds.</summary>
public sealed record RobotLevel(float ActionCD, int HeadbuttWeight, float BulletWaitTime, int ThrowFailWeight, float SkillRatio, float DamageRatio)
{
    public const int Best = 5, FirstSpecial = 100;

    /// <summary>How many times as far as another robot a person seems to be away. Who begins has time to look around.</summary>
    public float Respect => (1 + Math.Max(1, ThrowFailWeight)) / 2f;

    /// <summary>The part of its strength, and of its grips, that it shows to other robots: a player's friends stand up to weak ones for longer.</summary>
    public float Vigour => Math.Min(1, 1.4f - ThrowFailWeight / 5f);

    public static RobotLevel Of(int level) => level switch
    {
        >= 1 and <= Best => new(450 - 50 * level, 2 * level + 8, 1760 - 160 * level, 6 - level, level / 10f, level / 10f + 0.3f),
        100 => new(200, 20, 800, 1, 0.6f, 0.8f),
        888 => new(800, 20, 800, 1, 0, 0),
        999 => new(0, 999, 0, 0, 1, 1),
        _ => new(200, 20, 800, 1, 1, 1),
    };
}
