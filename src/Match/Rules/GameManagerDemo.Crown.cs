using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Presentation;

namespace Knockabout.Match.Rules;

/// <summary>
/// The living player with the most kills wears a crown. On equal kills it stays where it is, but in matches for points it goes by the score board.
/// In the winners' picture the star of the match has it.
/// </summary>
public sealed partial class GameManagerDemo
{
    const string CrownModel = "Party/Model/kral", Head = "Head";

    SceneObject? crown;

    string crownedUID = "";

    /// <summary>On the body that they have now: the one before may still lie somewhere below.</summary>
    bool IsWorn => crown.Exists() && HumanData.GetActorTransform(GroupID, crownedUID) is { } body && crown.IsBelow(body);

    void PassCrown()
    {
        if (recentGameType == GameType.TeamBounty && !IsOver) return; // everybody would chase the crown, and not the star
        var star = IsOver ? Heroes.FirstOrDefault() : null;
        var leader = star ?? Actors.Where(a => !a.GetIsDead() && a.GetKillScore() > 0).Order(byKills).FirstOrDefault();
        if (leader is null) return;
        var holder = HumanData.GetPlayerData(crownedUID, GroupID);
        bool isLeading = star is not null || recentGameType == GameType.Point ? holder == leader : holder?.GetKillScore() >= leader.GetKillScore();
        if (IsWorn && holder is not null && !holder.GetIsDead() && isLeading) return;

        crownedUID = leader.GetUID();
        crown?.Destroy();
        var body = HumanData.GetActorTransform(GroupID, crownedUID);
        crown = body is null ? null : EffectManager.Play(CrownModel, body.FindDeep(Head) ?? body);
    }
}
