using System.Diagnostics.CodeAnalysis;

namespace Knockabout.Engine.Scenes;

/// <summary>What can be destroyed while others still refer to it.</summary>
public interface IMortal
{
    bool IsDestroyed { get; }
}

public static class Existence
{
    /// <summary>The one test for "is it still there": false for null and from the moment it is marked for destruction.</summary>
    public static bool Exists([NotNullWhen(true)] this IMortal? thing) => thing is { IsDestroyed: false };
}
