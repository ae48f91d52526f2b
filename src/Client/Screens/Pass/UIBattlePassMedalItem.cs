/*
 * Draws one level card of the pass, with the free gift in the first icon and the paid ones in
 * those after it. The card works out from the player's level and pass which gifts are locked, and
 * each icon shows any other gift as claimed; there is no state for a gift that still waits.
 */
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A level of the pass: a gift for everybody, and up to four for who has the pass.</summary>
public sealed class UIBattlePassMedalItem : Component
{
    public SceneObject lightBg = null!;
    public SceneObject darkBg = null!;
    public UIText classLevel = null!;
    public SceneObject freeMask = null!;
    public SceneObject vipMask = null!;
    public UIBattlePassMedalItemIcon[] icons = [];

    public void Open(BattlePassExp exp, int currentLevel, bool isVip)
    {
        bool isReached = currentLevel >= exp.level;
        classLevel.Text = $"{exp.level}";
        (lightBg.Active, darkBg.Active, freeMask.Active, vipMask.Active) = (isReached, !isReached, !isReached, !isReached);
        icons[0].Open(exp.freeGiftID1, exp.freeGiftType1, exp.freeGiftNum1, !isReached);
        // Pairs the second icon with the first paid gift and stops at the shorter list. At level 5
        // without the pass, the card of level 3 shows its free gift as claimed and its paid ones
        // as locked.
        foreach (var (icon, gift) in icons.Skip(1).Zip(BattlePassManager.Paid(exp))) icon.Open(gift.ID, gift.type, gift.count, !isReached || !isVip);
    }
}

/// <summary>One of its gifts.</summary>
public sealed class UIBattlePassMedalItemIcon : Component
{
    public UIGift gift = null!;
    public SceneObject claimed = null!;
    public SceneObject locked = null!;

    public void Open(int ID, string type, int count, bool locked)
    {
        Owner.Active = type != "";
        if (type == "") return;
        gift.Open(type, ID, $"{count}", null);
        (claimed.Active, this.locked.Active) = (!locked, locked);
    }
}
