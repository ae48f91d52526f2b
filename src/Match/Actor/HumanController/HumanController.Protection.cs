using System.Globalization;
using Knockabout.Data.Tables;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    public bool IsInvulnerable => ContainStatus(BaseStatus.ssInvulnerable) || ContainStatus(BaseStatus.ssImmunity);

    int _damageReductionRate;

    /// <summary>The share of a blow that doesn't arrive.</summary>
    public float DamageReductionRate => ContainStatus(BaseStatus.ssDamageReduction) ? Math.Clamp(_damageReductionRate / 100f, 0, 1) : 0;

    /// <summary>How much harder the character strikes.</summary>
    public float GetPowerUpValue => StatusNumber(BaseStatus.ssPowerUp, 1);

    /// <summary>How much faster or slower it runs.</summary>
    public float SpeedRate => StatusNumber(BaseStatus.ssChangeVelocity, 1);

    /// <summary>In per cent, for as long as the status lasts that comes with it.</summary>
    public void SetPlayerDamageReduction(int damageReductionRate) => _damageReductionRate = damageReductionRate;

    /// <summary>The number that a held status came with.</summary>
    float StatusNumber(BaseStatus status, float otherwise) =>
        FindAddStatusObject(status) is { } held && float.TryParse(held.statusParam, CultureInfo.InvariantCulture, out float number) ? number : otherwise;
}
