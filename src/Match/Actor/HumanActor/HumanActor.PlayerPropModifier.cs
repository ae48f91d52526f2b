/*
 * Turns the levels of five prop families into fractions, and names from the design tables into
 * factors. The constructor scales each level by PerLevel; Find then multiplies the family's
 * fraction by the GameSettings parameter for the named effect and adds 1. GetModifier is the way
 * in for such names: it answers 1 for the neutral ones itself, and logs an error and falls back to
 * 1 when Find returns null. The display methods leave the effect parameters out.
 */
using static Knockabout.Match.Setup.GameSettings;

namespace Knockabout.Match.Actor;

public sealed partial class HumanActor
{
    /// <summary>What training does to the props of each family.</summary>
    public sealed class PlayerPropModifier
    {
        /// <summary>
        /// At 100 levels the fraction is 0.25.
        /// </summary>
        const float PerLevel = 0.0025f;

        /// <summary>
        /// Fractions, despite the names, which repeat those of the whole levels in
        /// PlayerAttributeLevel: a level of 40 is held here as 0.1.
        /// </summary>
        public float bombTypeLevel, trapTypeLevel, gunTypeLevel, equipmentTypeLevel, buffTypeLevel;

        /// <summary>
        /// Copies numbers and keeps no reference to the levels. Where a level is 0, its fraction is
        /// 0 and Find gives exactly 1 for that family.
        /// </summary>
        public PlayerPropModifier(PlayerAttributeLevel inputAttributeLevel)
        {
            bombTypeLevel = inputAttributeLevel.bombTypeLevel * PerLevel;
            trapTypeLevel = inputAttributeLevel.trapTypeLevel * PerLevel;
            gunTypeLevel = inputAttributeLevel.gunTypeLevel * PerLevel;
            equipmentTypeLevel = inputAttributeLevel.equipmentTypeLevel * PerLevel;
            buffTypeLevel = inputAttributeLevel.buffTypeLevel * PerLevel;
        }

        public string GetBombTypeDisplayString() => ShowFamily(bombTypeLevel);
        public string GetTrapTypeDisplayString() => ShowFamily(trapTypeLevel);
        public string GetGunTypeDisplayString() => ShowFamily(gunTypeLevel);
        public string GetEquipTypeDisplayString() => ShowFamily(equipmentTypeLevel);
        public string GetBuffTypeDisplayString() => ShowFamily(buffTypeLevel);

        /// <summary>The factor that a design table names, such as "GunTypeForce"; null for a name that there is not.</summary>
        public float? Find(string name) => name switch
        {
            "BombTypeDamage" => 1 + bombTypeLevel * PROP_DAMAGE_PARAMETER,
            "BombTypeForce" => 1 + bombTypeLevel * PROP_FORCE_PARAMETER,
            "BombTypeEffectArea" => 1 + bombTypeLevel * PROP_EFFECTAREA_PARAMETER,
            "BombTypeStatusDuration" => 1 + bombTypeLevel * PROP_STATUS_DURATION_PARAMETER,
            "TrapTypeDamage" => 1 + trapTypeLevel * PROP_DAMAGE_PARAMETER,
            "TrapTypeForce" => 1 + trapTypeLevel * PROP_FORCE_PARAMETER,
            "TrapTypeEffectArea" => 1 + trapTypeLevel * PROP_EFFECTAREA_PARAMETER,
            "TrapTypePropDuration" => 1 + trapTypeLevel * PROP_DURATION_PARAMETER,
            "GunTypeDamage" => 1 + gunTypeLevel * PROP_DAMAGE_PARAMETER,
            "GunTypeForce" => 1 + gunTypeLevel * PROP_FORCE_PARAMETER,
            "GunTypeEffectArea" => 1 + gunTypeLevel * PROP_EFFECTAREA_PARAMETER,
            "GunTypeStatusDuration" => 1 + gunTypeLevel * PROP_STATUS_DURATION_PARAMETER,
            "GunTypePropDuration" => 1 + gunTypeLevel * PROP_DURATION_PARAMETER,
            "EquipmentTypeDamage" => 1 + equipmentTypeLevel * PROP_DAMAGE_PARAMETER,
            "EquipmentTypeForce" => 1 + equipmentTypeLevel * PROP_FORCE_PARAMETER,
            "EquipmentTypeEffectArea" => 1 + equipmentTypeLevel * PROP_EFFECTAREA_PARAMETER,
            "EquipmentTypePropDuration" => 1 + equipmentTypeLevel * PROP_DURATION_PARAMETER,
            "BuffTypeForce" => 1 + buffTypeLevel * PROP_FORCE_PARAMETER,
            "BuffTypePropDuration" => 1 + buffTypeLevel * PROP_DURATION_PARAMETER,
            _ => null,
        };

        /// <summary>
        /// A fraction of 0.1 shows as 110.00, so 100.00 means untrained. Show belongs to the
        /// enclosing HumanActor, whose private members nested classes may use.
        /// </summary>
        static string ShowFamily(float level) => Show(100 + level * 100);
    }
}
