namespace Knockabout.Window;

/// <summary>OpenGL is there, but not all of it.</summary>
/// <param name="what">Such as "pictures with depths".</param>
public sealed class DriverException(string what)
    : Exception($"This machine's graphics driver refuses {what}. A newer driver may help, and --quality low asks less of it.");
