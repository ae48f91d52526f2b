using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tools;
using Knockabout.Match.Actor;

namespace Knockabout.Client.Tools;

/// <summary>Says which match this is, and how many play in it.</summary>
public sealed class NetworkGUIDebug : Component
{
    protected override void OnUpdate()
    {
        if (!QGGUI.Wants(QGGUI.Group.Default) || HumanData.GetPlayers(HumanData.currentPlayerGroupID) is not { Count: > 0 } players) return;
        QGGUI.Instance.AddTextU($"groupID : {HumanData.currentPlayerGroupID} Players Count: {players.Count}", Colour.White, 0);
    }
}
