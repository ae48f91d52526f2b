/*
 * Fills one row from a RankingData, either for the scrolling list, which calls OnUpdateItem with
 * an index, or for the player's own row, where UIRanking calls Show. Show keeps the account for
 * OnClick, then leaves the rank to ShowPlace and the grade or numbers to ShowValue. A row can be
 * filled again for another place, so parts are switched both on and off each time.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A place in a ranking list. The player's own stands below the list, too.</summary>
public sealed class UIRankingItem : Component, IDynamicScrollViewItem
{
    static readonly string[] medals = ["First", "Second", "Third"];

    public UIImage rankImage = null!;
    public UIText rankText = null!;
    public UIHeadIcon headIcon = null!;
    public UIText level = null!;
    public UIImage sexIcon = null!;
    public UIText nickname = null!;

    // Either the rank or two numbers
    public SceneObject gradeContent = null!;
    public UIImage gradeIcon = null!;
    public UIText gradeName = null!;
    public SceneObject starGo = null!;
    public UIText startNum = null!;
    public SceneObject socialContent = null!;
    public UIText newText = null!;
    public UIText allText = null!;

    string account = "";

    /// <summary>The list may have become shorter since the cell was made.</summary>
    public void OnUpdateItem(int index)
    {
        if (index < UIRankingData.CurrentRankingListData.Count) Show(UIRankingData.CurrentRankingListData[index]);
    }

    public void Show(RankingData place)
    {
        var view = place.rankItemView;
        account = view.Account;
        ShowPlace(place);
        headIcon.SetHeadIcon(view.HeadImage, view.HeadFrame);
        (nickname.Text, level.Text) = (UIUtilities.NameOf(view.Account, view.Name), view.Level > 0 ? $"Lv{view.Level}" : "");
        // The party games' ranking knows neither.
        bool isParty = place.rankID == UIRankingData.Party;
        level.Owner.Active = !isParty;
        PersonLook.ShowSex(isParty ? Sexes.Untold : view.Sex, sexIcon);
        ShowValue(view.Value ?? new(), place.rankID);
    }

    void ShowPlace(RankingData place)
    {
        rankImage.Owner.Active = place.rank > 0;
        // Ranks count from 1 and medals from 0, so rank 3 takes "Third". isTopThree must hold for
        // ranks 1 to 3 only, or the index leaves the array. A rank of 0 hides the image and reads
        // as unranked.
        rankImage.Sprite = place.isTopThree ? medals[place.rank - 1] : "Place";
        rankText.Owner.Active = !place.isTopThree;
        rankText.Text = place.rank > 0 ? $"{place.rank}" : $"<size=18>{UITexts.Say("Code_NoRank")}</size>";
    }

    void ShowValue(RankValue value, int ranking)
    {
        bool isGrade = value.Grading is not null;
        (gradeContent.Active, socialContent.Active) = (isGrade, !isGrade);
        if (isGrade)
        {
            PersonLook.ShowRank(value.Grading!.Level, gradeIcon, gradeName);
            // The star goes only with a grade found in the table under an ID above 0.
            starGo.Active = GradingStaticData.GetGradingByID(value.Grading.Level) is { ID: > 0 };
            startNum.Text = $"×{value.Grading.Star}";
            return;
        }
        // Null means that this ranking has no number of newcomers to show, and newText is hidden;
        // 0 still shows as "+0".
        int? added = value.NewIn(RankingStaticData.GetRankingByID(ranking)?.rankingSubtype);
        (newText.Owner.Active, newText.Text, allText.Text) = (added is not null, $"+{added}", $"{value.Weight}");
    }

    void OnClick()
    {
        // Empty until Show has run, so a row not yet filled opens nothing.
        if (account != "") UIMessageBoxCard.Show(account);
    }
}
