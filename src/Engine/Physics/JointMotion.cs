namespace Knockabout.Engine.Physics;

/// <summary>How a joint lets its bodies turn. A hinge turns about x only.</summary>
public enum JointMotion { Locked, Hinge, Limited, Free }
