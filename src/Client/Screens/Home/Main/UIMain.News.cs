/*
 * Listens to the stores while the screen is enabled and redraws what they feed. Most events end in
 * ShowRedNode, which works out its dots anew from UIPlayerData instead of trusting what the event
 * carries. What changed while the screen was disabled is caught up by the routine that OnShow
 * starts, since it calls ShowPlayer and ShowSeason. Award news only raises a flag, which OnUpdate
 * acts on later.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using static Knockabout.Match.Events.HubExtensions;

namespace Knockabout.Client.Screens;

/// <summary>Keeps up with the stores: name, face and the red dots.</summary>
public sealed partial class UIMain
{
    public SceneObject activityNode = null!;
    /// <summary>
    /// Set by ShowTeaser, not by ShowRedNode.
    /// </summary>
    public SceneObject prizeNode = null!;
    public SceneObject bagNode = null!;
    /// <summary>
    /// Besides ShowRedNode, OnUpdate refreshes this one every GiftTicks frames, because a chest can
    /// fall due without any event.
    /// </summary>
    public SceneObject shopNode = null!;
    public SceneObject shareNode = null!;
    public SceneObject socialNode = null!;
    public SceneObject mailNode = null!;
    public SceneObject puppetNode = null!;
    public SceneObject achieveNode = null!;
    public SceneObject battlePassNode = null!;

    protected override void OnEnable() => Listen(true);

    protected override void OnDisable() => Listen(false);

    /// <summary>
    /// One list for both directions, so that whatever is hooked on enabling is unhooked on
    /// disabling. Add new events here and not in OnEnable alone.
    /// </summary>
    void Listen(bool isOn)
    {
        Hook(ref UIEvents.OnNicknameChanged, OnNicknameChanged, isOn);
        Hook(ref UIEvents.OnUserIconChanged, OnUserIconChanged, isOn);
        Hook(ref UIEvents.OnUserFrameChanged, OnUserIconChanged, isOn);
        Hook(ref UIEvents.OnGradingChanged, OnGradingChanged, isOn);
        Hook(ref UIEvents.OnUserActivityChanged, ShowRedNode, isOn);
        Hook(ref UIEvents.OnUserNewbieTaskChanged, ShowRedNode, isOn);
        Hook(ref UIEvents.OnUserMailChanged, ShowRedNode, isOn);
        Hook(ref UIEvents.OnUserItemsChanged, ShowRedNode, isOn);
        Hook(ref UIEvents.OnUserChestChanged, ShowRedNode, isOn);
        Hook(ref UIEvents.OnUserPuppetChanged, ShowRedNode, isOn);
        Hook(ref UIEvents.OnUserRoleSkinChanged, ShowRedNode, isOn);
        Hook(ref UIEvents.OnUserShareDataChanged, ShowRedNode, isOn);
        Hook(ref UIEvents.OnUserInviteDataChanged, ShowRedNode, isOn);
        Hook(ref UIEvents.OnAchievementChanged, OnAchievementChanged, isOn);
        Hook(ref UIEvents.OnNewFansListChanged, OnNewFansListChanged, isOn);
        Hook(ref UIEvents.OnGetEachFollowRequest, OnAchievementChanged, isOn);
        Hook(ref UIEvents.OnEntertainmentChanged, ShowTeaser, isOn);
        Hook(ref UIEvents.OnEntertainmentRankAwardGet, OnEntertainmentRankAwardGet, isOn);
        // Follows the same flag: without the removal, ShowSeason would still be called while the
        // screen is disabled, and twice after it is enabled again.
        if (isOn) BattlePassManager.Instance.RefreshSeasonInfoDelegate += ShowSeason;
        else BattlePassManager.Instance.RefreshSeasonInfoDelegate -= ShowSeason;
    }

    void OnNicknameChanged(string name) => _nameText.Text = UIUtilities.NameOf(name);

    /// <summary>
    /// Serves the portrait and the frame alike, so it ignores the argument and reads both from the
    /// store.
    /// </summary>
    void OnUserIconChanged(string changed) => ShowUserIcon(Player.UserIcon, Player.UserFrame);

    void OnGradingChanged() => ShowUserRank(Player.Grading);

    /// <summary>
    /// Only fits ShowRedNode to events that carry a number; the follow requests use it as well.
    /// </summary>
    void OnAchievementChanged(int changed) => ShowRedNode();

    void OnNewFansListChanged(int count, bool isFewer) => ShowRedNode();

    /// <summary>
    /// Opens nothing itself: OnUpdate shows the award once the greetings are over and no search is
    /// running.
    /// </summary>
    void OnEntertainmentRankAwardGet() => _needShowEntertainmentRankAward = true;

    /// <summary>A new one may begin at midnight, while somebody is here.</summary>
    void ShowSeason()
    {
        _seasonText.Text = UITexts.Say(SeasonInfoStaticData.Current.Name);
        ShowRedNode();
        // While greetings are still due or open, the news is left to CheckPopWindow or to the end
        // of ShowPopWindow; telling it here would put it among them.
        if (_popsOver) TellOfNewSeason();
    }

    /// <summary>
    /// Each dot is set both on and off from current data, so it may be called at any time and as
    /// often as wanted.
    /// </summary>
    void ShowRedNode()
    {
        activityNode.Active = UIPlayerData.ActivitiesData.AvailableToGetActivityReward || UIPlayerData.NewbieTaskData.AvailableToGetNewbieTaskReward;
        bagNode.Active = UIPlayerData.BagData.CheckNewItemsCount("common", "freecard", "activity", "gift") > 0;
        shopNode.Active = UIPlayerData.ChestData.HasNews;
        shareNode.Active = UIPlayerData.ShareAndInviteData.HasReward;
        // Either new fans or waiting follow requests light the dot, which is why both kinds of
        // event lead here.
        socialNode.Active = UIPlayerData.FriendData.NewFansList.Count > 0 || UISocialInfo.SocialFollowApplyInfoList.Count > 0;
        mailNode.Active = UIPlayerData.MailData.UnReadMails > 0;
        var (puppets, skins) = (UIPlayerData.PuppetData, UIPlayerData.RoleSkinData);
        // One dot for puppets and skins together: a new puppet, a new skin, a skin that can be
        // combined or the puppets' own flag is enough.
        puppetNode.Active = puppets.GetNewPuppetsCount() > 0 || skins.GetNewSkinCount() > 0 || skins.GetCanCombieSkin() > 0 || puppets.IsHaveNewOrUnlockPuppet;
        var season = UIPlayerData.BattlePassData;
        battlePassNode.Active = season.CanRequestClassLevelRewards() || season.CanRequestTaskRewards();
        achieveNode.Active = UIPlayerData.AchieveData.GetDoneAchieve() > 0 || UIPlayerData.AchieveData.IsSatisfiedToGetAchieveLevelReward;
    }
}
