/*
 * Fills a list from its template with one button per option and lays it against the drop-down that
 * asked for it. The template's own row serves the first option and is cloned for the rest. A
 * picked row hands its number to the drop-down, then the list destroys itself.
 */
using System.Numerics;
using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>The open list of a drop-down, over everything else. A click beside it closes it.</summary>
public sealed class UIChoices : Component
{
    const int MostRows = 7;

    public RectTransform panel = null!;
    public RectTransform list = null!;
    public UIButton row = null!;

    UIDropDown? asker;

    internal static UIChoices Show(UIDropDown asker)
    {
        var choices = Templates.Create("Screens/Common/Choices").Get<UIChoices>()!;
        choices.Fill(asker);
        return choices;
    }

    internal void Close()
    {
        // The drop-down keeps its reference to a list that is gone, and may close it again when it
        // is disabled.
        if (!this.Exists()) return;
        Owner.Destroy();
        asker!.Refresh();
    }

    void Fill(UIDropDown asker)
    {
        this.asker = asker;
        for (int i = 0; i < asker.Options.Count; i++)
        {
            // Each listener needs its own copy: the loop has a single i, which ends at
            // Options.Count.
            int choice = i;
            var next = i == 0 ? row : Templates.Clone(row.Owner, list.Owner).Get<UIButton>()!;
            next.Owner.GetInChildren<UIText>()!.Text = asker.Options[i];
            next.Get<UIGraphic>()!.On = i == asker.Value;
            next.Clicked += () => Choose(choice);
            if (i == asker.Value) UIFocus.Select(next);
        }
        PlaceBelow(asker.Get<RectTransform>()!);
    }

    /// <summary>Above it where the window ends too soon.</summary>
    void PlaceBelow(RectTransform box)
    {
        var corners = box.WorldCorners();
        float rowHeight = row.Get<RectTransform>()!.Size.Y + 4;
        panel.Size = new(box.Size.X, Math.Min(MostRows, asker!.Options.Count) * rowHeight + 32);
        // Height 0 is mid-screen: at a screen height of 1080 the lower edge is -540, so a box foot
        // at -400 and a panel of 164 reach -564, and the list goes above.
        bool isAbove = corners[0].Y - panel.Size.Y < -UIScreen.Size.Y / 2;
        panel.AnchorMin = panel.AnchorMax = new(0.5f);
        panel.Pivot = new(0, isAbove ? 0 : 1);
        panel.AnchoredPosition = isAbove ? new Vector2(corners[1].X, corners[1].Y + 6) : new(corners[0].X, corners[0].Y - 6);
    }

    void Choose(int choice)
    {
        asker!.Choose(choice);
        Close();
    }

    void OnClickBeside() => Close();
}
