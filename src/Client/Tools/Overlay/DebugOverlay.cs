using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tools;
using Knockabout.Engine.Ui;
using Knockabout.Match.Skills;
using Knockabout.Match.Tools;

namespace Knockabout.Client.Tools;

/// <summary>What lies over the picture for developers. F3 shows lines and times, F4 what touches what, where skills look for somebody, and where everybody is in a recorded match; until then it sleeps.</summary>
public sealed class DebugOverlay : Component
{
    public SceneObject panel = null!;
    public UIText helpText = null!, bodiesText = null!;

    DrawChildBoxCollider colliders = null!;
    DetectTypeGizmo volumes = null!;

    protected override void OnCreate()
    {
        Owner.KeepAcrossScenes();
        Owner.GetOrAdd<CanvasGroup>().blocksPointers = false;
        Owner.GetOrAdd<QGDebugManager>();
        Owner.GetOrAdd<LongLastingActionsDebugger>();
        Owner.GetOrAdd<NetworkGUIDebug>();
        Owner.GetOrAdd<SessionDebugger>();
        colliders = Owner.Add<DrawChildBoxCollider>(lines => (lines.everywhere, lines.Enabled) = (true, false));
        volumes = Owner.Add<DetectTypeGizmo>(lines => lines.Enabled = false);
    }

    /// <summary>Everything on it has woken up by now, and can be asked for.</summary>
    protected override void OnStart() => panel.Active = false;

    protected override void OnUpdate()
    {
        if (Devices.WasPressed(Key.F3))
        {
            panel.Active = !panel.Active;
            QGDebugManager.Instance.m_ShowHelp = true;
        }
        if (Devices.WasPressed(Key.F4)) bodiesText.Owner.Active = volumes.Enabled = colliders.Enabled = !colliders.Enabled;
        if (colliders.Enabled) bodiesText.Text = RigidbodiesDebug.Text;
        if (panel.Active) helpText.Owner.Active = QGDebugManager.Instance.m_ShowHelp;
    }
}
