using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;

namespace Knockabout.Client.Views;

/// <summary>Hears when the game goes to the background, comes back and ends, and tells everybody. In the background it is silent.</summary>
public sealed class LifeTimeAction : Component
{
    public static event Action<bool>? OnApplicationPauseAction;
    public static event Action? OnApplicationQuitAction;

    protected override void OnCreate() => Owner.KeepAcrossScenes();

    protected override void OnPause(bool isPaused)
    {
        Audio.IsInBackground = isPaused;
        OnApplicationPauseAction?.Invoke(isPaused);
    }

    protected override void OnQuit() => OnApplicationQuitAction?.Invoke();
}
