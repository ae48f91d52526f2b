using System.Collections;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;

namespace Knockabout.Client.Screens;

/// <summary>
/// One thing that the guide teaches: which controls to press, one after the other. Each lies on a later screen or page than
/// the one before, so the last of them that can be reached comes next; whoever goes back a page is led on from there.
/// </summary>
public sealed class Step(NewbieGuideStep name, bool isRecorded, params Step.Hint[] hints)
{
    static readonly Hint play = new(UINames.UIMain, "quickStartObject"), wardrobe = new(UINames.UIMain, "roleSkinButtonObject");

    static readonly Step[] all =
    [
        new(NewbieGuideStep.FirstBattle, false, play with { IsLit = true, Tip = "NewbieGuide_012" }),
        new(NewbieGuideStep.QuickBattle, false, play with { Tip = "NewbieGuide_006" }),
        new(NewbieGuideStep.ToActivityScene, true, new Hint(UINames.UIMain, "noticeButtonObject", "NewbieGuide_003")),
        new(NewbieGuideStep.ToRoleSkinScene, true, wardrobe with { Tip = "NewbieGuide_004" }, new Hint(UINames.UIRoleMain, "skinButtonObject", "NewbieGuide_005")),
        new(NewbieGuideStep.EquipPropInRoleScene, true, wardrobe with { Tip = "NewbieGuide_007" },
            new Hint(UINames.UIRoleMain, "propButtonObject", "NewbieGuide_008"), new Hint(UINames.UIRoleMain, "equipBtn", "NewbieGuide_009")) { isKnown = () => UIPlayerData.BaseData.PropID != 0 },
        new(NewbieGuideStep.EquipPropInSelectRoleScene, true, new Hint(UINames.UISelectRole, "propIconButton", "NewbieGuide_010")) { isPossible = () => UISelectRole.PropInPocket() is null },
        new(NewbieGuideStep.OpenChest, true, new Hint(UINames.UIShop, "guideChest", "NewbieGuide_001", IsBelow: true),
            new Hint(UINames.UIShopChestDetail, "openBtnTransform", "NewbieGuide_002"), new Hint(UINames.UIShopChestDetail, "leftBtnTransform")) { isPossible = HasFirstChest },
        new(NewbieGuideStep.BattlePass, true, new Hint(UINames.UIBattlePass, "", "NewbieGuide_011")),
    ];

    /// <summary>A control by its name on a screen. Without one, the tip fills the screen and any press will do.</summary>
    /// <param name="IsLit">All else lies in the dark and can't be pressed.</param>
    /// <param name="IsBelow">Beside it stands what the tip would hide.</param>
    public sealed record Hint(string Screen, string Control, string Tip = "", bool IsLit = false, bool IsBelow = false);

    Func<bool>? isPossible, isKnown;

    public NewbieGuideStep Name => name;

    /// <summary>Learnt once and for all. The others come back as long as their condition holds.</summary>
    public bool IsRecorded => isRecorded;

    public IReadOnlyList<Hint> Hints => hints;

    public bool IsPossible => isPossible?.Invoke() != false;

    /// <summary>The player has found it out without the finger.</summary>
    public bool IsKnown => isKnown?.Invoke() == true;

    public static Step? GetStep(NewbieGuideStep name) => Array.Find(all, step => step.Name == name);

    /// <summary>It stands first on the shelf and opens at once, unless the lock of another one is being waited for.</summary>
    static bool HasFirstChest() => UIPlayerData.ChestData.ChestList is [{ item.ID: ItemStaticData.FirstParcelID }, .. var others]
        && !others.Exists(chest => chest is { status: ChestStatus.Unlocking, IsUnlocked: false });

    /// <summary>Ends when the last control was pressed, when there is nothing left to learn or when the player has gone elsewhere.</summary>
    /// <param name="finish">Called only in the first two cases.</param>
    public IEnumerator Run(Action finish, Action leave)
    {
        var guide = (UINewbieGuide)UIViewManager.Instance.OpenUI(UINames.UINewbieGuide)!;
        while (IsPossible && hints.Any(hint => UIViewManager.Instance.IsViewOpen(hint.Screen)))
        {
            var next = hints.LastOrDefault(hint => UINewbieGuide.CanReach(hint));
            guide.Show(next);
            yield return null;
            bool isUsed = guide.WasUsed(hints[^1]);
            if (isRecorded ? isUsed : !NewbieGuideManager.CheckIfCanStartNewbieGuide(name))
            {
                finish();
                yield break;
            }
        }
        leave();
    }
}
