/*
 * Lets the player choose male or female and hands the choice to a callback on confirm. SetData
 * stores the value it opens with, and the selectSex setter keeps the current choice, lights its
 * side and enables the confirm button.
 */
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

public sealed class UIMessageBoxChangeSex : UIMessageBox
{
    public SceneObject maleLight = null!;
    public SceneObject femaleLight = null!;
    public UIButton confirmButton = null!;

    Action<int>? _changeSexCallBack;
    /// <summary>
    /// The value at opening and the one chosen now; the callback hears of the choice only if they
    /// differ.
    /// </summary>
    int _sex, _selectSex;

    int selectSex
    {
        set
        {
            _selectSex = value;
            (maleLight.Active, femaleLight.Active) = (value == (int)Sex.Male, value == (int)Sex.Female);
            confirmButton.Interactable = maleLight.Active || femaleLight.Active; // whoever hasn't chosen yet has nothing to confirm
        }
    }

    /// <param name="mChangeSexCallBack">Hears only of another choice than before.</param>
    public static UIMessageBoxChangeSex? Show(int sex, Action<int>? mChangeSexCallBack)
    {
        var box = Show<UIMessageBoxChangeSex>(null, null, sex, null, MessageBoxButtons.None);
        if (box is not null) box._changeSexCallBack = mChangeSexCallBack;
        return box;
    }

    /// <summary>
    /// Data that isn't an int counts as 0. Going through the setter makes lights and button match
    /// from the start.
    /// </summary>
    public override void SetData(object? data) => selectSex = _sex = data is int sex ? sex : 0;

    void OnClickMaleButton() => selectSex = (int)Sex.Male;

    void OnClickFemaleButton() => selectSex = (int)Sex.Female;

    void OnClickConfirm()
    {
        if (_selectSex != _sex) _changeSexCallBack?.Invoke(_selectSex);
        CloseSelf();
    }
}
