using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A prize for so many wins in a week.</summary>
public sealed class UIEntertainmentWeeklyAwardButton : Component
{
    public UIImage _icon = null!;
    public SceneObject _num = null!;
    public UIText winsText = null!;
    public SceneObject _received = null!;
    public ButtonToolTip _button = null!;
    public SceneObject readyNode = null!;

    EntertainmentWeeklyRewardView gift = new();

    /// <param name="most">The wins at the end of the bar below: the prize stands where the bar will be when it is won.</param>
    public void SetInformation(EntertainmentWeeklyRewardView reward, int most)
    {
        var place = Get<RectTransform>()!;
        place.AnchorMin = place.AnchorMax = place.Pivot = new((float)reward.Num / Math.Max(1, most), 0.5f);
        place.AnchoredPosition = default;
        Show(reward);
    }

    void Show(EntertainmentWeeklyRewardView reward)
    {
        gift = reward;
        winsText.Text = $"{reward.Num}";
        var row = EntertainmentWinRewardStaticData.GetEntertainmentWinRewardByID(reward.Id);
        _icon.Sprite = row?.rewardIcon ?? "";
        _button.Get<UIGraphic>()!["count"] = row?.rewardNumber > 1 ? $"{row.rewardNumber}" : null;
        (_received.Active, _num.Active) = (reward.Received, !reward.Received);
        readyNode.Active = UIEntertainmentData.IsReady(reward);
        if (row?.gameRewardList.Split(',') is [var type, var id, ..] && int.TryParse(id, out int thing)) _button.Init(Gift.Of(type, thing), type);
    }

    /// <summary>Until it can be taken, it tells what it is.</summary>
    void OnClick()
    {
        if (!UIEntertainmentData.IsReady(gift)) _button.TellBriefly();
        else Take(gift);
    }

    void Take(EntertainmentWeeklyRewardView taken) => Lobby.Ask<ReceiveEntertainmentWeeklyRewardResponse>(this,
        new ReceiveEntertainmentWeeklyRewardRequest { Id = taken.Id }, _ => Show(gift), learn: _ => taken.Received = true);
}
