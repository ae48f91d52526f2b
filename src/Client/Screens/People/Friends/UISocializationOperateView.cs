/*
 * A single menu serves the rows of the follow list: Open takes the person and the row's callback,
 * sets the buttons and moves the menu to the given point. It must run before any click, as the
 * handlers rely on info being set. Most choices go to the lobby through Ask with Finish as the
 * last step, while unfollowing goes through FriendManager and reaches Finish by the
 * OnCancelFollowFriend event.
 */
using System.Numerics;
using Google.Protobuf;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Client.Screens;

/// <summary>What else can be done with somebody whom the player follows; opens beside the row.</summary>
public sealed class UISocializationOperateView : Component
{
    public UIButton cancelFollowButton = null!;
    public UIButton requestFollowButton = null!;
    public UIButton requestSpecialFollowButton = null!;
    public UIButton cancelSpecialFollowButton = null!;
    public UIButton closeButton = null!;

    /// <summary>
    /// Asks for totals and list again and, if the person is still followed, has them looked for on
    /// the other pages.
    /// </summary>
    Action? _requestList;

    public SocialUserInfo? info { get; private set; }

    public void Open(SocialUserInfo info, Vector3 point, Action requestList)
    {
        (this.info, _requestList) = (info, requestList);
        Owner.Active = true;
        // Puts the pivot in the middle of the right edge, so that the menu lies to the left of the
        // point and is centred on its height.
        Get<RectTransform>()!.Pivot = new(1, 0.5f);
        Owner.Position = point;
        // Somebody who follows the player already needn't be asked to; of the two star buttons
        // below, exactly one is shown.
        requestFollowButton.Owner.Active = !UISocialInfo.FolllowMe(info);
        bool isSpecial = UISocialInfo.SpecialFolllowedThisGuy(info);
        cancelSpecialFollowButton.Owner.Active = isSpecial;
        requestSpecialFollowButton.Owner.Active = !isSpecial;
    }

    public void Close() => Owner.Active = false;

    /// <summary>
    /// Wired once for everybody: the handlers read info at the click, so they act on the person of
    /// the latest Open.
    /// </summary>
    protected override void OnCreate()
    {
        cancelFollowButton.Clicked += OnClickCancelFollowButton;
        requestFollowButton.Clicked += OnClickRequestFollowButton;
        requestSpecialFollowButton.Clicked += () => Ask<SpecialFollowApplyResponse>(new SpecialFollowApplyRequest { Account = info!.Account });
        cancelSpecialFollowButton.Clicked += () => Ask<CancelSpecialFollowApplyResponse>(new CancelSpecialFollowApplyRequest { Account = info!.Account });
        closeButton.Clicked += Close;
    }

    protected override void OnEnable() => Hook(ref UIEvents.OnCancelFollowFriend, OnUnfollowed, true);

    protected override void OnDisable() => Hook(ref UIEvents.OnCancelFollowFriend, OnUnfollowed, false);

    void OnClickCancelFollowButton() => UIMessageBox.Warn("Lab_IfUnfollowPlayer", "Lab_Tip", () => FriendManager.RequestCancelFollow(info!));

    /// <summary>Once a day is enough.</summary>
    void OnClickRequestFollowButton()
    {
        // Kept for the callback, which runs when the answer comes; info may belong to another row
        // by then.
        var asked = info!;
        // Asked 23 hours ago gives about 0.96 days and only the toast; after 24 hours it is 1, and
        // the request goes out. A date ahead of the clock gives a negative span, which doesn't
        // hold it back either.
        if (UICommonData.GetCurrentDateTime - Expiry.Parse(asked.SendEachFollowDate) is { TotalDays: >= 0 and < 1 })
            UIMessageBoxToast.Show("Lab_FollowTip4");
        else Ask<SendFollowApplyResponse>(new SendFollowApplyRequest { Account = asked.Account }, () => FriendManager.Tell("Lab_AskedBack", asked));
    }

    void Ask<TAnswer>(IMessage request, Action? onGranted = null) where TAnswer : IMessage => Lobby.Ask<TAnswer>(this, request, _ => onGranted?.Invoke(), Finish);

    /// <summary>
    /// The account isn't compared: whoever was unfollowed, the list has changed, and the menu
    /// closes.
    /// </summary>
    void OnUnfollowed(string account) => Finish();

    /// <summary>The new list brings the new marks.</summary>
    void Finish()
    {
        _requestList?.Invoke();
        Close();
    }
}
