using System.Numerics;
using Knockabout.Client.Views;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Cheers the player on for what they have just done.</summary>
partial class UIFight
{
    const int NoCheer = -1, Caught = 0, Charged = 1, Hurt = 2, Grown = 3;

    static readonly string[][] cheers =
    [
        ["Cheer_Wow", "Cheer_Chance", "Cheer_Gotcha"],
        ["Cheer_Free", "Cheer_Survive", "Cheer_JailBreaker"],
        ["Cheer_Brutal", "Cheer_Critical", "Cheer_Bravo"],
        ["Cheer_Bigger", "Cheer_Muscle", "Cheer_Grow"],
    ];

    public UIText _information = null!;

    int shownCheer = NoCheer;

    /// <summary>It tells more than a cheer, and stands where that would fly.</summary>
    static bool IsNewsInTheMiddle => UIViewManager.Instance.GetUIView(UINames.UIFightKillEvent) is UIFightKillEvent { IsInTheMiddle: true };

    void OnGrabberPlayer() => ResetInformation(Caught);

    void OnCauseDamage() => ResetInformation(Hurt);

    /// <summary>A cheer flies up and fades; one of the same kind has to wait until it is gone. Over a sleeper it would hide the way to wake, which only the last blow of waking may.</summary>
    void ResetInformation(int textIndex)
    {
        bool isFalling = LocalPlayer.Character?._interactionSystem.FallsOut == true; // to wake up then is no luck
        if (textIndex == shownCheer || IsNewsInTheMiddle || isFalling || isAsleep && textIndex != Charged) return;
        shownCheer = textIndex;
        _information.Text = UITexts.Say(Luck.Pick(cheers[textIndex]));
        var banner = _information.Owner;
        var group = StartAfresh(banner);
        _information.Rect.AnchoredPosition = new Vector2(0, 300);
        _information.Rect.MoveTo(new Vector2(0, 400), 0.5f).With(Easing.Linear);
        banner.ScaleTo(1.3f, 0.5f).With(Easing.BounceOut);
        group.FadeTo(0, 0.5f).With(Easing.CubicIn).Then(StopCheering);
    }

    void StopCheering() => (_information.Owner.Active, shownCheer) = (false, NoCheer);
}
