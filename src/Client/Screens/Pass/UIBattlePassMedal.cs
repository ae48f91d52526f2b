using System.Collections;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>How far the player is, and the gifts of each level. What was reached is collected by itself.</summary>
public sealed class UIBattlePassMedal : Component
{
    const int StarGoods = 10026;

    /// <summary>Those in sight are there at once, the rest follows card by card.</summary>
    const int InSight = 8;

    public UIText seasonTitle = null!;
    public UIText seasonTime = null!;
    public UIText seasonLevel = null!;
    public UIText seasonExp = null!;
    public UISlider seasonExpSlider = null!;
    public SceneObject seasonClassObject = null!;
    public UIText seasonClassLevel = null!;
    public UIText seasonClassLevelStars = null!;
    public UIText seasonNextClassLevel = null!;
    public UIImage[] seasonClassSliderItems = [];
    public UIScroll medalScrollRect = null!;
    public UIBattlePassMedalItem medalItem = null!;
    public SceneObject buyMedalButton = null!;
    public SceneObject buyStarButton = null!;

    readonly List<UIBattlePassMedalItem> cards = [];
    UIPlayerBattlePassSeason? collected;
    double shownTime;

    static UIPlayerBattlePassSeason? Season => UIPlayerData.BattlePassData.season;

    protected override void OnEnable()
    {
        BattlePassManager.Instance.RefreshSeasonInfoDelegate += Refresh;
        Collect();
    }

    protected override void OnDisable() => BattlePassManager.Instance.RefreshSeasonInfoDelegate -= Refresh;

    protected override void OnUpdate()
    {
        if (Season?.SeasonInfo is not { } info || Clock.RealTime - shownTime < 1) return;
        shownTime = Clock.RealTime;
        seasonTime.Text = BattlePassManager.GetLeftTime(BattlePassManager.Until(info.finishTime));
    }

    /// <summary>Cards show what was reached as collected.</summary>
    void Collect()
    {
        collected = null;
        Refresh();
    }

    /// <summary>
    /// A season that begins while its cards are looked at is collected, too. Only once: in the first seconds the lobby may be
    /// in the new season already, and the levels of the old one would be asked for again and again.
    /// </summary>
    void Refresh()
    {
        if (Season is not { } season) return;
        seasonTitle.Text = UITexts.Say(season.SeasonInfo?.Name ?? "");
        ShowBonusLevel(season);
        ShowLevel(season);
        StopAllRoutines();
        StartRoutine(ShowCards(season));
        if (season == collected) return;
        collected = season;
        BattlePassManager.Instance.GetClassLevelRewardsRequest();
    }

    void ShowBonusLevel(UIPlayerBattlePassSeason season)
    {
        var next = SeasonLevelExpStaticData.GetNextGoal(season.level);
        seasonLevel.Text = $"{season.level}";
        seasonExp.Text = next is null ? $"{season.exp}" : $"{season.exp} / {next.exp}";
        seasonExpSlider.SetSilently(next is null ? 1 : Math.Min(1, (float)season.exp / Math.Max(1, next.exp)));
    }

    void ShowLevel(UIPlayerBattlePassSeason season)
    {
        bool isTop = season.classLevel >= BattlePassExpStaticData.maxSeasonClassLevel;
        seasonClassLevel.Text = $"{season.classLevel}";
        seasonClassObject.Active = !isTop;
        (buyMedalButton.Active, buyStarButton.Active) = (!season.isVip, season.isVip && !isTop);
        if (isTop) return;
        seasonClassLevelStars.Text = $"{season.starNum} / {BattlePassExpStaticData.GetBattlePassExpData(season.classLevel + 1)?.star}";
        seasonNextClassLevel.Text = UITexts.Say($"Pass_Next|{season.classLevel + 1}");
        for (int i = 0; i < seasonClassSliderItems.Length; i++) seasonClassSliderItems[i].Owner.Active = i < season.starNum;
    }

    /// <summary>In the middle stands the level that the player has reached.</summary>
    IEnumerator ShowCards(UIPlayerBattlePassSeason season)
    {
        var levels = BattlePassExpStaticData.Instance.Data.OrderBy(row => row.level).ToArray();
        for (int i = 0; i < levels.Length; i++)
        {
            if (i == cards.Count)
            {
                if (i >= InSight) yield return null;
                cards.Add(i == 0 ? medalItem : Templates.Clone(medalItem.Owner, medalItem.Owner.Parent).Get<UIBattlePassMedalItem>()!);
            }
            cards[i].Open(levels[i], season.classLevel, season.isVip);
        }
        yield return null;
        float middle = medalScrollRect.ContentSize.X * (season.classLevel - 0.5f) / levels.Length;
        medalScrollRect.Offset = new(middle - medalScrollRect.ViewportSize.X / 2, 0);
    }

    void OnClickBuyMedal() => UIBattlePassBuySeasonVIP.Show(Claim);

    void OnClickBuyStars() => UIBattlePassBuyClassLevel.Show(true, ShopStaticData.GetShop(StarGoods)!, Claim);

    void Claim(bool isBought)
    {
        if (isBought) Collect();
    }

    void OnClickSeasonLevelButton() => UIBattlePassRewardPreview.Show();

    void OnClickHelpButton() => UIMessageBox.Show("UI_BattlePassIntro", "UI_Medal", null, null, MessageBoxButtons.Confirm);
}
