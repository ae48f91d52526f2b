using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Ui;

/// <summary>Fades an element with all that it holds, and says whether any of it takes pointers.</summary>
[Supplied(typeof(RectTransform))]
public sealed class CanvasGroup : Component
{
    [Cloned] float alpha = 1;

    public bool interactable = true;
    public bool blocksPointers = true;

    public float Alpha { get => alpha; set => alpha = Math.Clamp(value, 0, 1); }
}
