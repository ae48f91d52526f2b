/*
 * Holds the player's standing in one season: a level with experience from playing, and a class
 * level with stars. The values start from the lobby's view, and ChangeData later overwrites those
 * that a change names. The totals are worked out from the current values and the static tables at
 * each call, so nothing has to be refreshed after a change. Read and StarsUntil are static so that
 * UIPlayerData can weigh a change before it is applied.
 */
using Knockabout.Data.Tables;

namespace Knockabout.Client.Stores;

/// <summary>How far the player has come in a season.</summary>
public sealed class UIPlayerBattlePassSeason(RoleSeasonView view)
{
    /// <summary>
    /// Used for bought stars only, in whole numbers: at class level 4, 25 bought stars give 4 + 25
    /// / 10 = 6, and the other 5 add nothing. StarsUntil goes by the table instead.
    /// </summary>
    const int StarsPerLevel = 10;

    public int ID => view.TemplateId;

    // By playing
    public int level { get; private set; } = view.Level;
    public int exp { get; private set; } = view.Exp;
    public int highestLevel { get; private set; } = view.HighestLevel;

    // By stars, with the pass or without
    public int classLevel { get; private set; } = view.ClassLevel;
    public int highestClassLevel { get; private set; } = view.HighestClassLevel;
    public int starNum { get; private set; } = view.StarNum;
    public int boughtStarNum { get; private set; } = view.BoughtStarNum;
    public bool isVip { get; private set; } = view.IsVip;

    // Up to where the gifts were taken
    public int freeRewardsLevel { get; private set; } = view.FreeRewardsClassLevel;
    public int vipRewardsLevel { get; private set; } = view.VipRewardsClassLevel;

    public SeasonInfo? SeasonInfo => SeasonInfoStaticData.GetSeasonInfo(ID);

    /// <summary>All stars of the season.</summary>
    public int totalStarNum => StarsUntil(classLevel, starNum);

    /// <summary>How many are missing to the last level.</summary>
    public int starsToTop => Math.Max(0, BattlePassExpStaticData.GetCurrentBattlePassExp(BattlePassExpStaticData.maxSeasonClassLevel) - totalStarNum);

    /// <summary>The level with the bought stars.</summary>
    public int finalSeasonClassLevel => classLevel + boughtStarNum / StarsPerLevel;

    /// <summary>
    /// The table's sum for the level plus the stars within it: if the table has 30 for level 3,
    /// then level 3 with 4 stars makes 34.
    /// </summary>
    public static int StarsUntil(int classLevel, int starNum) => BattlePassExpStaticData.GetCurrentBattlePassExp(classLevel) + starNum;

    /// <summary>
    /// A change may name only some properties; the others keep their value. No event is raised
    /// here.
    /// </summary>
    public void ChangeData(IDictionary<int, string> changes)
    {
        level = Read(changes, RoleSeasonProperty.SeasonPropertyLevel, level);
        exp = Read(changes, RoleSeasonProperty.SeasonPropertyExp, exp);
        highestLevel = Read(changes, RoleSeasonProperty.SeasonPropertyHighestLevel, highestLevel);
        classLevel = Read(changes, RoleSeasonProperty.SeasonPropertyClassLevel, classLevel);
        starNum = Read(changes, RoleSeasonProperty.SeasonPropertyStarNum, starNum);
        highestClassLevel = Read(changes, RoleSeasonProperty.SeasonPropertyHighestClassLevel, highestClassLevel);
        boughtStarNum = Read(changes, RoleSeasonProperty.SeasonPropertyBoughtStarNum, boughtStarNum);
        freeRewardsLevel = Read(changes, RoleSeasonProperty.SeasonPropertyFreeRewardsClassLevel, freeRewardsLevel);
        vipRewardsLevel = Read(changes, RoleSeasonProperty.SeasonPropertyVipRewardsClassLevel, vipRewardsLevel);
        // Takes "True" or "false" in any case. Other text, such as "1", leaves the pass as it was.
        if (changes.TryGetValue((int)RoleSeasonProperty.SeasonPropertyIsVip, out var text) && bool.TryParse(text, out bool vip)) isVip = vip;
    }

    /// <summary>The new number where there is one, else the old.</summary>
    public static int Read(IDictionary<int, string> changes, RoleSeasonProperty key, int old) =>
        changes.TryGetValue((int)key, out var text) && int.TryParse(text, out int number) ? number : old;
}
