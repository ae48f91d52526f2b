namespace Knockabout.Match.Actor;

/// <summary>What comes after the end of an expression: the usual face, the expression again, or its last moment for good.</summary>
public enum WrapMode { Once, Loop, ClampForever }
