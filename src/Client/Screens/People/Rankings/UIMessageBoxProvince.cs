using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The provinces that have a ranking of their own.</summary>
public sealed class UIMessageBoxProvince : UIMessageBox
{
    public DynamicScrollView loopScrollView = null!;
    public UIText selectedText = null!;
    public UIButton leaveButton = null!;

    Action<int>? onChangeConfirm;

    public List<Ranking> Provinces { get; } = RankingStaticData.GetAreaRankingList();

    /// <summary>The code of the one that was chosen before.</summary>
    public int _pcode { get; private set; }

    /// <param name="why">For whoever hasn't asked for it.</param>
    public static UIMessageBoxProvince? Show(int Pcode, Action<int>? mOnChangeConfirm, string? why = null)
    {
        var box = Show<UIMessageBoxProvince>(null, null, Pcode, null, MessageBoxButtons.None);
        if (box is null) return null;
        box.onChangeConfirm = mOnChangeConfirm;
        if (why is null) return box;
        box.selectedText.Text = UITexts.Say(why);
        UIFocus.Select(box.leaveButton); // whoever shakes with a button still presses it, and would live in the first province
        return box;
    }

    public override void SetData(object? data)
    {
        _pcode = data is int code ? code : 0;
        bool mayHaveOne = _pcode == CityList.Elsewhere && !Whereabouts.IsKnown;
        selectedText.Text = mayHaveOne ? UITexts.Say("Province_Own") : SayWhichIsChosen();
        loopScrollView.totalItemCount = Provinces.Count;
        loopScrollView.Refresh();
    }

    /// <summary>Whoever looks around elsewhere finds their way home.</summary>
    string SayWhichIsChosen()
    {
        int home = UIPlayerData.BaseData.Pcode;
        return home == _pcode || home is 0 or CityList.Elsewhere ? NameOf(_pcode) + UITexts.Say("Code_Selected") : UIUtilities.Say("Code_SelectedOther", NameOf(_pcode), NameOf(home));
    }

    static string NameOf(int pcode) => UITexts.Say(RankingStaticData.GetRankingByAreaCode(pcode)?.rankingName ?? "");

    public void OnSelectThis(int pcode)
    {
        onChangeConfirm?.Invoke(pcode);
        CloseSelf();
    }

    void OnClickClose() => CloseSelf();
}
