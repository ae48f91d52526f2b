/*
 * Fills one row of the list that UIFightScore shows when the match isn't for points. The row holds
 * two sets of columns, and the match type decides which is visible. Both are written on every
 * call, so a row used again for another player or match type keeps no old numbers.
 */
using System.Globalization;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>A player in the list of a team match.</summary>
public sealed class UIFightScoreInfo : Component
{
    public UIText _usernameText = null!;
    public SceneObject _teamNormal = null!;
    public SceneObject _teamFootball = null!;
    public UIText _killText = null!;
    public UIText _cooperateText = null!;
    public UIText _dieText = null!;
    public UIText _footballScoreText = null!;
    public UIText _footballOwnScoreText = null!;

    public void SetInformation(HumanActor.MatchScore score)
    {
        bool isFootball = UIFightData.RecentGameType == GameManager.GameType.TeamFootBallMatch;
        (_teamNormal.Active, _teamFootball.Active) = (!isFootball, isFootball);
        _usernameText.Text = UIUtilities.NameOf(score.userName);
        // One value feeds both layouts; in football, UIFightScore adds deathScore to the other
        // side's total.
        _killText.Text = _footballScoreText.Text = Number(score.killScore);
        _cooperateText.Text = Number(score.coopKillScore);
        _dieText.Text = _footballOwnScoreText.Text = Number(score.deathScore);
        var ink = FightColours.InkOf(HumanData.GetPlayerData(score.playerUID, HumanData.currentPlayerGroupID));
        foreach (var text in (UIText[])[_usernameText, _killText, _cooperateText, _dieText, _footballScoreText, _footballOwnScoreText]) text["tone"] = ink;
    }

    /// <summary>
    /// Negative counts show as 0, just as UIFightScore leaves them out of its sums: -1 gives 0, 4
    /// stays 4.
    /// </summary>
    static string Number(int value) => Math.Max(value, 0).ToString(CultureInfo.InvariantCulture);
}
