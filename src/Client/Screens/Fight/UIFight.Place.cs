using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Presentation;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using static Knockabout.Match.Rules.GameManager;

namespace Knockabout.Client.Screens;

/// <summary>Tells whoever is out for good what they have reached, and lets them watch the others or go.</summary>
partial class UIFight
{
    public SceneObject _preResultObject = null!;
    public SceneObject ownObject = null!;
    public SceneObject placeObject = null!;
    public UIText _rank = null!;
    public UIText _kill = null!;
    public SceneObject levelObject = null!;
    public UIText _finalScore = null!;
    public UIText _addScore = null!;
    public SceneObject watchedObject = null!;
    public UIText watchedText = null!;
    public SceneObject watchButton = null!;
    public UIButton leaveButton = null!;
    public UIText leaveText = null!;

    /// <summary>Whoever was out before the end has seen what they get.</summary>
    bool isPlaceTold;

    HumanActor? watched;

    /// <summary>Whom the player looks at who is out for good, or only came to watch.</summary>
    internal HumanActor? Watched => _preResultObject.Active && watchedObject.Active ? watched : null;

    static HumanActor.MatchScore? OwnScore => HumanData.GetPlayerData(HumanData.currentPlayerUID, HumanData.currentPlayerGroupID)?.GetMatchScore();

    static int PlaceOf(HumanActor.MatchScore? score) => Math.Clamp(score?.deathRank ?? 1, 1, UISinglePlayerData.ScoreArray.Length);

    /// <summary>Also at the end, when nobody has anything left to do.</summary>
    static bool IsOutForGood(GameState state) => state is GameState.Spectator
        or GameState.CombatSpectatorAndCannotRevive or GameState.CombatSuddenDeathSpectatorAndCannotRevive or GameState.Result;

    void ShowPlace(GameState state, GameType type)
    {
        // From the falls before this one there was a way back.
        if (state == GameState.CombatSpectatorAndCannotRevive && !UIFightData.IsAudience) Notice("Fight_OutForGood");
        bool isOut = IsOutForGood(state), isRunning = state != GameState.Result;
        if (isOut && !isPlaceTold) FinalAnimation();
        if (isOut && isRunning && !_preResultObject.Active) UIGuard.ExpectSurprise(); // whoever hammered to wake up would leaf through the others, or leave
        if (isOut) _energyObject.Active = false;
        _preResultObject.Active = isOut;
        ownObject.Active = !UIFightData.IsAudience;
        placeObject.Active = !IsFromLobby || type == GameType.Point; // sides win or lose together, and the table has no places
        levelObject.Active = !IsFromLobby; // the lobby's matches don't count towards the party level
        watchButton.Active = isRunning;
        watchedObject.Active &= isRunning;
        leaveText.Text = UITexts.Say(isRunning ? "Fight_Leave" : "Fight_Continue");
    }

    void FinalAnimation()
    {
        isPlaceTold = true;
        // The place is settled by the very death that brought this up, later than the last score came in.
        int place = PlaceOf(OwnScore), gain = UISinglePlayerData.ScoreArray[place - 1], level = UISinglePlayerData.Level;
        _rank.Text = $"{place}";
        Count(0);
        Tween.Run(Owner, 2, Count);
        _addScore.Text = gain > 0 ? $"+{gain}" : $"{gain}";
        SwellAndFade(_addScore.Owner, 1);

        void Count(float part) => _finalScore.Text = $"{Math.Max((int)(level + gain * part), 0)}";
    }

    void NameWatched(HumanActor? actor)
    {
        watched = actor;
        heroObject.Active = watched is not null;
        watchedObject.Active = watched is not null && watchButton.Active;
        watchedText.Text = heroText.Text = UIUtilities.NameOf(watched?._userName ?? "");
    }

    /// <summary>Who is out looks at the others in turn.</summary>
    void OnWatchButtonClicked()
    {
        UISounds.Play(SoundEvents.UISoundType.Play_UI_Click_Button);
        var before = watched;
        UIEvents.OnChangeCameraTarget?.Invoke();
        if (watched == before) Notice("Fight_OnlyOne"); // the others may be back in a moment
    }
}
