namespace Knockabout.Engine.Scenes;

/// <summary>
/// Such a component comes into being on an object that a field names for it, where that has what it needs:
/// templates need not mention every helper.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SuppliedAttribute(Type needs) : Attribute
{
    public Type Needs => needs;
}
