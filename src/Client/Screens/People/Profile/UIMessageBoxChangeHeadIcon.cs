/*
 * Lets the player pick a portrait and a frame, previews the pair and hands both to a callback on
 * confirm. The choice lives in newHeadIcon and newHeadFrame, which AfterOpen takes from the
 * player's data; the stores aren't written here. Setting currentBoxType refills the list and
 * reveals the chosen row, and a click on a row goes through OnSelectThis back to Refresh.
 */
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Faces and the frames around them; those that the player hasn't earned yet can only be looked at.</summary>
public sealed class UIMessageBoxChangeHeadIcon : UIMessageBox
{
    enum BoxTypes { HeadIcon, HeadFrame }

    /// <summary>By <see cref="BoxTypes"/>.</summary>
    public ButtonToggle[] boxTypeToggle = [];
    public UIHeadIcon currentHeadIcon = null!;
    public UIMessageBoxChangeHeadIconItem originalItem = null!;

    UIRows<UIMessageBoxChangeHeadIconItem>? itemList;
    BoxTypes _currentBoxType;
    string newHeadIcon = "", newHeadFrame = "";
    Action<string, string>? onChangeConfirm;

    static UIPlayerBaseData Player => UIPlayerData.BaseData;

    BoxTypes currentBoxType
    {
        set
        {
            _currentBoxType = value;
            Refresh();
            // Needs Refresh before it, which makes the list on first use and fills the rows to
            // search.
            itemList!.Reveal(item => item.ID == (value == BoxTypes.HeadIcon ? newHeadIcon : newHeadFrame));
        }
    }

    /// <param name="mOnChangeConfirm">Gets the face and the frame.</param>
    public static UIMessageBoxChangeHeadIcon? Show(Action<string, string>? mOnChangeConfirm)
    {
        var box = Show<UIMessageBoxChangeHeadIcon>(null, null, null, null, MessageBoxButtons.None);
        if (box is not null) box.onChangeConfirm = mOnChangeConfirm;
        return box;
    }

    public override void AfterOpen()
    {
        (newHeadIcon, newHeadFrame) = (Player.UserIcon, Player.UserFrame);
        boxTypeToggle[(int)BoxTypes.HeadIcon].isOn = true;
        // The setter doesn't skip an unchanged value, so the list is filled here even though
        // HeadIcon is the starting value of the field.
        currentBoxType = BoxTypes.HeadIcon;
    }

    /// <summary>Each face wears the chosen frame, each frame goes around the chosen face.</summary>
    void Refresh()
    {
        currentHeadIcon.SetHeadIcon(newHeadIcon, newHeadFrame);
        itemList ??= new(originalItem);
        if (_currentBoxType == BoxTypes.HeadIcon)
            itemList.Fill(PortraitStaticData.Instance.Data, (item, row) => item.Open($"{row.ID}", $"{row.ID}", newHeadFrame, Player.PortraitList.Contains(row.ID), OnSelectThis));
        else
            itemList.Fill(PortraitFrameStaticData.Instance.Data, (item, row) => item.Open($"{row.ID}", newHeadIcon, $"{row.ID}", Player.PortraitFrameList.Contains(row.ID), OnSelectThis));
    }

    void OnHeadIconToggleValueChanged(bool isOn)
    {
        if (isOn) currentBoxType = BoxTypes.HeadIcon;
    }

    void OnHeadFrameToggleValueChanged(bool isOn)
    {
        if (isOn) currentBoxType = BoxTypes.HeadFrame;
    }

    void OnSelectThis(string id)
    {
        // Only the half on show changes. Portrait 12 picked first and frame 5 after it are
        // confirmed together as "12" and "5".
        if (_currentBoxType == BoxTypes.HeadIcon) newHeadIcon = id;
        else newHeadFrame = id;
        Refresh();
    }

    void OnClickConfirm()
    {
        // Called even when nothing was changed; the receiver gets the present pair then.
        onChangeConfirm?.Invoke(newHeadIcon, newHeadFrame);
        CloseSelf();
    }
}
