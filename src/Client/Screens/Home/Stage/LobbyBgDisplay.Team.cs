using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;

namespace Knockabout.Client.Screens;

/// <summary>The friends of a team see each other as they are dressed.</summary>
public sealed partial class LobbyBgDisplay
{
    /// <summary>Who stands there, in what.</summary>
    readonly Dictionary<SceneObject, (string Account, int Puppet, PuppetSkinView? Skins)> team = [];

    /// <summary>Whoever hasn't changed goes on with what they are doing.</summary>
    void ShowTeam(IReadOnlyList<TeamMemberView?> members)
    {
        if (place.Set != teamSet) GoTo(teamSet);
        foreach (var (root, member) in teamSet.friendRoots.Zip(members))
        {
            var now = member is null ? default : (member.Account, member.PuppetId, member.SkinView);
            if (team.GetValueOrDefault(root).Equals(now)) continue; // messages are equal by what they say
            team[root] = now;
            Clear(root);
            if (member is not null) Put(root, member.PuppetId, Clothes.PuppetSkinViewToFullSkinDic(member.SkinView))?.SetNpcStatus("born");
        }
    }
}
