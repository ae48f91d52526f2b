using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tools;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Tools;

/// <summary>Names the players of a match elsewhere with the short numbers by which its messages call them.</summary>
public sealed class SessionDebugger : Component
{
    protected override void OnUpdate()
    {
        if (Bout.Current.Kind != MatchKind.Online || !QGGUI.Wants(QGGUI.Group.Default)) return;
        foreach (var (uid, cid) in Bout.Current.Numbers) QGGUI.Instance.AddTextU($"{cid}: {UIFightData.GetBattleInitView(uid)?.RoleName} ({uid})", Colour.White, 0);
    }
}
