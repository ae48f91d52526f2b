/*
 * Works out what a change from the lobby would add to the player's belongings, for the reward box
 * or the screen that asked. ChangePlayerData calls GetRewardsData before Apply, because the stores
 * must still hold the old state to compare with. Each kind of gift goes into one RewardSummary,
 * and nothing in the stores is altered.
 */
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;

namespace Knockabout.Client.Stores;

public static partial class UIPlayerData
{
    /// <summary>What of a change the player gains, compared with what they have. So ask before applying it.</summary>
    public static RewardSummary GetRewardsData(RoleChangedData change, bool showBattleStar)
    {
        var rewards = new RewardSummary();
        AddPictures(rewards, "portrait", change, RoleProperty.ExtHeadImage, BaseData.PortraitList);
        AddPictures(rewards, "portraitFrame", change, RoleProperty.ExtHeadBorder, BaseData.PortraitFrameList);

        // The change carries the new total, not the difference: 12 in the message and 5 in the bag
        // make a gain of 7. A stack the bag doesn't have counts as 0.
        foreach (var item in change.Items.Values) rewards.AddGain("item", item.TemplateId, item.Count - (BagData.Find(item)?.Count ?? 0));
        AddSeason(rewards, change.SeasonMap, showBattleStar);

        // A skin without a table row has no unlock type and so passes the filter.
        foreach (var skin in change.PuppetSkins.Values.Where(skin => IsAGiftOfItsOwn(RoleSkinStaticData.GetRoleSkinByID(skin.TemplateId)?.Unlock))) rewards.AddGain("roleSkin", skin.TemplateId, 1);
        foreach (var prop in change.PropMap.Values)
            rewards.AddGain("prop", prop.TemplateId, prop.Count - PropData.GetUIPlayerPropByIndex(prop.TemplateId).count);
        foreach (var move in change.ActionMap.Values) rewards.AddGain("PersonalAnimation", move.TemplateId, 1);
        foreach (var emoticon in change.Emoticons.Values) rewards.AddGain("Emoticon", emoticon.TemplateId, 1);
        foreach (int series in change.VipTaskMap.Keys.Where(IsNewSeries)) rewards.AddGain("VipChallenge", series, 1);
        return rewards;
    }

    /// <summary>
    /// The property holds a whole list as JSON, so only pictures not yet owned count: with 1 and 2
    /// owned, [1,2,5] gives 5. Only portraits are checked for their unlock type; frames pass null,
    /// which lets them through.
    /// </summary>
    static void AddPictures(RewardSummary rewards, string kind, RoleChangedData change, RoleProperty property, List<int> owned)
    {
        if (!change.BaseInfo.TryGetValue((int)property, out var json)) return;
        foreach (int picture in Util.ToObject<List<int>>(json) ?? [])
            if (!owned.Contains(picture) && IsAGiftOfItsOwn(kind == "portrait" ? PortraitStaticData.GetPortrait(picture)?.Unlock : null)) rewards.AddGain(kind, picture, 1);
    }

    /// <summary>Experience and stars are counted from the season's first level, so that a new level isn't taken for a loss.</summary>
    static void AddSeason(RewardSummary rewards, IDictionary<int, string> changes, bool showBattleStar)
    {
        // Without a loaded season there is nothing to compare with.
        if (changes.Count == 0 || BattlePassData.season is not { } season) return;

        // What the change doesn't name falls back to the present value, so a message with
        // experience alone is still measured at the right level.
        int level = UIPlayerBattlePassSeason.Read(changes, RoleSeasonProperty.SeasonPropertyLevel, season.level);
        int exp = UIPlayerBattlePassSeason.Read(changes, RoleSeasonProperty.SeasonPropertyExp, season.exp);
        // Say the table has 200 for level 3 and TotalSeasonExp is 190: arriving at level 3 with 10
        // gives 10 + 200 - 190 = 20.
        rewards.AddGain("item", ItemStaticData.SeasonExpID, exp + SeasonLevelExpStaticData.GetCurrentSeasonLevelExp(level) - BattlePassData.TotalSeasonExp);
        if (!showBattleStar) return;

        int classLevel = UIPlayerBattlePassSeason.Read(changes, RoleSeasonProperty.SeasonPropertyClassLevel, season.classLevel);
        int stars = UIPlayerBattlePassSeason.Read(changes, RoleSeasonProperty.SeasonPropertyStarNum, season.starNum);
        rewards.AddGain("item", ItemStaticData.StarID, UIPlayerBattlePassSeason.StarsUntil(classLevel, stars) - season.totalStarNum);
    }

    /// <summary>Pieces of a suit and what a puppet brings along come with something else that is shown.</summary>
    static bool IsAGiftOfItsOwn(UnlockTypes? unlock) => unlock is not (UnlockTypes.Inherit or UnlockTypes.FollowRole);

    /// <summary>
    /// Only the father task stands for a series, and only while the player doesn't have it yet.
    /// </summary>
    static bool IsNewSeries(int taskID) => VIPChallengeStaticData.GetVIPChallenge(taskID) is { ifFatherTask: true } && BattlePassData.GetPlayerVipTask(taskID) is null;
}
