/*
 * Tells the player about a new follower, with a choice to follow back, or with a single button if
 * they follow that person already. The fan given to Show is what SetData expects; it fills the box
 * and keeps the account, which the follow button later uses for its request.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Somebody from the last match follows the player. Follow back?</summary>
public sealed class UIMessageBoxFollow : UIMessageBox
{
    public UIHeadIcon headIcon = null!;
    public UIImage sexIcon = null!;
    public UIText playerName = null!;
    public UIImage rankIcon = null!;
    public UIText rankName = null!;
    public UIText infoText = null!;
    public UIButton refuseButton = null!;
    public UIButton followButton = null!;
    public UIButton confirmButton = null!;

    string _account = "";

    public static UIMessageBoxFollow? Show(SocialUserInfo? fan, Action<DialogResult>? callback) =>
        Show<UIMessageBoxFollow>(null, null, fan, callback, MessageBoxButtons.None);

    public override void SetData(object? data)
    {
        // A null fan fails this test just as a wrong type does, so the box closes before any label
        // is touched.
        if (data is not SocialUserInfo fan)
        {
            CloseSelf();
            return;
        }
        _account = fan.Account;
        PersonLook.Show(fan, headIcon, sexIcon, playerName);
        PersonLook.ShowRank(fan.RankLevel, rankIcon, rankName);
        bool isFollowed = UIPlayerData.FriendData.CheckPlayerFollowed(_account);
        infoText.Text = UITexts.Say(isFollowed ? "MessageBox_Follow1" : "MessageBox_Follow2");
        // Refuse and follow come together or confirm comes alone, as nothing is left to ask about
        // somebody who is followed already.
        refuseButton.Owner.Active = followButton.Owner.Active = !isFollowed;
        confirmButton.Owner.Active = isFollowed;
        UIGuard.ExpectQuestion(Owner); // it comes up while people press their way out of the results
    }

    void OnClickFollowButton()
    {
        // Empty until SetData has taken a fan; then no request is sent, and the box just closes.
        if (_account != "") FriendManager.RequestFollowFriend(_account);
        CloseSelf();
    }
}
