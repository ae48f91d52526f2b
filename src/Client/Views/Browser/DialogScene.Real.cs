using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Data.Tables;

namespace Knockabout.Client.Views;

/// <summary>Opens dialogs the way the game does.</summary>
public sealed partial class DialogScene
{
    const int SomeError = 103;

    void OnClickAsk() => UIMessageBox.Show("Message_LeaveText", "Message_Leave", null,
        answer => UIMessageBoxToast.Show(answer == DialogResult.Confirm ? "Dialogs_Yes" : "Dialogs_No"), MessageBoxButtons.ConfirmCancelClose);

    void OnClickToast() => UIMessageBoxToast.Show("Toast_Sample");

    void OnClickError() => UIUtilities.ShowError(SomeError);

    void OnClickWarning() => UIMessageBoxWarning.Show("Warning_Sample");

    void OnClickTip() => UIMessageBoxButtonTip.Show("ButtonTip_Sample", tipButton, UIMessageBoxButtonTip.Direction.Right);

    void OnClickReward(int count)
    {
        var rewards = new RewardSummary();
        foreach (var item in ItemStaticData.Instance.Data.Where(item => item.visible).Take(count - 1)) rewards.AddGain("item", item.ID, 1 + item.ID % 7);
        rewards.AddGain("prop", PropStaticData.Instance.Data[0].ID, 3);
        UIMessageBoxReward.Show(rewards, "Play_UI_GetAward");
    }

    void OnClickRoad() => UIMessageBoxAchieve.Show();

    void OnClickWeek() => UIBattlePassChallengeDetail.Show(WeeklyChallengeStaticData.HowManyWeeks()[0]);

    void OnClickSettings() => UIMessageBoxSetting.Show();

    /// <summary>An answer that never comes: the overlay gives up by itself.</summary>
    void OnClickWaiting()
    {
        SyncMessageWaitingManager.Instance.Init();
        UIEvents.OnSendSyncMessage?.Invoke("BuyGoodsRequest");
    }

    void OnClickNotYet() => UIViewManager.Instance.OpenUI(UINames.UIQRScan);
}
