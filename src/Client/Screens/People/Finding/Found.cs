using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The button beside somebody who was found by name, by radar or by shaking.</summary>
static class Found
{
    public static string FollowLabel(SocialUserInfo person) => UITexts.Say(UISocialInfo.FolllowedThisGuy(person) ? "Lab_AlreadyFollow" : "Btn_AddFollow");

    /// <summary>Its button only invites to a press where one can still follow.</summary>
    public static void ShowFollow(UIText label, SocialUserInfo person)
    {
        label.Text = FollowLabel(person);
        label.Owner.GetInParents<UIButton>()!.Get<UIGraphic>()!["tone"] = UISocialInfo.FolllowedThisGuy(person) ? "cream" : null;
    }

    /// <summary>Follows them, or says why not.</summary>
    public static void Follow(SocialUserInfo person)
    {
        var obstacle = person.Account == UIPlayerData.BaseData.UID ? "Error_Code_1010"
            : UISocialInfo.BlackThisGuy(person) ? "Code_FollowTip"
            : UISocialInfo.BlackedMe(person) ? "Error_Code_1003"
            : UISocialInfo.FolllowedThisGuy(person) ? "Lab_AlreadyFollowPlayer"
            : "";
        if (obstacle != "") UIMessageBoxToast.Show(obstacle);
        else FriendManager.RequestFollowFriend(person);
    }
}
