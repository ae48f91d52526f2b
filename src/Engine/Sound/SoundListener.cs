using Knockabout.Engine.Scenes;

namespace Knockabout.Engine.Sound;

/// <summary>The ear of the scene, on its camera. Without one, every sound comes from everywhere.</summary>
public sealed class SoundListener : Component
{
    static readonly List<SoundListener> ears = [];

    /// <summary>Up to this distance sounds are at their full level; the camera of a match stands that far away.</summary>
    public float range = 25;

    internal static SoundListener? Current => ears.Count > 0 ? ears[^1] : null;

    protected override void OnEnable() => ears.Add(this);

    protected override void OnDisable() => ears.Remove(this);
}
