/*
 * Holds fifteen attribute levels and the player's own level, and turns them into one string and
 * back. Set fills the fifteen from an array whose order matches what ToString writes; the player
 * level comes last and is assigned by the constructors. PlayerPhysicalModifier and
 * PlayerPropModifier read these numbers once, while InitModifier builds them, so a later change
 * here has no effect on their factors.
 */
using System.Globalization;

namespace Knockabout.Match.Actor;

public sealed partial class HumanActor
{
    /// <summary>How far a player has trained a puppet with badges.</summary>
    public sealed class PlayerAttributeLevel
    {
        public int playerLevel;
        public int PATKLevel, HATKLevel, CRTLevel, CDMGLevel, SKILLGAUGELevel, HPLevel, MSPDLevel, RECOVERLevel, ACRTLevel, ACDMGLevel;
        public int bombTypeLevel, trapTypeLevel, gunTypeLevel, equipmentTypeLevel, buffTypeLevel;

        public PlayerAttributeLevel() { }

        /// <summary>Every attribute as trained as is usual at that level, for robots and test players.</summary>
        public PlayerAttributeLevel(int inputPlayerLevel)
        {
            playerLevel = inputPlayerLevel;
            // Level 3 gives 30 for each attribute. Fifteen entries are enough, since Set leaves
            // the player level alone.
            Set([.. Enumerable.Repeat(10 * inputPlayerLevel, 15)]);
        }

        /// <summary>Reads what <see cref="ToString"/> writes.</summary>
        public PlayerAttributeLevel(string inputString)
        {
            int[] levels = [.. inputString.Split('_').Select(part => int.Parse(part, CultureInfo.InvariantCulture))];
            // Longer input passes and its surplus is ignored; a part that is no number has already
            // thrown in int.Parse.
            if (levels.Length < 16) throw new FormatException("Sixteen levels expected: " + inputString);
            Set(levels);
            playerLevel = levels[15];
        }

        public enum PlayerAttributeType
        {
            /// <summary>
            /// Counts from 1 in the order of Set, so HP is 6 and its level sits at index 5.
            /// </summary>
            PATK = 1, HATK, CRT, CDMG, SKILLGAUGE, HP, MSPD, RECOVER, ACRT, ACDMG, Bomb, Trap, Gun, Equipment, Buff,
        }

        public override string ToString() => string.Join('_',
            PATKLevel, HATKLevel, CRTLevel, CDMGLevel, SKILLGAUGELevel, HPLevel, MSPDLevel, RECOVERLevel, ACRTLevel, ACDMGLevel,
            bombTypeLevel, trapTypeLevel, gunTypeLevel, equipmentTypeLevel, buffTypeLevel, playerLevel);

        void Set(int[] levels)
        {
            (PATKLevel, HATKLevel, CRTLevel, CDMGLevel, SKILLGAUGELevel) = (levels[0], levels[1], levels[2], levels[3], levels[4]);
            (HPLevel, MSPDLevel, RECOVERLevel, ACRTLevel, ACDMGLevel) = (levels[5], levels[6], levels[7], levels[8], levels[9]);
            (bombTypeLevel, trapTypeLevel, gunTypeLevel, equipmentTypeLevel, buffTypeLevel) =
                (levels[10], levels[11], levels[12], levels[13], levels[14]);
        }
    }
}
