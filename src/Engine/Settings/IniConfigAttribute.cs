namespace Knockabout.Engine.Settings;

/// <summary>Marks a static field that developers may set in their debug.ini.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class IniConfigAttribute : Attribute;
