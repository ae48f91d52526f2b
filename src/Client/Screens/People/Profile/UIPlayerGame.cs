/*
 * Switches between a player's figures and their last matches. The gameView setter shows one of the
 * two subviews and opens it, which asks the lobby for its data. While enabled, the page also
 * listens for reconnects and then asks again for what is on show.
 */
using Knockabout.Client.Link;
using Knockabout.Client.Views;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Screens;

/// <summary>How somebody fights: figures, and the last matches.</summary>
public sealed class UIPlayerGame : UISubView
{
    enum GameViewNames { None, Detail, Record }

    /// <summary>By <see cref="GameViewNames"/>.</summary>
    public ButtonToggle?[] buttonToggles = [];
    public UIPlayerGameDetail gameDetailView = null!;
    public UIPlayerGameRecord gameRecordView = null!;

    GameViewNames _gameView;

    GameViewNames gameView
    {
        set
        {
            // A second signal for the same page ends here and doesn't ask the lobby again.
            if (value == _gameView) return;
            _gameView = value;
            gameDetailView.Owner.Active = value == GameViewNames.Detail;
            gameRecordView.Owner.Active = value == GameViewNames.Record;
            if (value == GameViewNames.Detail) gameDetailView.Open();
            if (value == GameViewNames.Record) gameRecordView.Open();
        }
    }

    protected override void OnEnable() => Lobby.Listen<ReconnectResponse>(OnReconnected);

    protected override void OnDisable() => Lobby.Ignore<ReconnectResponse>(OnReconnected);

    /// <summary>Always with the figures first.</summary>
    public void Open()
    {
        Owner.Active = true;
        // Hides both pages and resets the value. Without it, opening again on Detail would count
        // as unchanged and load nothing.
        gameView = GameViewNames.None;
        buttonToggles[(int)GameViewNames.Detail]!.isOn = true;
        // Does nothing if the toggle has led here already, and opens the page if it hasn't.
        gameView = GameViewNames.Detail;
    }

    /// <summary>What was asked for just before the line broke never comes.</summary>
    void OnReconnected(ReconnectResponse answer)
    {
        // Ask and not Open, so what is on the screen stays until the answer comes.
        if (_gameView == GameViewNames.Detail) gameDetailView.Ask();
        else gameRecordView.Ask();
    }

    void OnClickDetailBtn() => gameView = GameViewNames.Detail;

    void OnClickRecordBtn() => gameView = GameViewNames.Record;
}
