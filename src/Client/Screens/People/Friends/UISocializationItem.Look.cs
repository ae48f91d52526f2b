/*
 * Decides which parts of a row are visible and what they say, by the list and by how the two
 * players stand to each other. Show stores both the list and the person first, since later steps
 * and the click handlers read them, and then sets every mark, button and message. ShowNews and
 * ShowRemark also run on their own when only a message or a remark has come in.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Texts;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>What a row shows, by the list that it stands in.</summary>
partial class UISocializationItem
{
    /// <summary>The name with the part that was searched for in a colour; only the first place counts.</summary>
    internal static string SetSearchedNameColor(string targetName, string keyword, string color)
    {
        // The position is found in the same string that is cut. If NameOf leaves both as they are,
        // "Marlene" searched with "LEN" gives 3, hence "Mar", the coloured "len" and "e", in the
        // name's own case. An empty keyword is kept from IndexOf, which would find it at 0 and add
        // an empty pair of tags.
        var (name, sought) = (UIUtilities.NameOf(targetName), UIUtilities.NameOf(keyword));
        int at = sought == "" ? -1 : name.IndexOf(sought, StringComparison.OrdinalIgnoreCase);
        return at < 0 ? name : $"{name[..at]}<color={color}>{name.Substring(at, sought.Length)}</color>{name[(at + sought.Length)..]}";
    }

    void Show(PeopleList list, SocialUserInfo info)
    {
        (_itemType, _socialUserInfo) = (list, info);
        PersonLook.Show(info, playerIcon, playerSex, nickName);
        ShowRemark(info.Remarks);
        PersonLook.ShowRank(info.RankLevel, rankIcon, rankName);
        bool isBlocked = list == PeopleList.Blocked, isFollowed = UISocialInfo.FolllowedThisGuy(info), isFriend = UISocialInfo.EachFollow(info);
        rankObject.Active = !isBlocked;
        starObject.Active = list is not (PeopleList.Blocked or PeopleList.Applications) && UISocialInfo.SpecialFolllowedThisGuy(info);
        friendObject.Active = !isBlocked && isFriend;
        points.Owner.Active = !isBlocked && info.Intimacy > 0;
        points.Text = UIUtilities.Say("Social_Played", info.Intimacy);
        chatBtnObject.Active = list == PeopleList.Follows && isFriend;
        operateBtnObject.Active = list == PeopleList.Follows;
        // Among applications this can stand beside the delete button; the follow list has the menu
        // in its place, and the blocked have only the peace button.
        followBtnObject.Active = list is not (PeopleList.Follows or PeopleList.Blocked) && !isFollowed;
        (deleteBtnObject.Active, peaceBtnObject.Active) = (list is PeopleList.Applications, isBlocked);
        ShowMessages(list, info);
        ShowNews();
    }

    void ShowNews() => newsFromFriend.Active = ChatSystemData.Instance.HasNewsFrom(_socialUserInfo?.Account ?? "");

    /// <summary>
    /// Null hides a message with its object, while an empty string, such as Known gives for a key
    /// without a text, leaves the object active and blank.
    /// </summary>
    void ShowMessages(PeopleList list, SocialUserInfo info)
    {
        var middle = list switch
        {
            PeopleList.Follows => Known(info.RecentAction),
            PeopleList.Fans or PeopleList.Recent => $"{UITexts.Say("Lab_FollowAndFans")}\n{info.FollowNum}/{info.FunsNum}",
            _ => null,
        };
        // A status of All is shown as Offline. The enum's number is part of the text's key, so
        // renumbering GameStatus would bring up other texts.
        var state = list switch
        {
            PeopleList.Fans or PeopleList.Nearby => LocationServiceManager.GetDistanceString(info),
            PeopleList.Follows or PeopleList.Recent => UITexts.Say($"Lab_GameStatus_{(int)(info.Status == GameStatus.All ? GameStatus.Offline : info.Status)}"),
            PeopleList.Blocked => info.PullBlacklistDate,
            _ => null,
        };
        (middleMessageObject.Active, middleMessage.Text) = (middle is not null, middle ?? "");
        (stateMeessageObject.Active, stateMessage.Text) = (state is not null, state ?? "");
    }

    /// <summary>The lobby tells of recent deeds by the key of a text, with its numbers.</summary>
    static string Known(string deed) => UITexts.Has(deed.Split('|')[0]) ? UITexts.Say(deed) : "";

    void ShowRemark(string remark)
    {
        remarkText.Owner.Active = remark != "";
        remarkText.Text = UIUtilities.Say("UI_Aside", ChatText.Plain(remark));
    }
}
