using System.Numerics;

namespace Knockabout.Match.Events;

/// <summary>An effect at a place in the world.</summary>
public sealed class SkillParticleInfo
{
    public string prefabName = "";
    public Vector3 position;
    public Vector3 rotation;
    public float size = 1;
    public bool setColor;
    public Vector4 color;
    public uint effectUID;

    /// <summary>Seconds for which it has been going on already.</summary>
    public float createTimeDelta;
}
