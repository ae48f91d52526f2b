using System.Numerics;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>Lets the top bar of a full screen slide in from above.</summary>
public sealed class UIFullScreenWindowAnimation : UIViewAnimation
{
    const float Height = 140;

    protected override float Seconds => 0.5f;

    public override void Init() => Bar.AnchoredPosition += new Vector2(0, Height);

    public override void Play() => Bar.MoveTo(Bar.AnchoredPosition - new Vector2(0, Height), Seconds).InRealTime();

    RectTransform Bar => Target.Get<RectTransform>()!;
}
