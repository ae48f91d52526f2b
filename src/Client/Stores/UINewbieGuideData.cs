using Knockabout.Data.Helpers;

namespace Knockabout.Client.Stores;

/// <summary>The steps of the guide, as the lobby numbers them.</summary>
public enum NewbieGuideStep
{
    FirstTutorial = 10001,
    FirstBattle,
    OpenChest,
    ToCheckinScene,
    SecondBattle,
    ToActivityScene,
    ToRoleSkinScene,
    QuickBattle,
    RenameNickname,
    EquipPropInRoleScene,
    EquipPropInSelectRoleScene,
    BattlePass,
}

/// <summary>What the player has learnt already. The lobby keeps it, as a list of numbers.</summary>
public static class UINewbieGuideData
{
    public static string TutorialStep { get => UIPlayerData.BaseData.TutorialStep; set => UIPlayerData.BaseData.TutorialStep = value; }

    /// <summary>Whatever isn't such a list counts as empty.</summary>
    public static List<int> FinishedNewbieGuideList => Util.ToObject<List<int>>(TutorialStep) ?? [];
}
