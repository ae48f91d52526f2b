using System.Collections;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Views;

/// <summary>Opens a scene beside the others, closes one of them, and lets new objects join a third.</summary>
public sealed class LoadScene : ComponentSingleton<LoadScene>
{
    /// <param name="closeScene">Empty for none.</param>
    public void Load(string openScene, string closeScene, string activeScene) => StartRoutine(Change(openScene, closeScene, activeScene));

    protected override void OnCreate() => Owner.KeepAcrossScenes();

    static IEnumerator Change(string openScene, string closeScene, string activeScene)
    {
        SceneTree.ActiveScene = activeScene; // what the new scene makes at once must not go with the old one
        yield return SceneTree.LoadAsync(openScene, isAdditive: true);
        if (closeScene != "") SceneTree.Unload(closeScene);
    }
}
