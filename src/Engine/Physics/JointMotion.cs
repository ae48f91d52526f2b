namespace Knockabout.Engine.Physics;

/// <summary>How a joint lets its bodies turn.</summary>
public enum JointMotion { Locked, Limited, Free }
