using Knockabout.Client.Link;
using Knockabout.Client.Stores;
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
    public UIButton _button = null!;

    int _index;

    public void SetInformation(EntertainmentWeeklyRewardView reward)
    {
        _index = reward.Id;
        winsText.Text = $"{reward.Num}";
        var row = EntertainmentWinRewardStaticData.GetEntertainmentWinRewardByID(reward.Id);
        _icon.Sprite = row?.rewardIcon ?? "";
        _button.Get<UIGraphic>()!["count"] = row?.rewardNumber > 1 ? $"{row.rewardNumber}" : null;
        Show(reward.Received, UIEntertainmentData.WinCount >= reward.Num);
    }

    void OnClick() => Lobby.Ask<ReceiveEntertainmentWeeklyRewardResponse>(this, new ReceiveEntertainmentWeeklyRewardRequest { Id = _index }, _ => Show(isReceived: true, isWon: true));

    void Show(bool isReceived, bool isWon)
    {
        (_received.Active, _num.Active) = (isReceived, !isReceived);
        _button.Interactable = isWon && !isReceived;
    }
}
