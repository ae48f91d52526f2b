using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Events;

/// <summary>What the event hubs need beyond plain delegates.</summary>
public static class HubExtensions
{
    /// <summary>Adds or removes a listener, so that one list of hooks serves the start and the end of a listener.</summary>
    public static void Hook<T>(ref T? hub, T listener, bool isOn) where T : Delegate =>
        hub = (T?)(isOn ? Delegate.Combine(hub, listener) : Delegate.Remove(hub, listener));

    /// <summary>Calls every listener even if one before it fails: a match must not hang on a broken screen.</summary>
    public static void RaiseAll<T>(this T? hub, Action<T> call) where T : Delegate
    {
        foreach (var listener in hub?.GetInvocationList() ?? []) Loop.Guard(() => call((T)listener));
    }

    public static void RaiseAll(this Action? hub) => hub.RaiseAll(listener => listener());

    public static void RaiseAll<T>(this Action<T>? hub, T news) => hub.RaiseAll(listener => listener(news));

    public static void RaiseAll<T1, T2>(this Action<T1, T2>? hub, T1 first, T2 second) => hub.RaiseAll(listener => listener(first, second));

    public static void RaiseAll<T1, T2, T3>(this Action<T1, T2, T3>? hub, T1 first, T2 second, T3 third) => hub.RaiseAll(listener => listener(first, second, third));
}
