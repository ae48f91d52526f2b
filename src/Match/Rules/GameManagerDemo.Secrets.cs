using Knockabout.Data.Tables;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Match.Rules;

/// <summary>Odd moments that only the match itself can see. The trophies keep them secret until they happen.</summary>
public sealed partial class GameManagerDemo
{
    const double FirstMoments = 3, SameMoment = 1;

    /// <summary>When those who are out fell, in seconds since the bell.</summary>
    readonly Dictionary<string, double> falls = [];

    double bell;

    void BeginSecrets()
    {
        falls.Clear();
        bell = Clock.Time;
    }

    void NoteFall(HumanActor dead)
    {
        falls[dead.GetUID()] = Clock.Time - bell;
        if (Clock.Time - bell <= FirstMoments) GetCombatStatistics(dead.GetUID())?.Record.Secrets.Add("3s");
    }

    void NoteLastSecrets()
    {
        foreach (var actor in Actors) GetCombatStatistics(actor.GetUID())?.Record.Secrets.Add(LastSecrets(actor));
    }

    /// <summary>How somebody looks at the last bell.</summary>
    IEnumerable<string> LastSecrets(HumanActor actor)
    {
        if (HumanData.GetHumanController(GroupID, actor.GetUID())?.ContainStatus(BaseStatus.bsDancing) == true) yield return "Last";
        var friends = Actors.Where(other => other != actor && other.IsTeammateOf(actor)).ToArray();
        bool isWinner = winCamp != Camp.None && (Camp)actor.GetTeamID() == winCamp;
        if (isWinner && !actor.GetIsDead() && friends.Length > 0 && friends.All(friend => friend.GetIsDead())) yield return "LastStanding";
    }

    /// <summary>The match is over when the last rival has fallen, so whoever goes over the edge with them lands a moment later.</summary>
    void NoteTies()
    {
        foreach (var actor in Actors)
            if (FellWithTheLastRival(actor)) GetCombatStatistics(actor.GetUID())?.Record.Secrets.Add("Tie");
    }

    bool FellWithTheLastRival(HumanActor actor)
    {
        var rivals = Actors.Where(other => other != actor && !other.IsTeammateOf(actor)).ToArray();
        return rivals.Length > 0 && rivals.Append(actor).All(fallen => falls.ContainsKey(fallen.GetUID()))
            && Math.Abs(falls[actor.GetUID()] - rivals.Max(rival => falls[rival.GetUID()])) <= SameMoment;
    }
}
