using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Presentation;

namespace Knockabout.Client.Screens;

/// <summary>Opens a chest: the button, the lid, the gifts one by one, and all of them together.</summary>
public sealed class UIShopChestAnimationView : Component
{
    /// <summary>With the button that opens a chest from the bag, and the one for a bought chest.</summary>
    public SceneObject buttonArea = null!;
    public SceneObject continueBtn = null!;

    public UIShopChestOpenView openView = null!;
    public UIShopChestResultView resultView = null!;

    List<ChestItemData> dataList = [];
    long chestID;
    int openboxRemainNum;

    /// <summary>A chest from the bag, which the lobby still has to open.</summary>
    public void Open(long chestID, int itemID) => Begin(chestID, [], isBought: false);

    /// <summary>A bought one, whose gifts are known.</summary>
    public void Open(int itemID, List<ChestItemData> dataList) => Begin(0, dataList, isBought: true);

    public void Close() => Owner.Active = false;

    /// <summary>The lid is open.</summary>
    public void PlayOpenAnimation()
    {
        if (!Owner.IsActive || dataList.Count == 0) return;
        openboxRemainNum = dataList.Count - 1;
        UIEvents.OnShowChestNum?.Invoke(openboxRemainNum);
        openView.Open(dataList, () => UIEvents.OnShowChestNum?.Invoke(--openboxRemainNum), () =>
        {
            openView.Close();
            resultView.Open(dataList);
        });
    }

    void Begin(long id, List<ChestItemData> gifts, bool isBought)
    {
        (Owner.Active, chestID, dataList) = (true, id, gifts);
        (buttonArea.Active, continueBtn.Active) = (!isBought, isBought);
        openView.Close();
        resultView.Close();
    }

    void OnClickContinueBtn() => Lobby.Ask<OpenChestResponse>(this, new OpenChestRequest { Id = chestID }, answer =>
    {
        UIPlayerData.ChestData.OpenChest(chestID);
        dataList = ChestItemData.All(answer.SkinPiece, answer.Items);
        buttonArea.Active = false;
        Play();
    }, rewards: Told.Not);

    void OnClickButton()
    {
        continueBtn.Active = false;
        Play();
    }

    void Play()
    {
        UIEvents.OnOpenChest?.Invoke();
        CallAfter(1, () => SoundEvents.onPostLocalSoundEvent?.Invoke($"{SoundEvents.UISoundTypeEx.Play_UI_GetAward}"));
    }
}
