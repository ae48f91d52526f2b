using System.Globalization;
using Knockabout.Client.Views;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Rules;

namespace Knockabout.Client.Screens;

/// <summary>Somebody's place in a party for one, with a level that counts up or down to where it belongs.</summary>
public sealed class BalanceItem : Component
{
    const float LevelsPerSecond = 30, SecondsToGrow = 2, SecondsToStay = 0.5f;

    public UIText Rank = null!;
    public UIImage Icon = null!;
    public UIText Name = null!;
    public UIText Level = null!;
    public UIText AddLevel = null!;

    float level;
    int target;

    /// <param name="place">From 0.</param>
    /// <param name="before">The level with which the match began.</param>
    public void Show(int place, string name, string flag, int before, bool isMe)
    {
        int gain = UISinglePlayerData.ScoreArray[place];
        (level, target) = (before, Math.Max(before + gain, 0));
        Rank.Text = (place + 1).ToString(CultureInfo.InvariantCulture);
        Name.Text = isMe ? ChatText.Plain(name) : UIUtilities.NameOf(name); // the own one was typed
        (Icon.Sprite, Icon.Owner.Active) = (flag, flag != "");
        Name.Get<UIGraphic>()!["tone"] = Level.Get<UIGraphic>()!["tone"] = isMe ? "sun" : "cream";
        AddLevel.Text = gain > 0 ? $"+{gain}" : gain.ToString(CultureInfo.InvariantCulture);
        AddLevel.Owner.LocalScale = default;
        AddLevel.Owner.ScaleTo(1, SecondsToGrow).Then(() => CallAfter(SecondsToStay, () => AddLevel.Owner.Active = false));
    }

    protected override void OnUpdate()
    {
        float step = LevelsPerSecond * Clock.FrameTime;
        level += Math.Clamp(target - level, -step, step);
        Level.Text = ((int)MathF.Round(level)).ToString(CultureInfo.InvariantCulture);
    }
}
