/*
 * Shows the player's outcome, season level, experience and earnings after a match, all in one pass
 * of OnShow, which stops at once when UIResultData holds no result. The kind of match picks one of
 * two panels, usual or party, and both share the helpers for coins and things. The stores are read
 * as already holding the totals after the match, so Fill subtracts the gain to find where a bar
 * starts. GotoNextPage then leads to the chest or straight to the table.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Screens;

/// <summary>How the match went for the player, and what it has brought.</summary>
public sealed class UIFightResultAward : UIView
{
    /// <summary>
    /// Numbers and bars both run for this long, so a sum and its bar finish together.
    /// </summary>
    const float SecondsToCount = 0.9f;
    const int SeasonExp = ItemStaticData.SeasonExpID, Coins = ItemStaticData.GameCoinID;

    public SceneObject _normalRoot = null!;
    public SceneObject _entertainmentRoot = null!;
    public SceneObject _win = null!;
    public SceneObject _lose = null!;
    public SceneObject _draw = null!;
    public UIImage _rank = null!;
    public UIImage[] _ranks = [];
    public UIHeadIcon _playerIcon = null!;
    public UIText _playerName = null!;
    public UIText _playerLevel = null!;
    public SceneObject newLevel = null!;
    public UIGift levelGift = null!;
    public UIText _playerExpAdd = null!;
    public UIText _playerExpBuffAdd = null!;
    public SceneObject _expFull = null!;
    public UISlider _playerExp = null!;
    public UIText _playerExpText = null!;
    public UIImage _normalItemIcon = null!;
    public UIText _normalItemAdd = null!;
    public UIText _normalItemAddInfo = null!;
    public UISlider _normalItemSlider = null!;
    public SceneObject _normalExceptRoot = null!;
    public UIImage _normalExceptIcon = null!;
    public SceneObject chestRow = null!;
    public UIImage chestIcon = null!;
    public UIText noChestText = null!;
    public UIImage _entertainmentItemIcon = null!;
    public UIText _entertainmentItemAdd = null!;
    public UIText _entertainmentItemAddInfo = null!;
    public UISlider _entertainmentItemSlider = null!;
    public SceneObject _entertainmentExceptRoot = null!;
    public UIImage _entertainmentExceptIcon = null!;
    public UIText _entertainmentExcetpAdd = null!;

    public override void OnShow()
    {
        if (UIResultData.GameResult is not { } result) return;
        bool isWon = ShowOutcome(result);
        ShowPlayer();
        ShowSeason();
        if (EntertainmentStaticData.GetEntertainmentByType((int)result.Type) is not null) ShowParty(result);
        else ShowUsual(result.Reward);
        // Told only to a winner whose match allowed a reward; a missing reward object counts as no
        // chest.
        noChestText.Owner.Active = isWon && !result.Report.IsNoReward && result.Reward is not { ChestItemId: > 0 };
        noChestText.Text = UIUtilities.Say(UIPlayerData.ChestData.IsShelfFull ? "Chests_Full" : "Chests_Tomorrow", UIPlayerData.ChestData.TooMany);
        if (UIResultData.GameResultGetItem.GetValueOrDefault(Coins).Count > 0) UISounds.Play(SoundEvents.UISoundTypeEx.Play_UI_item_sold);
    }

    /// <summary>A chest has a moment of its own before the table.</summary>
    void GotoNextPage()
    {
        UIViewManager.Instance.ClearUI();
        // A missing result or reward makes the comparison false, so the table comes next.
        UIViewManager.Instance.OpenUI(UIResultData.GameResult?.Reward?.ChestItemId > 0 ? UINames.UIGetNewBox : UINames.UIFightRankResult);
    }

    /// <summary>Who only watched has no record, and neither won nor lost. Where everybody fights alone, the better half wins.</summary>
    /// <returns>Whether the player has won.</returns>
    bool ShowOutcome(GameOverNotify result)
    {
        var own = result.Report.RecordsMap.GetValueOrDefault(UIPlayerData.BaseData.UID);
        bool isEachAlone = result.Type.IsEachAlone(), isDraw = result.Report.WinCamp == Camp.None;
        // Counts the records ranked no worse than the player's, the own one included, so two who
        // tie for first both get place 2. Without a record the comparison with null is false and
        // the place is 0.
        int place = result.Report.RecordsMap.Values.Count(record => record.Rank <= own?.Rank);
        // Integer division rounds the better half down: of six, places 1 to 3 win; of five, only 1
        // and 2.
        bool isWon = !isDraw && own is not null && (isEachAlone ? place <= result.Report.RecordsMap.Count / 2 : own.Camp == result.Report.WinCamp);
        (_win.Active, _lose.Active, _draw.Active) = (!isEachAlone && isWon, !isEachAlone && !isDraw && !isWon && own is not null, !isEachAlone && isDraw);
        // The place is the index itself, so entry 0 belongs to someone without a record and the
        // first place takes entry 1.
        var badge = _ranks.ElementAtOrDefault(place);
        _rank.Owner.Active = isEachAlone && badge is not null;
        if (badge is not null) _rank.Sprite = badge.Sprite;
        StagePlaces.ShowInTheatre(StagePlaces.AfterMatch);
        if (RoleStaticData.GetRoleByID(own?.PupetId ?? 0) is { } role) StagePlaces.Call(role, UIPlayerData.GetUIPlayerPuppetByRoleID(role.ID)?.skins, isWon || isDraw ? "mvp" : "lost");
        return isWon;
    }

    void ShowPlayer()
    {
        var player = UIPlayerData.BaseData;
        _playerIcon.SetHeadIcon(player.UserIcon, player.UserFrame);
        _playerName.Text = UIUtilities.NameOf(player.UserName);
        int level = UIPlayerData.BattlePassData.PlayerSeasonLevel();
        // The new season is tested first, so its title wins over any level; level 0 gets a text
        // without a number.
        _playerLevel.Text = UICommonData.IsNewSeason ? UITexts.Say("Inherit_Title") // the lobby tells more, but here the bar begins anew
            : level == 0 ? UITexts.Say("Pass_FirstBonus") : UIUtilities.Say("Fight_Applause", level);
    }

    /// <summary>What a bonus has added is told apart.</summary>
    void ShowSeason()
    {
        var season = UIPlayerData.BattlePassData;
        int gained = UIResultData.GameResultGetItem.GetValueOrDefault(SeasonExp).Count;
        float bonus = UIResultData.GameResultSeasonExpBuff;
        // The gain already includes the bonus, so it is divided out again: 150 with a bonus of 0.5
        // gives 100 usual and 50 extra. The cast drops fractions, which then count towards the
        // bonus.
        int usual = (int)(gained / (1 + bonus));
        var next = SeasonLevelExpStaticData.GetNextGoal(season.PlayerSeasonLevel());
        // Without a next goal there is nothing left to fill: the bar stands full and the sums stay
        // empty.
        if (next is null) _playerExp.SetSilently(1);
        else Fill(_playerExp, season.PlayerSeasonExp(), gained, next.exp);
        _playerExpText.Text = next is null ? "" : $"{season.PlayerSeasonExp()}/{next.exp}";
        if (next is null) _playerExpAdd.Text = "";
        else Count(_playerExpAdd, usual);
        _playerExpBuffAdd.Text = next is null || gained - usual < 1 ? "" : UIUtilities.Say("搏击勋章奖励({0}%)+{1}", (int)(bonus * 100), gained - usual);
        _expFull.Active = LimitOf(SeasonExp) is var (total, most) && total == most;
        ShowLevelGift(season, gained);
    }

    /// <summary>It lies in the bag already. Whoever has less than the match brought has just reached the level.</summary>
    void ShowLevelGift(UIPlayerBattlePassData season, int gained)
    {
        var level = SeasonLevelExpStaticData.GetSeasonLevelExp(season.PlayerSeasonLevel());
        // With 50 gained and 30 on the bar the level began during this match; with exactly 50 it
        // began no later than the match did, hence the strict comparison. The pattern also rules
        // out a null level for the next line.
        newLevel.Active = season.PlayerSeasonExp() < gained && level is { giftType1.Length: > 0 };
        if (newLevel.Active) levelGift.Open(level!.giftType1, level.giftID1, $"{level.giftNum1}", null);
    }

    void ShowUsual(GameReward? reward)
    {
        (_normalRoot.Active, _entertainmentRoot.Active) = (true, false);
        ShowCoins(_normalItemIcon, _normalItemAdd, _normalItemAddInfo, _normalItemSlider);
        var chest = ItemStaticData.GetItem(reward?.ChestItemId ?? 0);
        _normalExceptRoot.Active = chest is not null;
        if (chest is not null) ShowThing(_normalExceptIcon, chest);
    }

    void ShowParty(GameOverNotify result)
    {
        (_normalRoot.Active, _entertainmentRoot.Active) = (false, true);
        ShowCoins(_entertainmentItemIcon, _entertainmentItemAdd, _entertainmentItemAddInfo, _entertainmentItemSlider);
        // Stays null unless this was the first win in this kind of party, and then there is no
        // prize either.
        var party = result.Reward?.FirstWinEntertainment == true ? EntertainmentStaticData.GetEntertainmentByType((int)result.Type) : null;
        var (prize, chest) = (ItemStaticData.GetItem(party?.firstWinID ?? 0), ItemStaticData.GetItem(result.Reward?.ChestItemId ?? 0));
        // The extra row is needed only when prize and chest come together; a single one takes the
        // main place below.
        chestRow.Active = prize is not null && chest is not null;
        if (chestRow.Active) ShowThing(chestIcon, chest!);
        var gift = prize ?? chest;
        _entertainmentExceptRoot.Active = gift is not null;
        if (gift is null) return;
        ShowThing(_entertainmentExceptIcon, gift);
        _entertainmentExcetpAdd.Text = party is null ? "" : $"+{party.firstWinNumber}"; // a chest stands alone, as after other matches
    }

    /// <summary>Pressed, it tells what it is.</summary>
    static void ShowThing(UIImage picture, Item thing)
    {
        (picture.Sprite, picture["rarity"]) = (thing.itemIcon, UISpecialIcon.RarityOf(thing.quality));
        // Requires a ButtonToolTip on the picture.
        picture.Get<ButtonToolTip>()!.Init(Gift.Of("item", thing.ID), "item");
    }

    static void ShowCoins(UIImage icon, UIText add, UIText info, UISlider bar)
    {
        icon.Sprite = ItemStaticData.GetItem(Coins)?.itemIcon ?? "";
        int gained = UIResultData.GameResultGetItem.GetValueOrDefault(Coins).Count;
        Count(add, gained);
        var limit = LimitOf(Coins);
        bar.Owner.Active = limit is not null;
        info.Text = limit is var (total, most) ? UIUtilities.Say("Award_Today", total, most) : "";
        // Wraps the line just written, so it has to come after it.
        if (UIPlayerData.BaseData.CheckBuffMap($"{Coins}")) info.Text = UIUtilities.Say("Award_Magnet", info.Text);
        if (limit is var (had, all)) Fill(bar, had, gained, all);
    }

    /// <summary>
    /// Each step rewrites the whole text from the part done: half way, a gain of 30 reads +15.
    /// </summary>
    static void Count(UIText text, int gained) => Tween.Run(text.Owner, SecondsToCount, part => text.Text = $"+{(int)MathF.Round(gained * part)}");

    /// <summary>From what it was before the match. A new level begins at the left.</summary>
    static void Fill(UISlider bar, int now, int gained, int most)
    {
        // The cast keeps the division from cutting to whole numbers: 80 now, 30 gained and 100 at
        // most run from 0.5 to 0.8. With 30 now and 50 gained the start is -0.2, passed on
        // unclamped. The divisor must be above 0, which LimitOf ensures for daily limits.
        bar.SetSilently((float)(now - gained) / most);
        bar.Get<UIGraphic>()!.FillTo((float)now / most, SecondsToCount);
    }

    /// <summary>How much of it the day has brought, and how much it may.</summary>
    static (int Total, int Most)? LimitOf(int item) =>
        UIResultData.GameResultLimitedReward.GetValueOrDefault(item) is { } limited && RestrictCurrencyStaticData.GetRestrictCurrency(limited.LimitId) is { restrictNum: > 0 } row
            ? (limited.TotalNum, row.restrictNum) : null;
}
