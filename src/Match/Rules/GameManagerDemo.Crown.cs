using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Presentation;

namespace Knockabout.Match.Rules;

/// <summary>The living player with the most kills wears a crown; on equal kills it stays where it is.</summary>
public sealed partial class GameManagerDemo
{
    const string CrownModel = "Party/Model/kral", Head = "Head";

    SceneObject? crown;
    string crownedUID = "";

    void PassCrown()
    {
        var leader = Actors.Where(a => !a.GetIsDead()).MaxBy(a => a.GetKillScore());
        if (leader is null || leader.GetKillScore() == 0) return;
        var holder = HumanData.GetPlayerData(crownedUID, GroupID);
        if (crown.Exists() && holder is not null && !holder.GetIsDead() && holder.GetKillScore() >= leader.GetKillScore()) return;

        crownedUID = leader.GetUID();
        crown?.Destroy();
        var body = HumanData.GetActorTransform(GroupID, crownedUID);
        crown = body is null ? null : EffectManager.Play(CrownModel, body.FindDeep(Head) ?? body);
    }
}
