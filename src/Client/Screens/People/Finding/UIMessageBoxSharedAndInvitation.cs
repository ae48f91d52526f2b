/*
 * Shows the player's invite code with the rewards for inviting, for sharing and for having been
 * invited. SetData prepares the parts that stay the same while the box is open, asks the lobby for
 * the inviter's card if there is one, and ends in Refresh. Refresh redraws codes, labels and
 * buttons from the player's stores; it runs again on either store event while the box is enabled,
 * and it is handed to each reward request as its end step.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Client.Screens;

/// <summary>The player's own code, and the gifts for telling others, for bringing them and for having been brought.</summary>
public sealed class UIMessageBoxSharedAndInvitation : UIMessageBox
{
    public UIText inviteCodeText = null!;
    public UIText inviteTimesText = null!;
    public UIText inviteNote = null!;
    public UIText copyText = null!;
    public UIText shareNote = null!;
    public ButtonToolTip inviteGift = null!;
    public ButtonToolTip shareGift = null!;
    public ButtonToolTip graduationGift = null!;
    public UIButton inviteRewardBtn = null!;
    public UIButton shareRewardBtn = null!;
    public UIButton graduationRewardBtn = null!;
    public UIText shareRewardText = null!;
    public UIText graduationRewardText = null!;

    /// <summary>Only for those whom somebody has brought.</summary>
    public SceneObject graduation = null!;

    public UIText graduationText = null!;
    public SceneObject inviter = null!;
    public UIHeadIcon inviterIcon = null!;
    public UIText inviterText = null!;

    /// <summary>
    /// Read from the store at each use, so Refresh sees an InviteData or ShareData object that a
    /// reward answer has just put in place of the old one.
    /// </summary>
    static UIPlayerShareAndInviteData Data => UIPlayerData.ShareAndInviteData;

    public static UIMessageBoxSharedAndInvitation? Show() => Show<UIMessageBoxSharedAndInvitation>(null, null, null, null, MessageBoxButtons.None);

    public override void SetData(object? data)
    {
        foreach (var (gift, item) in new[] { (inviteGift, ItemStaticData.ShopCoinID), (shareGift, ItemStaticData.GameCoinID), (graduationGift, ItemStaticData.SurpriseBoxID) })
            gift.Init(Gift.Of("item", item), "item");
        // Stays hidden until ShowInviter has a card to show, so an answer without an inviter
        // leaves no empty frame.
        inviter.Active = false;
        graduationText.Text = UIUtilities.Say("Invite_YouNote", UIPlayerShareAndInviteData.MatchesUntilGraduation);
        graduation.Active = UIPlayerData.BaseData.Inviter != "";
        if (UIPlayerData.BaseData.Inviter is not "" and var code) Lobby.Request<GetInviterInfoResponse>(new GetInviterInfoRequest { Inviter = code }, ShowInviter);
        Refresh();
    }

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    void Listen(bool isOn)
    {
        // Both events lead to the same full redraw. OnDisable has to pass false for what OnEnable
        // hooked, or a disabled box would still be redrawn.
        Hook(ref UIEvents.OnUserShareDataChanged, Refresh, isOn);
        Hook(ref UIEvents.OnUserInviteDataChanged, Refresh, isOn);
    }

    void Refresh()
    {
        // Before the invite data has arrived the code is empty and the count below is 0.
        inviteCodeText.Text = Data.InviteData?.InviteCode ?? "";
        shareNote.Text = UIUtilities.Say("Invite_ShareNote", inviteCodeText.Text); // the line that the button copies is too long for the chat
        (inviteNote.Text, copyText.Text) = LoginDriver.IsOpenToFriends ? (UITexts.Say("Invite_BringNote"), UITexts.Say("Invite_CopyLine")) : (UITexts.Say("Invite_Closed"), UITexts.Say("Invite_Copy"));
        inviteTimesText.Text = $"{Data.InviteData?.TodayInviteTimes ?? 0}";
        inviteRewardBtn.Interactable = Data.AvailableToGetInviteReward;
        shareRewardBtn.Interactable = Data.AvailableToGetShareReward;
        // A reward that can't be taken reads as done only if one was taken today: with a count of
        // 0 the label stays "Invite_Take" beside a disabled button, with a count of 1 it turns to
        // "Pass_Done".
        shareRewardText.Text = UITexts.Say(Data is { AvailableToGetShareReward: false, ShareData.TodayRewardsCount: > 0 } ? "Pass_Done" : "Invite_Take"); // one a day
        graduationRewardBtn.Interactable = Data.AvailableToGetGraduationReward;
        // An empty time means that the reward hasn't been taken yet, whether or not the button can
        // be pressed already.
        graduationRewardText.Text = UITexts.Say(UIPlayerData.BaseData.GetInvitedRewardsTime == "" ? "Invite_Take" : "Pass_Done"); // there is only one
    }

    void ShowInviter(GetInviterInfoResponse answer)
    {
        // The answer may come after the box has been closed, when its texts and icons can no
        // longer be written to.
        if (!this.Exists() || answer.Inviter is not { } person) return;
        inviter.Active = true;
        inviterIcon.SetHeadIcon(person.HeadImage, person.HeadFrame);
        inviterText.Text = UIUtilities.NameOf(person.Name);
    }

    /// <summary>The whole line with which a friend starts the game, so that nobody has to know how it is made up. What it is stands above as a remark, which does no harm in a terminal.</summary>
    void OnClickCopy()
    {
        var code = inviteCodeText.Text;
        // With code AB12 the clipboard gets two lines: "# AB12: " with the translated remark, then
        // "./play --lobby", the server's address as seen from outside, and "--invited-by AB12". If
        // the login isn't open to friends, it gets AB12 alone.
        UIClipboard.Write(LoginDriver.IsOpenToFriends ? $"# {code}: {UITexts.Say("Invite_Line")}\n./play --lobby {Reachability.FromOutside(LoginDriver.AccountServer)} --invited-by {code}" : code);
        UIMessageBoxToast.Show("Invite_Copied");
    }

    /// <summary>
    /// The answer carries the new invite data, which replaces the stored one; the redraw takes the
    /// button's state and the count from there.
    /// </summary>
    void OnClickInviteReward() => Lobby.Ask<GetInviteRewardsResponse>(this, new GetInviteRewardsRequest(), onEnd: Refresh, learn: answer => Data.InviteData = answer.InviteData);

    void OnClickShareReward() => Lobby.Ask<GetShareRewardsResponse>(this, new GetShareRewardsRequest(), onEnd: Refresh, learn: answer => Data.ShareData = answer.ShareData);

    void OnClickGraduationReward() => Lobby.Ask<GetInvitedRewardsResponse>(this, new GetInvitedRewardsRequest(), onEnd: Refresh);
}
