using Knockabout.Client.Stores;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>A party game to choose; those that are closed now show a padlock.</summary>
public sealed class UIEntertainmentItemButton : ButtonToggle
{
    const string Padlock = "Lock";

    public UIText _name = null!;

    /// <summary>Friends would agree on a second to press Play, or wait for an invitation in vain.</summary>
    public UIText _company = null!;

    public UIImage _icon = null!;
    public SceneObject _tagImage = null!;
    public UIText _tagText = null!;

    public SubEntertainmentView Data { get; private set; } = new();

    public void SetInformation(SubEntertainmentView view, bool isOpen)
    {
        Data = view;
        _tagImage.Active = view.Tag != "";
        _tagText.Text = view.Tag;
        if (EntertainmentStaticData.GetEntertainmentByID(view.Id) is not { } row) return;
        _company.Text = UITexts.Say(view.IsTeam ? "Party_InTeam" : "Party_EachAlone");
        (_name.Text, _icon.Sprite) = (UITexts.Say(row.name), isOpen ? row.icon.Split(',')[0] : Padlock);
    }

    void OnSelectedButton(bool isOn)
    {
        if (isOn) UIEvents.OnEntertainmentTypeChanged?.Invoke(Data.Id);
    }
}
