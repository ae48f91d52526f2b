/*
 * Shows one person's card with a follow button. SetInfo has to run first, as it stores the person
 * whom the button and NoteFollow work with; NoteFollow then brings the label up to date after a
 * follow.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Somebody on the radar.</summary>
public sealed class UISocialzationFindFriendsRadarItem : Component
{
    public UIHeadIcon headIcon = null!;
    public UIText nickName = null!;
    public UIImage sex = null!;
    public UIButton addFollowBtn = null!;
    public UIText addFollowBtnText = null!;

    public SocialUserInfo? info { get; private set; }

    public void SetInfo(SocialUserInfo person)
    {
        info = person;
        PersonLook.Show(person, headIcon, sex, nickName);
        addFollowBtnText.Text = Found.FollowLabel(person);
    }

    /// <summary>The player follows somebody now, perhaps this one.</summary>
    public void NoteFollow(string account)
    {
        // A card without a person, or with somebody else's account, is left as it is.
        if (info is null || info.Account != account) return;
        UISocialInfo.AddFollowed(info);
        addFollowBtnText.Text = UISocialInfo.EachFollow(info) ? UITexts.Say("Team_Friend") : Found.FollowLabel(info);
    }

    /// <summary>
    /// The person is looked up at the click, not here, so the button follows whomever SetInfo
    /// stored last.
    /// </summary>
    protected override void OnCreate() => addFollowBtn.Clicked += () => Found.Follow(info!);
}
