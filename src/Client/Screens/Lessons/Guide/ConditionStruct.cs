/*
 * Decides whether a guide's condition holds for the player's present data. Check cuts the text at
 * its operators, parses each piece into a ConditionStruct and joins the answers from left to
 * right. CheckCurrentCondition picks the test by type, and most of these compare arg and state
 * with the stores.
 */
using System.Globalization;
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine;

namespace Knockabout.Client.Screens;

/// <summary>One part of a guide's condition, such as "BattleTimes:7:LessThan".</summary>
readonly struct ConditionStruct
{
    readonly string type, state;
    readonly int arg;

    public ConditionStruct(string token)
    {
        (type, state) = ("", "");
        // Needs three parts with a whole number in the middle, and ignores further ones. Otherwise
        // type stays empty, so the condition counts as false.
        if (token.Split(':') is [var kind, var number, var word, ..] && int.TryParse(number, CultureInfo.InvariantCulture, out arg)) (type, state) = (kind, word);
        else Log.Error($"解析出错{token}");
    }

    /// <summary>From left to right: "A|B&amp;C" is (A or B) and C.</summary>
    public static bool Check(string conditions)
    {
        var tokens = conditions.Split('|', '&');
        bool result = new ConditionStruct(tokens[0]).CheckCurrentCondition();
        // Always the index of the operator before the next token: in "A|B&C" it is 1, then 3.
        int place = tokens[0].Length;
        foreach (var token in tokens.Skip(1))
        {
            bool value = new ConditionStruct(token).CheckCurrentCondition();
            // Neither operator has precedence or cuts the work short: later tokens are parsed and
            // checked even when the result is settled.
            result = conditions[place] == '|' ? result | value : result & value;
            place += 1 + token.Length;
        }
        return result;
    }

    /// <summary>
    /// Nickname looks at neither arg nor state, yet its token needs all three parts to be parsed.
    /// </summary>
    public bool CheckCurrentCondition() => type switch
    {
        "BattleTimes" => CheckBattleTimes(UIPlayerData.BaseData.GetAllBattleTimes()),
        "Task" => CheckTask(),
        "NewbieGuide" => UINewbieGuideData.FinishedNewbieGuideList.Contains(arg) ? state == "Finished" : state == "Unfinished",
        "Skin" => state == "Got" && CheckSkin(),
        "Nickname" => UIPlayerData.BaseData.LastChangeNameTime == "",
        "Prop" => state == "Got" && CheckProp(),
        _ => false,
    };

    /// <summary>
    /// An unknown state counts as true here and for a task that is found, but as false for Skin and
    /// Prop.
    /// </summary>
    bool CheckBattleTimes(int battles) => state switch { "Equal" => battles == arg, "MoreThan" => battles > arg, "LessThan" => battles < arg, _ => true };

    bool CheckTask() => UIPlayerData.ActivitiesData.GetUIPlayerActivityByID(arg) is { } task && state switch
    {
        "IsDone" => task.CanGetRewards,
        "IsGetRewards" => task is { isDone: true, isGetRewards: true },
        _ => true,
    };

    /// <summary>0 for any that the player didn't begin with, until a puppet wears one: then they know how.</summary>
    bool CheckSkin()
    {
        // A lambda in a struct can't capture its fields, hence the local copy.
        int wanted = arg;
        if (wanted != 0) return UIPlayerData.RoleSkinData.SkinList.Exists(skin => skin.ID == wanted);
        RoleSkin[] toWear = [.. UIPlayerData.RoleSkinData.SkinList.Select(skin => skin.GetStaticData).OfType<RoleSkin>().Where(IsToWear)];
        // With nothing to wear the answer is false, and one worn skin on any puppet makes it false
        // too.
        return toWear.Length > 0 && !Array.Exists(toWear, IsWorn);
    }

    static bool IsToWear(RoleSkin skin) => !RoleSkinStaticData.CheckIsDefaultSkin(skin) && skin.skinType != "roleskin_special";

    static bool IsWorn(RoleSkin skin) => UIPlayerData.PuppetData.PuppetList.Exists(puppet => UIRoleSkin.IsPartOf(puppet.skins, skin));

    /// <summary>
    /// 0 asks for any prop by way of isOwn; other numbers need at least one of that prop.
    /// </summary>
    bool CheckProp() => arg == 0 ? UIPlayerData.PropData.isOwn : UIPlayerData.PropData.GetUIPlayerPropByIndex(arg).count > 0;
}
