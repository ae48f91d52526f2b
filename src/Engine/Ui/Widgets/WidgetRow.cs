/*
 * Shows one made-up player for the index that OnUpdateItem receives. The number kept there is what
 * OnChosen later writes to the scene, so the index must come before a choice can count. Rows share
 * the choice through WidgetScene.ChosenRow.
 */
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>A row of the widgets' scene: one of 10,000 made-up players.</summary>
public sealed class WidgetRow : Component, IDynamicScrollViewItem
{
    static readonly (string Head, string Tone)[] looks = [("Rusk", "coral"), ("Mochi", "rose"), ("Plop", "mint"), ("Quiff", "sun"), ("Adun", "coral"), ("Shabao", "sky"), ("Bramble", "grape")];

    public UIImage head = null!;
    public UIText nameText = null!;
    public UIText noteText = null!;

    int number;

    WidgetScene Scene => Owner.GetInParents<WidgetScene>()!;

    public void OnUpdateItem(int index)
    {
        number = index + 1;
        // Looks repeat after seven: index 9 gives 9 % 7 = 2, so player 10 is the mint Plop.
        var (face, tone) = looks[index % looks.Length];
        (head.Sprite, head["tone"]) = ("heads/" + face, tone);
        nameText.Text = UITexts.Say($"Widgets_Player|{number}");
        noteText.Text = UITexts.Say(index % 3 == 0 ? "In a match" : "In the lobby");
        // The choice is read from the scene, so a row given another index doesn't keep the old
        // one's light.
        Get<ButtonToggle>()!.isOn = Scene.ChosenRow == number;
    }

    void OnChosen(bool isOn)
    {
        if (isOn) Scene.ChosenRow = number;
    }

    void OnClickInvite() => Scene.Echo(nameText.Text);
}
