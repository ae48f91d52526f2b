using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Screens;

/// <summary>Opens a chest: the button, the lid, the gifts one by one, and all of them together.</summary>
public sealed class UIShopChestAnimationView : Component
{
    /// <summary>With the button that opens a chest from the bag, and the one for a bought chest.</summary>
    public SceneObject buttonArea = null!;
    public SceneObject continueBtn = null!;

    /// <summary>How many gifts the chest still holds.</summary>
    public SceneObject remain = null!;
    public UIText remainText = null!;

    public UIShopChestOpenView openView = null!;
    public UIShopChestResultView resultView = null!;

    List<ChestItemData> dataList = [];
    long chestID;
    int openboxRemainNum;

    /// <summary>A chest from the bag, which the lobby still has to open.</summary>
    public void Open(long chestID) => Begin(chestID, [], isBought: false);

    /// <summary>A bought one, whose gifts are known.</summary>
    public void Open(List<ChestItemData> dataList) => Begin(0, dataList, isBought: true);

    public void Close() => Owner.Active = false;

    /// <summary>The lid is open.</summary>
    public void PlayOpenAnimation()
    {
        if (!Owner.IsActive || dataList.Count == 0) return;
        ShowRemaining(dataList.Count - 1);
        openView.Open(dataList, () => ShowRemaining(openboxRemainNum - 1), () =>
        {
            ShowRemaining(-1);
            openView.Close();
            resultView.Open(dataList);
        });
    }

    void Begin(long id, List<ChestItemData> gifts, bool isBought)
    {
        (Owner.Active, chestID, dataList) = (true, id, gifts);
        (buttonArea.Active, continueBtn.Active) = (!isBought, isBought);
        ShowRemaining(-1);
        openView.Close();
        resultView.Close();
    }

    /// <param name="count">Less than none while the chest isn't open.</param>
    void ShowRemaining(int count)
    {
        openboxRemainNum = count;
        (remain.Active, remainText.Text) = (count >= 0, $"×{count}");
        UIEvents.OnShowChestNum.RaiseAll(count);
    }

    /// <summary>A chest that the lobby doesn't open, or has opened while the line was cut, isn't waited for.</summary>
    void OnClickContinueBtn() => Lobby.Ask<OpenChestResponse>(this, new OpenChestRequest { Id = chestID }, answer =>
    {
        dataList = ChestItemData.All(answer.SkinPiece, answer.Items);
        buttonArea.Active = false;
        Play();
    }, () =>
    {
        if (dataList.Count == 0) UIShopChestDetail.GoBack();
    }, Told.ByScreen, learn: _ => UIPlayerData.ChestData.OpenChest(chestID));

    void OnClickButton()
    {
        continueBtn.Active = false;
        Play();
    }

    void Play()
    {
        UIEvents.OnOpenChest.RaiseAll();
        CallAfter(1, () => SoundEvents.onPostLocalSoundEvent?.Invoke($"{SoundEvents.UISoundTypeEx.Play_UI_GetAward}"));
    }
}
