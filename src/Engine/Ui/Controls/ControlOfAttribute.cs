namespace Knockabout.Engine.Ui;

/// <summary>The game's own control for all elements of one name, in place of the plain one.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ControlOfAttribute(string element) : Attribute
{
    public string Element => element;
}
