using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Presentation;

namespace Knockabout.Match.Rules;

/// <summary>The living player with the most kills wears a crown. On equal kills it stays where it is, but in matches for points it goes by the score board.</summary>
public sealed partial class GameManagerDemo
{
    const string CrownModel = "Party/Model/kral", Head = "Head";

    SceneObject? crown;

    public string CrownedUID { get; private set; } = "";

    void PassCrown()
    {
        var leader = Actors.Where(a => !a.GetIsDead()).Order(byKills).FirstOrDefault();
        if (leader is null || leader.GetKillScore() == 0) return;
        var holder = HumanData.GetPlayerData(CrownedUID, GroupID);
        bool isLeading = recentGameType == GameType.Point ? holder == leader : holder?.GetKillScore() >= leader.GetKillScore();
        if (crown.Exists() && holder is not null && !holder.GetIsDead() && isLeading) return;

        CrownedUID = leader.GetUID();
        crown?.Destroy();
        var body = HumanData.GetActorTransform(GroupID, CrownedUID);
        crown = body is null ? null : EffectManager.Play(CrownModel, body.FindDeep(Head) ?? body);
    }
}
