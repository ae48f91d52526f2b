/*
 * Hides the views that are showing, and on request two pieces of scenery, and remembers them for
 * the call that restores them. HideAll and BringBack share two lists, one of view names and one of
 * scene objects. A view that was already hidden isn't listed, so it stays hidden afterwards.
 */
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Views;

/// <summary>Clears the stage for something that takes the whole screen, and brings everything back.</summary>
public sealed partial class UIViewManager
{
    readonly List<string> hiddenViews = [];
    readonly List<SceneObject> hiddenScenery = [];

    /// <param name="sameTo3D">The lobby's stage and its background go too.</param>
    public void SetAllShowUIVisible(bool flag, bool sameTo3D)
    {
        if (flag) BringBack(sameTo3D);
        else HideAll(sameTo3D);
    }

    void HideAll(bool with3D)
    {
        foreach (var (name, view) in opened.ToArray())
        {
            if (!view.Exists() || !view.IsShow) continue;
            hiddenViews.Add(name);
            view.Hide();
        }
        if (!with3D) return;
        HideScenery(SceneTree.FindObject(SceneMgr.LobbyScene));
        HideScenery(SceneTree.FindObject("BackgroundCamera")?.Parent);
    }

    void HideScenery(SceneObject? thing)
    {
        if (thing is null) return;
        if (!hiddenScenery.Contains(thing)) hiddenScenery.Add(thing);
        thing.Active = false;
    }

    void BringBack(bool with3D)
    {
        // Copied and emptied before anything is shown, so that a view that hides the stage again
        // meanwhile writes into a fresh list.
        var names = hiddenViews.ToArray();
        hiddenViews.Clear();
        foreach (var name in names) ShowUI(name);
        if (!with3D) return;
        foreach (var thing in hiddenScenery)
            if (thing.Exists()) thing.Active = true;
        hiddenScenery.Clear();
    }
}
