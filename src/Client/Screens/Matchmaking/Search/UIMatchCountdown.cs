using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>Counts how long the player has been waiting for rivals.</summary>
public sealed class UIMatchCountdown : UIView
{
    const int LongestGuess = 90;

    /// <summary>Seconds in which the press that began the search can't end it by being one too many.</summary>
    const float Grace = 1;

    public UIText _totalCountdownText = null!;
    public UIText _countdownText = null!;
    public UIButton _closeButton = null!;

    /// <summary>Who it could be: they change until somebody is found.</summary>
    public UIImage[] rivals = [];

    float _startTime;
    double lastLook;

    int Waited => (int)((float)Clock.RealTime - _startTime);

    public override void BeforeOpen()
    {
        _startTime = (float)Clock.RealTime - UIFightPrepareData.MatchWaitTime;
        _closeButton.Interactable = false;
        _totalCountdownText.Text = Guess();
        ShowTime();
    }

    /// <summary>First the ways on and back, then what there is to see meanwhile.</summary>
    protected override void OnUpdate()
    {
        if (!_closeButton.Interactable && (float)Clock.RealTime - _startTime >= Grace) _closeButton.Interactable = true;
        if (LocalMatch.IsOn && Waited >= LocalMatch.SearchSeconds && !UIMessageReceiver.IsAsked) LocalMatch.GoOn(LocalMatch.FindRivals);
        ShowTime();
        LookAround();
    }

    void OnCloseButtonClicked()
    {
        if (LocalMatch.IsOn) LocalMatch.Cancel();
        else FlowScreens.Ask(new CancelMatchRequest());
    }

    void LookAround()
    {
        const double interval = 0.6;
        if (Clock.RealTime - lastLook < interval) return;
        lastLook = Clock.RealTime;
        Luck.Pick(rivals).Sprite = Luck.Pick(RoleStaticData.RoleList).roleIcon;
    }

    void ShowTime() => _countdownText.Text = UIUtilities.GetTime(Waited);

    /// <summary>Beyond a minute and a half nobody knows.</summary>
    static string Guess()
    {
        int guess = UIFightPrepareData.MatchGuessWaitTime, shown = Math.Clamp(guess, 1, LongestGuess);
        UIFightPrepareData.MatchGuessWaitTime = shown;
        return (shown == guess ? "" : UITexts.Say("Match_013")) + UIUtilities.GetTime(shown);
    }
}
