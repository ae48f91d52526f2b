/*
 * Turns trained levels into the factors that fighting, hit points, energy and stamina work with.
 * The constructor computes each one once as a sum of a share per attribute level, a share per
 * player level and, except for the two resistances, a fixed base. The display methods only scale
 * these fields and format them through Show.
 */
using System.Globalization;

namespace Knockabout.Match.Actor;

public sealed partial class HumanActor
{
    /// <summary>What training does to the body.</summary>
    public sealed class PlayerPhysicalModifier
    {
        public float PATKModifier = 1, HATKModifier = 1;

        /// <summary>Chance of a critical hit, and what it adds.</summary>
        public float CRTModifier = 1, CDMGModifier = 1;
        public float SKILLGAUGEModifier = 1, HPModifier = 1, MSPDModifer = 1, RECOVERModifier = 1;

        /// <summary>Taken off the attacker's chance, and off what it adds.</summary>
        public float ACRTModifier = 1, ACDMGModifier = 1;

        /// <summary>
        /// Leaves each factor at 1, which differs from untrained levels: those give a critical
        /// chance of 0.05 and no resistance.
        /// </summary>
        public PlayerPhysicalModifier() { }

        public PlayerPhysicalModifier(PlayerAttributeLevel inputAttributeLevel)
        {
            var own = inputAttributeLevel;
            float level = own.playerLevel;
            // PATKLevel 50 at player level 5 gives 1 + 0.1 + 0.25 = 1.35.
            PATKModifier = 1 + 0.002f * own.PATKLevel + 0.05f * level;
            HATKModifier = 1 + 0.002f * own.HATKLevel + 0.05f * level;
            // A chance to compare with a random number below 1, so its base is small: CRTLevel 50
            // at player level 5 gives 0.05 + 0.03 + 0.025 = 0.105.
            CRTModifier = 0.05f + 0.0006f * own.CRTLevel + 0.005f * level;
            CDMGModifier = 0.3f + 0.002f * own.CDMGLevel + 0.03f * level;
            SKILLGAUGEModifier = 1 + 0.001f * own.SKILLGAUGELevel + 0.03f * level;
            HPModifier = 1 + 0.002f * own.HPLevel + 0.06f * level;
            // ConsumeStamina divides by this, so a higher value makes running and dodging cheaper.
            MSPDModifer = 1 + 0.0008f * own.MSPDLevel + 0.02f * level;
            RECOVERModifier = 1 + 0.001f * own.RECOVERLevel + 0.03f * level;
            // No base here: against an equally trained attacker the two shares cancel, and the
            // attacker's 0.05 remains.
            ACRTModifier = 0.0006f * own.ACRTLevel + 0.005f * level;
            ACDMGModifier = 0.002f * own.ACDMGLevel + 0.03f * level;
        }

        public string GetPATKDisplayString() => Show(PATKModifier * 60);
        public string GetHATKDisplayString() => Show(HATKModifier * 120);
        public string GetCRTDisplayString() => Show(CRTModifier * 100) + "%";
        public string GetCDMGDisplayString() => Show(CDMGModifier * 100) + "%";
        public string GetSkillGaugeDisplayString() => Show(SKILLGAUGEModifier * 100);
        public string GetHPDisplayString() => Show(HPModifier * 100);
        public string GetMSPDDisplayString() => Show(MSPDModifer * 100);
        public string GetRecoverDisplayString() => Show(RECOVERModifier * 100);
        public string GetACRTDisplayString() => Show(ACRTModifier * 100) + "%";
        public string GetACDMGDisplayString() => Show(ACDMGModifier * 100) + "%";
    }

    static string Show(float value) => value.ToString("f2", CultureInfo.InvariantCulture);
}
