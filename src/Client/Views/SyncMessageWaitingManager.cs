using System.Numerics;
using Knockabout.Client.Stores;
using Knockabout.Data.Helpers;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Ui;

namespace Knockabout.Client.Views;

/// <summary>
/// Keeps the player's hands off the screens while the lobby owes an answer: unseen at first, then dark with a turning pinwheel.
/// It never blocks for good.
/// </summary>
public sealed class SyncMessageWaitingManager : Component
{
    const float PatientDelay = 0.5f, GiveUp = 15;

    static SyncMessageWaitingManager? m_instance;

    public enum ViewType { WaitingSyncMessage, Disconnect, WaitingSyncMessageImmediately, DisconnectImmediately }

    public CanvasGroup waitingClearMask = null!;
    public CanvasGroup waitingDarkMask = null!;
    public SceneObject waitingIcon = null!;
    public UIText waitingText = null!;

    /// <summary>Degrees a second about x, y and z.</summary>
    public Vector3 rotateSpeed;

    readonly List<string> awaited = [];
    Dictionary<string, string> answers = [];
    float waitingTime = PatientDelay;
    double? openedAt;
    bool isLinkDown;

    /// <summary>The one overlay. It outlives every change of scene.</summary>
    public static SyncMessageWaitingManager Instance => m_instance.Exists() ? m_instance : m_instance = Load();

    public bool IsOpen => waitingClearMask.blocksPointers;

    /// <summary>Closes it, and learns which requests have to be answered before the player may go on.</summary>
    public void Init()
    {
        CloseView(clearAll: false);
        answers = Util.ReadContent<Dictionary<string, string>>("StaticData/SyncMessages");
        UIEvents.OnSendSyncMessage -= OnSendSyncMessage;
        UIEvents.OnSendSyncMessage += OnSendSyncMessage;
        UIEvents.OnGetSyncMessage -= OnGetSyncMessage;
        UIEvents.OnGetSyncMessage += OnGetSyncMessage;
    }

    public void OpenView(ViewType type)
    {
        if (!Enum.IsDefined(type)) return;
        waitingTime = type is ViewType.WaitingSyncMessage or ViewType.Disconnect ? PatientDelay : 0;
        if (type is ViewType.Disconnect or ViewType.DisconnectImmediately) OpenDisconnectView();
        else OpenSyncMessageView();
    }

    public void OpenSyncMessageView()
    {
        waitingClearMask.blocksPointers = true;
        waitingText.Text = UITexts.Say("Common_Waiting"); // the overlay outlives a change of the language
        openedAt = Clock.RealTime;
    }

    /// <summary>Stays until whoever restores the connection closes it.</summary>
    public void OpenDisconnectView()
    {
        isLinkDown = true;
        OpenSyncMessageView();
    }

    public void CloseView(bool clearAll)
    {
        waitingClearMask.blocksPointers = waitingDarkMask.blocksPointers = false;
        waitingDarkMask.Alpha = 0;
        openedAt = null;
        isLinkDown = false;
        if (clearAll) awaited.Clear();
    }

    public void OnSendSyncMessage(string messageType)
    {
        if (!answers.TryGetValue(messageType, out var answer)) return;
        OpenView(ViewType.WaitingSyncMessage);
        awaited.Add(answer);
    }

    /// <summary>One entry may name several answers, of which any will do.</summary>
    public void OnGetSyncMessage(string messageType)
    {
        if (awaited.RemoveAll(answer => answer.Contains(messageType)) > 0 && awaited.Count == 0) CloseView(clearAll: false);
    }

    protected override void OnUpdate()
    {
        if (openedAt is not { } start || !IsOpen) return;
        double waited = Clock.RealTime - start;
        if (waited <= waitingTime) return;
        waitingIcon.LocalAngles += rotateSpeed * Clock.Step;
        waitingDarkMask.Alpha = 1;
        if (waited > GiveUp && awaited.Count > 0 && !isLinkDown) StopWaiting();
    }

    static SyncMessageWaitingManager Load()
    {
        if (SceneTree.FindAny<SyncMessageWaitingManager>() is { } found) return found;
        var made = UITemplates.Create("Canvas - Waiting")!;
        made.KeepAcrossScenes();
        var overlay = made.Get<SyncMessageWaitingManager>()!;
        overlay.CloseView(clearAll: true);
        return overlay;
    }

    void StopWaiting()
    {
        Log.Error($"The lobby never sent {string.Join(", ", awaited)}");
        CloseView(clearAll: true);
        UIMessageBoxToast.Show("View_NoAnswer");
    }
}
