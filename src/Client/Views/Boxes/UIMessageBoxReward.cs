using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Views;

/// <summary>Shows what the player has just got: a few things in a grid, many in a list that scrolls.</summary>
public sealed class UIMessageBoxReward : UIMessageBox
{
    const int MostInGrid = 15;

    public DynamicScrollView loopScrollview = null!;
    public SceneObject parentTransform = null!;
    public UIMessageBoxRewardItem originItem = null!;
    public SceneObject visitText = null!;

    UIRows<UIMessageBoxRewardItem>? rows;

    public static UIMessageBoxReward? Show(RewardSummary rewardDic, string rewardSound, Action<DialogResult>? mCallBack = null)
    {
        var box = Show<UIMessageBoxReward>(null, null, rewardDic, mCallBack, MessageBoxButtons.None);
        PlayRewardSound(rewardSound);
        return box;
    }

    public static void PlayRewardSound(string rewardSound) => SoundEvents.onPostLocalSoundEvent?.Invoke(rewardSound);

    public override void SetData(object? data)
    {
        var rewards = ((RewardSummary)data!).SelectMany(kind => kind.Value.Select(thing => new UIMessageBoxRewardItemData(kind.Key, thing.Key, thing.Value))).ToList();
        visitText.Active = rewards.Exists(reward => Gift.Of(reward.type, reward.id).IsVisit);
        bool isList = rewards.Count > MostInGrid;
        (parentTransform.Active, loopScrollview.Owner.Active) = (!isList, isList);
        if (isList) ShowList(rewards);
        else (rows ??= new(originItem)).Fill(rewards, (row, reward) => row.Open(reward));
    }

    /// <summary>Bound to the button and to the area around the dialog.</summary>
    public void OnClickClose() => CloseSelf();

    void ShowList(List<UIMessageBoxRewardItemData> rewards)
    {
        UIMessageBoxRewardData.Instance.dataList = rewards;
        loopScrollview.totalItemCount = rewards.Count;
    }
}

public sealed record UIMessageBoxRewardItemData(string type, int id, int num);

/// <summary>What the list of the last large reward shows.</summary>
public sealed class UIMessageBoxRewardData : Singleton<UIMessageBoxRewardData>
{
    public List<UIMessageBoxRewardItemData> dataList = [];
}
