using System.Globalization;
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine;
using Knockabout.Match.Setup;
using static Knockabout.Data.Tables.BaseStatus;

namespace Knockabout.Match.Actor;

public sealed partial class HumanController
{
    /// <summary>What statuses have put on the fight buttons in place of their usual action.</summary>
    readonly Dictionary<BaseStatus, AlternativeSkillInfo> changeKeyMapCastSkillDic = [];

    double lastMineTime = double.MinValue;

    /// <param name="alternativeSkillID">Cast by the button.</param>
    /// <param name="catchBtnEvent">Below 0 a press casts it; else it is aimed, and 2 shows where to give up.</param>
    /// <param name="indicatorString">Drawn on the ground while aiming.</param>
    /// <param name="checkSkillCounterID">The counter that must have uses left; -1 for none.</param>
    public sealed record AlternativeSkillInfo(int alternativeSkillID, int catchBtnEvent, string indicatorString, int checkSkillCounterID);

    public AlternativeSkillInfo? GetAlternativeSkillInfo(BaseStatus status) => changeKeyMapCastSkillDic.GetValueOrDefault(status);

    /// <summary>Reads "order,image,skill:aiming:indicator,counter,…"; an empty text gives the button back.</summary>
    public void PrepareChangeKeyMapDic(BaseStatus status, string changeBtnString)
    {
        if (changeBtnString is "")
        {
            changeKeyMapCastSkillDic.Remove(status);
            return;
        }
        try
        {
            string[] fields = changeBtnString.Split(',');
            string[] skill = fields[2].Split(':');
            changeKeyMapCastSkillDic[status] = new(
                Number(skill[0]), skill.Length > 1 ? Number(skill[1]) : -1, skill.Length > 2 ? skill[2] : "", Number(fields[3]));
        }
        catch (Exception e) when (e is FormatException or OverflowException or IndexOutOfRangeException)
        {
            Log.Error("PrepareChangeKeyMapDic faled " + e.Message);
        }

        static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
    }

    bool CastAlternativeSkill(AlternativeSkillInfo skill, Vector3 direction)
    {
        if (skill.checkSkillCounterID >= 0 && !Counters.CheckSkillCounter((uint)skill.checkSkillCounterID)) return false;
        return holdingPropID > 0 ? CastPropSkill(skill.alternativeSkillID, direction, holdingPropID) : CastOwnSkill(skill.alternativeSkillID, direction);
    }

    public bool IsMineReady => Clock.Time - lastMineTime >= PlayerConstSettings.PACKMINE_COOLDOWN;

    /// <summary>A jet pack with mines drops them in flight only, and not faster than it can load them.</summary>
    bool MayDropMine()
    {
        if (!ContainStatus(ssJetPackS)) return true;
        if (!JetPackBoosting || !IsMineReady) return false;
        lastMineTime = Clock.Time;
        ChangeBtnState(ssChangeKeyMapButtonMain, ButtonState.Masking, PlayerConstSettings.PACKMINE_COOLDOWN);
        return true;
    }
}
