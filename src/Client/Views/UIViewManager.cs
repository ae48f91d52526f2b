using System.Collections;
using Knockabout.Client.Stores;
using Knockabout.Data.Texts;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Engine.Ui;
using Knockabout.Match.Events;

namespace Knockabout.Client.Views;

/// <summary>Opens, hides and closes every view, each once under its name, on the layer that it asks for.</summary>
public sealed partial class UIViewManager : Component
{
    const float LockSeconds = 1;

    static UIViewManager? instance;

    public SceneObject _hudTransform = null!;
    public SceneObject _bottomTransform = null!;
    public SceneObject _middleTransform = null!;
    public SceneObject _topTransform = null!;
    public SceneObject _netTransform = null!;

    readonly Dictionary<string, UIView> opened = [];

    /// <summary>Where the focus was on screens that led on to others: who comes back by keys goes on from there.</summary>
    readonly Dictionary<string, int[]> places = [];

    bool buttonYield;

    /// <summary>Comes with the layers of the whole interface, and stays when scenes change.</summary>
    public static UIViewManager Instance => instance.Exists() ? instance : instance = Load();

    /// <summary>What hovers over puppets and props.</summary>
    public SceneObject HudRoot => _hudTransform;

    /// <summary>Opens the view, or brings it to the front with all its hooks when it is open already. The action runs between the first two.</summary>
    public UIView? OpenUI(string strUIName, Action? action = null)
    {
        var view = GetUIView(strUIName) ?? Create(strUIName);
        if (view is null)
        {
            if (strUIName != UINames.UIMessageBoxToast) UIMessageBoxToast.Show("View_NotYet");
            return null;
        }
        view.Owner.SetAsLastSibling();
        // What a screen can't show stays empty: whoever has opened it has more to do, such as beginning the match behind the curtain.
        Loop.Guard(() => view.Open(action));
        UIEvents.OnOpenUIView.RaiseAll(strUIName);
        if (UIMessageTip.IsOn) UIMessageTip.Close();
        Loop.Guard(() => view.Show());
        DrawFrontDialog();
        return view;
    }

    /// <summary>Reads the template on a worker first.</summary>
    public Routine OpenUIAsync(string strUIName, Action<UIView>? onOpenView = null, Action? action = null) =>
        StartRoutine(OpenLater(strUIName, onOpenView, action));

    public void ShowUI(string strUIName)
    {
        GetUIView(strUIName)?.Show();
        DrawFrontDialog();
    }

    public void HideUI(string strUIName)
    {
        GetUIView(strUIName)?.Hide();
        DrawFrontDialog();
    }

    public void DestroyUI(string strUIName)
    {
        UIEvents.OnCloseUIView.RaiseAll(strUIName);
        if (opened.Remove(strUIName, out var view)) Close(strUIName, view);
        DrawFrontDialog();
    }

    /// <summary>Closes everything, before a change of scene.</summary>
    public void ClearUI()
    {
        var all = opened.ToArray();
        opened.Clear();
        foreach (var (name, view) in all) Loop.Guard(() => Close(name, view));
        Loop.Guard(ClearHud);
    }

    /// <summary>With a fight each screen begins anew, its own too: nobody remembers where the focus was before.</summary>
    public void ForgetPlaces() => places.Clear();

    /// <summary>The next one of its kind is about something else, and begins anew.</summary>
    public void ForgetPlace(string name) => places.Remove(name);

    public void ClearHud() => _hudTransform.Get<IHudManager>()?.ClearHud();

    /// <summary>Something lies over the screen and waits for an answer.</summary>
    public bool HasDialog => _middleTransform.Children.Any(view => view.Active);

    public bool IsViewOpen(string strName) => GetUIView(strName)?.IsShow == true;

    public UIView? GetUIView(string strName) => opened.GetValueOrDefault(strName) is { } view && view.Exists() ? view : null;

    /// <summary>Whether the screens listen for the sounds that the scene makes; in a match its camera does.</summary>
    public void SetUISound(bool flag) => Owner.GetOrAdd<SoundListener>().Enabled = flag;

    /// <summary>Makes screens speak as the player has chosen.</summary>
    public static void ReadLanguage() =>
        UITexts.IsChinese = UICommonData.Language.IsChinese();

    /// <summary>True while a click that started something slow is less than a second old. All such buttons ask here first.</summary>
    public bool ButtonYield()
    {
        if (buttonYield) return true;
        buttonYield = true;
        StartRoutine(Unlock());
        return false;
    }

    public void YieldButton() => buttonYield = false;

    static UIViewManager Load()
    {
        ReadLanguage();
        var root = UITemplates.Create("UIRoot")!;
        root.KeepAcrossScenes();
        ListenToNews();
        UISounds.FollowClicks();
        return root.Get<UIViewManager>()!;
    }

    UIView? Create(string name)
    {
        if (UITemplates.Create(name) is not { } made)
        {
            Log.Info($"{name} isn't drawn yet");
            return null;
        }
        if (made.Get<UIView>() is not { } view)
        {
            made.Destroy();
            return null;
        }
        opened[name] = view;
        view.UIName = UITemplates.Last(name);
        if (LayerOf(view.UILayer) is { } layer) made.SetParent(layer, keepPlace: false);
        if (places.Remove(name, out var place)) UIFocus.ReturnTo(made, place);
        return view;
    }

    /// <summary>Questions always begin anew.</summary>
    void Close(string name, UIView view)
    {
        if (!view.Exists()) return;
        if (view.UILayer == EUILayer.Bottom && UIFocus.WayOn(view.Owner) is { } place) places[name] = place;
        view.Close();
    }

    SceneObject? LayerOf(EUILayer layer) => layer switch
    {
        EUILayer.HUD => _hudTransform,
        EUILayer.Bottom => _bottomTransform,
        EUILayer.Middle => _middleTransform,
        EUILayer.Top => _topTransform,
        EUILayer.Net => _netTransform,
        _ => null,
    };

    IEnumerator OpenLater(string name, Action<UIView>? onOpenView, Action? action)
    {
        var reading = Task.Run(() => UITemplates.Prepare(name));
        yield return Wait.Until(() => reading.IsCompleted);
        if (OpenUI(name, action) is { } view) onOpenView?.Invoke(view);
    }

    /// <summary>Real time, so that a paused game doesn't lock its own menu.</summary>
    IEnumerator Unlock()
    {
        yield return Wait.RealSeconds(LockSeconds);
        YieldButton();
    }
}
