using System.Numerics;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>Tells what a thing is while it is held down, or for a moment after a click. There is one, over everything else.</summary>
public sealed class UIMessageTip : Component
{
    static UIMessageTip? m_instance;

    public RectTransform rect = null!;
    public UISpecialIcon icon = null!;
    public UIText nameText = null!;
    public UIText typeText = null!;
    public SceneObject ownCountObj = null!;
    public UIText ownCount = null!;
    public UIText description = null!;
    public SceneObject getWayObj = null!;
    public UIText getWay = null!;

    bool isOn;

    /// <summary>What was clicked, when nobody holds it; and until when the tip stays.</summary>
    Component? clicked;
    double goesAt;

    public static UIMessageTip Instance => m_instance.Exists() ? m_instance : m_instance = UITemplates.Create(UINames.UIMessageTip)!.Get<UIMessageTip>()!;

    public static new bool IsOn => m_instance.Exists() && m_instance.isOn;

    /// <summary>Somebody has their finger on what it tells of.</summary>
    public static bool IsHeldOpen => IsOn && m_instance!.clicked is null;

    /// <summary>It was clicked, and the tip still stands there.</summary>
    public static bool IsAbout(Component thing) => IsOn && m_instance!.clicked == thing;

    /// <param name="viewportPoint">From 0 to 1, from the lower left.</param>
    public static UIMessageTip Show(Vector2 viewportPoint, int quality, string tipIcon, bool isPiece, string tipName, string tipType, string tipOwnCount, string tipDescription, string gainMethods)
    {
        var tip = Instance;
        tip.icon.SetIcon(quality, tipIcon, isPiece);
        Say(tip.nameText, tip.nameText.Owner, tipName);
        Say(tip.typeText, tip.typeText.Owner, tipType);
        Say(tip.ownCount, tip.ownCountObj, tipOwnCount);
        Say(tip.description, tip.description.Owner, tipDescription);
        Say(tip.getWay, tip.getWayObj, gainMethods);
        tip.Owner.Active = true;
        (tip.isOn, tip.clicked) = (true, null);
        tip.Place(viewportPoint);
        return tip;
    }

    public static void Close()
    {
        Instance.isOn = false;
        Instance.Owner.Active = false;
    }

    /// <summary>It doesn't outlive the thing that it tells of.</summary>
    public void GoAfter(float seconds, Component thing) => (clicked, goesAt) = (thing, Clock.RealTime + seconds);

    /// <summary>It may lie over the very thing that it is about, which has to stay in reach of finger and keys.</summary>
    protected override void OnCreate() => Owner.GetOrAdd<CanvasGroup>().blocksPointers = false;

    protected override void OnUpdate()
    {
        if (clicked is not null && (Clock.RealTime > goesAt || !clicked.IsOn)) Close();
    }

    static void Say(UIText text, SceneObject row, string words)
    {
        text.Text = words;
        row.Active = words != "";
    }

    /// <summary>Opens from the point towards the middle of the screen, and never beyond its edge.</summary>
    void Place(Vector2 point)
    {
        rect.Pivot = new(point.X > 0.5f ? 1 : 0, point.Y > 0.5f ? 1 : 0);
        rect.AnchorMin = rect.AnchorMax = point;
        float room = UIScreen.Size.X * (point.X > 0.5f ? point.X : 1 - point.X);
        float overflow = Math.Max(0, rect.Size.X - room);
        rect.AnchoredPosition = new(point.X > 0.5f ? overflow : -overflow, 0);
    }
}
