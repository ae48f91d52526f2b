using System.Globalization;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tools;
using Knockabout.Match.Actor;
using Knockabout.Match.Net;

namespace Knockabout.Client.Tools;

/// <summary>Names what the player's own puppet does and suffers, with the seconds left: why it is stuck.</summary>
public sealed class LongLastingActionsDebugger : QGSingleton<LongLastingActionsDebugger>
{
    static readonly Colour ink = Colour.Rgb(0xFFC93C);

    public bool showGUI = true;

    protected override void OnUpdate()
    {
        if (!showGUI || !QGGUI.Wants(QGGUI.Group.Default)) return;
        if (HumanData.GetHumanController(HumanData.currentPlayerGroupID, HumanData.currentPlayerUID) is not { } puppet) return;
        foreach (var status in puppet.Statuses)
            QGGUI.Instance.AddTextU(status.duration > 0 ? string.Create(CultureInfo.InvariantCulture, $"{status.targetStatus} {status.duration:f1} s") : status.targetStatus.ToString(), ink, 0);
        foreach (var status in GameNetworkManager.Current?.Client?.OtherStatuses ?? []) QGGUI.Instance.AddTextU(status.ToString(), ink, 0);
    }
}
