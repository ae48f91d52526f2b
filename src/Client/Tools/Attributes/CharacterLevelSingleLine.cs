/*
 * Lets the player spend points of a shared group on one attribute, by buttons or by typing a
 * number. Each change settles with the levelGroup first, which may grant less than was asked, and
 * then goes through Set. Set stores the new count and starts a calculation that ends in
 * SetDisplayText of this line and the others.
 */
using System.Globalization;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using static Knockabout.Match.Actor.HumanActor;
using static Knockabout.Match.Actor.HumanActor.PlayerAttributeLevel;

namespace Knockabout.Client.Tools;

/// <summary>One attribute: the points spent on it, and what they do.</summary>
public sealed class CharacterLevelSingleLine : Component
{
    public UIInput inputField = null!;
    public UIText displayText = null!;
    public SceneObject minusGO = null!;
    public SceneObject plusGO = null!;

    CharacterLevelGroup levelGroup = null!;
    PlayerAttributeType attributeType;
    int spentPoint;

    public int SpentPoint
    {
        get => spentPoint;
        private set
        {
            spentPoint = Math.Max(value, 0);
            // At 0 there is no spent point to hand back, so the button goes.
            minusGO.Active = spentPoint > 0;
            inputField.SetSilently(spentPoint.ToString(CultureInfo.InvariantCulture));
        }
    }

    public void Init(CharacterLevelGroup inputLevelGroup, int inputAttributeType)
    {
        (levelGroup, attributeType, SpentPoint) = (inputLevelGroup, (PlayerAttributeType)inputAttributeType, 0);
        inputField.Ended += OnEndEdit;
    }

    public int GetValue() => SpentPoint;

    public void OnAddButttonClicked()
    {
        // With nothing left in the group the grant is 0, and the line stays as it is.
        if (levelGroup.AddPoint(1) > 0) Set(SpentPoint + 1);
    }

    public void OnMinusButtonClicked()
    {
        // Handed back before Set, because the refresh in Set decides about the plus buttons by
        // what the group has left.
        levelGroup.MinusPoint(1);
        Set(SpentPoint - 1);
    }

    public void OnEndEdit(string newString)
    {
        Log.Info("OnEndEdit called newString " + newString);
        if (!int.TryParse(newString, CultureInfo.InvariantCulture, out int wanted))
        {
            Log.Error("Convert Exception " + newString);
            wanted = SpentPoint;
        }
        // Only the difference is settled with the group. With 30 spent and 20 left, typing 80 asks
        // for 50, gets 20 and ends at 50; typing 10 returns 20. A negative number counts as 0, and
        // unreadable text gives a difference of 0.
        int more = Math.Max(wanted, 0) - SpentPoint;
        if (more > 0) more = levelGroup.AddPoint(more);
        else levelGroup.MinusPoint(-more);
        // Runs even if nothing changed, so that the field shows the real count instead of what was
        // typed.
        Set(SpentPoint + more);
    }

    public void SetDisplayText(PlayerPhysicalModifier physical, PlayerPropModifier prop) => displayText.Text = attributeType switch
    {
        PlayerAttributeType.PATK => physical.GetPATKDisplayString(),
        PlayerAttributeType.HATK => physical.GetHATKDisplayString(),
        PlayerAttributeType.CRT => physical.GetCRTDisplayString(),
        PlayerAttributeType.CDMG => physical.GetCDMGDisplayString(),
        PlayerAttributeType.SKILLGAUGE => physical.GetSkillGaugeDisplayString(),
        PlayerAttributeType.HP => physical.GetHPDisplayString(),
        PlayerAttributeType.MSPD => physical.GetMSPDDisplayString(),
        PlayerAttributeType.RECOVER => physical.GetRecoverDisplayString(),
        PlayerAttributeType.ACRT => physical.GetACRTDisplayString(),
        PlayerAttributeType.ACDMG => physical.GetACDMGDisplayString(),
        PlayerAttributeType.Bomb => prop.GetBombTypeDisplayString(),
        PlayerAttributeType.Trap => prop.GetTrapTypeDisplayString(),
        PlayerAttributeType.Gun => prop.GetGunTypeDisplayString(),
        PlayerAttributeType.Equipment => prop.GetEquipTypeDisplayString(),
        PlayerAttributeType.Buff => prop.GetBuffTypeDisplayString(),
        _ => "",
    };

    void Set(int points)
    {
        // Stored first, since the calculation reads the points back from the lines.
        SpentPoint = points;
        levelGroup.CalculateAndRefreshAttribute();
    }
}
