using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Puts a screen that stands by itself before or behind the others: the higher, the nearer.</summary>
public sealed class UICanvas : Component
{
    public int order;
}
