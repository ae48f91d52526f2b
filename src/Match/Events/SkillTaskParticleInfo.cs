using System.Numerics;

namespace Knockabout.Match.Events;

/// <summary>An effect on a part of somebody's body.</summary>
public sealed class SkillTaskParticleInfo
{
    public string prefabName = "";
    public string playerUID = "";
    public string bindMuscleName = "";
    public Vector3 position;
    public bool setParent;
    public uint effectUID;
}
