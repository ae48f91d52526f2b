using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Asks whether a puppet may move in.</summary>
public sealed class UIMessageBoxBuyPuppet : UIMessageBoxBuy
{
    // What it can do: the great skill, then the quick trick
    public UIImage[] skillIcons = [];
    public UIText[] skillNames = [];
    public UIText[] skillTexts = [];

    /// <param name="priceType">Which of its prices, counted from 0.</param>
    public static UIMessageBoxBuyPuppet? Show(Role roleData, int priceType, Action<bool>? mOnFinishBuy) =>
        Open<UIMessageBoxBuyPuppet>(HowToGet.Of(roleData).Goods.ElementAtOrDefault(priceType), mOnFinishBuy);

    public override void SetData(object? data)
    {
        if (data is not Shop goods)
        {
            CloseSelf();
            return;
        }
        ShowList([goods]);
        if (RoleStaticData.GetRoleByID(goods.itemID) is { } role) ShowSkills([role.skillID, role.smallSkillID]);
    }

    void ShowSkills(int[] skills)
    {
        for (int i = 0; i < skills.Length; i++)
            if (SkillStaticData.S_GetSkillData(skills[i]) is { } skill)
                (skillIcons[i].Sprite, skillNames[i].Text, skillTexts[i].Text) = (skill.skillIcon, UITexts.Say(skill.SkillName), UITexts.Say(skill.skillText));
    }
}
