/*
 * Lets a player pick one skin for each sub type from a list of names. Init sets the role that the
 * lists are filtered by, drops earlier choices and lists the heads. A tab refills the rows through
 * OnSelectSubSkinType, a ticked row writes into the shared dictionary, and GetPuppetSkinView turns
 * that dictionary into the look.
 */
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;

namespace Knockabout.Client.Screens;

/// <summary>Dresses a puppet by words alone, for those who enter a match without the lobby.</summary>
public sealed class SimpleSelectSkinView : Component
{
    /// <summary>By <see cref="SkinSubTypes"/>.</summary>
    public ButtonToggle?[] buttonToggles = [];
    public SimpleSelectSkinItem originalItem = null!;

    readonly Dictionary<SkinSubTypes, int> selectedSkinDic = [];

    UIRows<SimpleSelectSkinItem>? itemList;
    Role? currentRole;

    public void Init(int roleID)
    {
        currentRole = RoleStaticData.GetRoleByID(roleID);
        selectedSkinDic.Clear();
        buttonToggles[(int)SkinSubTypes.Facade_Head]!.isOn = true;
        OnSelectSubSkinType((int)SkinSubTypes.Facade_Head);
    }

    public PuppetSkinView GetPuppetSkinView() => Clothes.PuppetSkinViewToFullSkinDic(selectedSkinDic);

    /// <summary>What puppets have from the start needs no choosing.</summary>
    void OnSelectSubSkinType(int skinSubType)
    {
        // Where nothing is chosen yet the lookup in the next line gives 0, so a row is ticked only
        // if its ID equals the stored one.
        var skins = RoleSkinStaticData.RoleSkinList.Where(skin => skin.SubType == (SkinSubTypes)skinSubType && !skin.originalSkin && RoleSkinStaticData.CheckCanUseThisBody(skin, currentRole));
        (itemList ??= new(originalItem)).Fill([.. skins], (item, skin) => item.Open(skin, selectedSkinDic.GetValueOrDefault(skin.SubType) == skin.ID, OnSelectRoleSkin));
    }

    void OnSelectRoleSkin(RoleSkin skin) => selectedSkinDic[skin.SubType] = skin.ID;
}

/// <summary>The name of something to wear.</summary>
public sealed class SimpleSelectSkinItem : Component
{
    public UIText skinText = null!;

    RoleSkin? skinData;
    Action<RoleSkin>? onSelectThis;

    /// <summary>
    /// The skin is null while the toggle is set, so a change reported by that assignment isn't
    /// taken for a pick by the player.
    /// </summary>
    public void Open(RoleSkin mRoleSkin, bool isSelect, Action<RoleSkin> mOnSelectThis)
    {
        (skinData, onSelectThis) = (null, mOnSelectThis);
        skinText.Text = UITexts.Say(mRoleSkin.skinName);
        Get<ButtonToggle>()!.isOn = isSelect;
        skinData = mRoleSkin;
    }

    void OnButtonToggleValueChanged(bool isOn)
    {
        // Unticking is ignored; a choice goes only when another row of its sub type replaces it.
        if (isOn && skinData is not null) onSelectThis?.Invoke(skinData);
    }
}
