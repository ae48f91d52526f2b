using System.Globalization;
using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>The seconds until a bomb goes off.</summary>
public sealed class UIBombPropHud : UIHudBase
{
    public UIText countdownText = null!;

    float secondsLeft;

    public override bool IsValid => base.IsValid && secondsLeft > 0;

    /// <summary>Not on the name of whoever holds it.</summary>
    public override Vector2 Room => Get<RectTransform>()!.Size * UIScreen.Scale;

    public void Count(float seconds) => secondsLeft = seconds;

    protected override void OnUpdate()
    {
        secondsLeft -= Clock.FrameTime;
        countdownText.Text = MathF.Ceiling(secondsLeft).ToString(CultureInfo.InvariantCulture);
    }
}
