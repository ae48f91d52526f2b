/*
 * Carries the lobby's data into the player's base data by two ways: SetData for the whole state at
 * a login, and ChangeData for single properties that arrive as numbered texts. Both share the
 * helpers for trophies, buffs, purchases, stickers and battle counts, which raise their events in
 * either case. ChangeData sends each text through Change, which parses it and sets the matching
 * property.
 */
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Match.Events;

namespace Knockabout.Client.Stores;

public sealed partial class UIPlayerBaseData
{
    /// <summary>Takes over what the lobby tells at a login. Screens open after that, so most of it needs no event.</summary>
    public void SetData(RoleInitView data)
    {
        (userName, userIcon, userFrame, Sex) = (data.Name, data.HeadImage, data.HeadFrame, data.Sex);
        (level, exp, Grading, GradingStar) = (data.Level, data.Exp, data.PvpLevel, data.PvpStar);
        (ShowPuppet, PropID, TutorialStep) = (data.ShowPuppet, data.PropId, data.GuideStep);
        (LastChangeNameTime, UpdateLocationTime) = (data.RenameTime, data.UpdateLocationTime);
        (Inviter, GetInvitedRewardsTime) = (data.Inviter, data.GetInvitedRewardsTime);
        (TodayCheckinID, LastOpenMainGiftTime) = (data.TodayCheckinId, data.LastOpenMainGiftTime);
        // Written to the field, as the property's setter would raise an event.
        latestAchievementLevel = data.LatestAchievementLevel;
        ChangeAchievementExp(data.AchievementExp);
        // ChangeCheckinData ignores null, so an empty check-in is passed instead; otherwise that
        // of an earlier login would stay.
        ChangeCheckinData(data.CheckinData ?? new());
        ChangeBuffDic(data.BuffMap);
        ChangeBuyDataList(data.GoodsMap);
        ChangeUsedEmoticons([.. data.EmoticonList]);
        ChangeBattleTimesDic(data.BattleTimesMap);
        (PortraitList, PortraitFrameList) = (ToList<int>(data.ExtHeadImage), ToList<int>(data.ExtHeadFrame));
    }

    /// <summary>Takes changes over, in the order of their numbers: who hears of new experience finds the new level.</summary>
    public void ChangeData(IDictionary<int, string> changes)
    {
        foreach (var (key, text) in changes.OrderBy(change => change.Key)) Change((RoleProperty)key, text);
    }

    /// <summary>After a match that the player has left, and whose result they never read.</summary>
    public void ChangeRank(int grading, int stars)
    {
        (Grading, GradingStar) = (grading, stars);
        // Raised even when both values stay as they were, unlike the events for level and
        // experience.
        UIEvents.OnGradingChanged.RaiseAll();
    }

    public void ChangeCheckinData(RoleCheckin? checkin)
    {
        if (checkin is not null) (CheckinID, CheckinTime) = (checkin.TemplateId, checkin.CheckinTime);
    }

    public void ChangeBattleTimesDic(IEnumerable<KeyValuePair<int, BattleTimesView>> changes)
    {
        // Merges by type: a type that isn't among the changes keeps its counts.
        foreach (var (type, times) in changes) BattleTimesDic[type] = times;
        UIEvents.OnBattleTimesDicChanged.RaiseAll();
    }

    void Change(RoleProperty property, string text)
    {
        // A number without a case here is passed over silently, and so is a text that can't be
        // read as a number.
        switch (property)
        {
            // The property's setter tells listeners the difference: from level 3 to 5 they hear 2,
            // and with no difference nothing.
            case RoleProperty.Level: Level = ToNumber(text, level); break;
            case RoleProperty.Exp: Exp = ToNumber(text, exp); break;
            // Lists and maps replace what was there, so the text has to hold all entries, not just
            // the new ones.
            case RoleProperty.Emoticon: ChangeUsedEmoticons(ToList<long>(text)); break;
            case RoleProperty.Goods: ChangeBuyDataList(ToMap(text)); break;
            case RoleProperty.Buff: ChangeBuffDic(ToMap(text)); break;
            case RoleProperty.Nickname: UserName = text; break;
            case RoleProperty.RenameTime: LastChangeNameTime = text; break;
            case RoleProperty.LocationTime: UpdateLocationTime = text; break;
            // Only level and rest are stored, not the total, so there is no old value to fall back
            // on; the guard skips unreadable text instead.
            case RoleProperty.AchievementExp when int.TryParse(text, out int total): ChangeAchievementExp(total); break;
            case RoleProperty.LatestAchievementLevel: LatestAchievementLevel = ToNumber(text, latestAchievementLevel); break;
            case RoleProperty.Inviter: Inviter = text; break;
            case RoleProperty.GetInvitedRewardsTime: GetInvitedRewardsTime = text; break;
            case RoleProperty.OpenMainGiftTime: LastOpenMainGiftTime = text; break;
            case RoleProperty.PropId: PropID = ToNumber(text, PropID); break;
            case RoleProperty.ExtHeadImage: PortraitList = ToList<int>(text); break;
            case RoleProperty.ExtHeadBorder: PortraitFrameList = ToList<int>(text); break;
        }
    }

    /// <summary>The lobby counts trophies' experience in all; level and rest follow from the table.</summary>
    void ChangeAchievementExp(int total)
    {
        // Level 1 needs no row. Below, the level is stored before the rest, so a listener to the
        // level's event still reads the old rest.
        int reached = 1;
        // The filter runs lazily and sees the total shrink with each level paid. With rows of 100
        // for level 2 and 150 for level 3, a total of 270 leaves 170, then 20: level 3, rest 20.
        // The rows must come in the order of their levels.
        foreach (var row in AchieveExpStaticData.AchieveExpList.Where(row => total >= row.exp)) (reached, total) = (row.level, total - row.exp);
        (AchevementLevel, AchevementExp) = (reached, total);
    }

    void ChangeBuffDic(IEnumerable<KeyValuePair<string, string>> buffs)
    {
        // Starts from an empty map, so a buff that the lobby no longer names is gone, and one
        // whose end can't be parsed is left out.
        BuffMapDic = [];
        foreach (var (id, end) in buffs)
            if (Expiry.Parse(end) is { } time) BuffMapDic[id] = time;
        UIEvents.OnBuffMapDicChanged.RaiseAll();
    }

    void ChangeUsedEmoticons(List<long> emoticons)
    {
        UsedEmoticons = emoticons;
        UIEvents.OnUsedEmoticonsChanged.RaiseAll();
    }

    static int ToNumber(string text, int old) => int.TryParse(text, out int number) ? number : old;

    /// <summary>
    /// Null from the parser becomes an empty list, so that the properties filled from it don't turn
    /// null.
    /// </summary>
    static List<T> ToList<T>(string json) => Util.ToObject<List<T>>(json) ?? [];

    static Dictionary<string, string> ToMap(string json) => Util.ToObject<Dictionary<string, string>>(json) ?? [];
}
