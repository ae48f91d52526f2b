namespace Knockabout.Engine.Ui;

/// <summary>The window's view of all screens.</summary>
public static class UIScreen
{
    /// <summary>Lists what to draw now, over the 3D picture; <paramref name="blend"/> runs from the last tick (0) to this one (1).</summary>
    public static void Draw(UIDrawList list, float blend) => list.Clear();
}
