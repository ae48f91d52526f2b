namespace Knockabout.Engine.Ui;

/// <summary>Every element of that name has such a component. A control among them takes the place of the plain one.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ComesWithAttribute(string element) : Attribute
{
    public string Element => element;
}
