/*
 * Draws one province in the scrolling list of UIMessageBoxProvince and reports a click to that
 * dialog, which holds the rows and the chosen code.
 */
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

public sealed class UIMessageBoxProvinceItem : Component, IDynamicScrollViewItem
{
    public UIText provinceName = null!;
    public UIText provinceNameLight = null!;
    public SceneObject lightGo = null!;

    int _pcode;

    UIMessageBoxProvince Dialog => Owner.GetInParents<UIMessageBoxProvince>()!;

    public void OnUpdateItem(int index)
    {
        var row = Dialog.Provinces[index];
        // Kept for OnClick, and overwritten whenever the item is given another index.
        _pcode = row.rankingSubtype;
        provinceName.Text = provinceNameLight.Text = UITexts.Say(row.rankingName);
        lightGo.Active = _pcode == Dialog._pcode;
    }

    void OnClick() => Dialog.OnSelectThis(_pcode);
}
