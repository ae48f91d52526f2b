/*
 * Fills one row of the points list for UIFightScore, which clones the rows and passes a rank
 * counted from 1 in the full list, even when it shows only part of it.
 */
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;
using Knockabout.Match.Actor;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Screens;

/// <summary>A player in the list of a match for points.</summary>
public sealed class UIFightPointScoreInfo : Component
{
    public UIText _rank = null!;
    public UIText _name = null!;
    public UIText _kill = null!;

    public void SetInformation(int rank, HumanActor.MatchScore score)
    {
        _rank.Text = $"{rank}";
        _name.Text = UIUtilities.NameOf(score.userName);
        int goal = UIFightData.ScoreGoal, points = Math.Max(score.killScore, 0);
        // With a goal of 10, 12 points read 10/10; with a goal of 0 nothing caps them.
        _kill.Text = $"{(goal > 0 ? Math.Min(points, goal) : points)}/{goal}"; // a treasure is worth several
        _rank["tone"] = _name["tone"] = _kill["tone"] = FightColours.InkOf(HumanData.GetPlayerData(score.playerUID, HumanData.currentPlayerGroupID));
    }
}
