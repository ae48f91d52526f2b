namespace Knockabout.Match.Robots;

/// <summary>How a step of a behaviour tree has gone.</summary>
public enum TreeStatus { Invalid, Success, Failure, Running }
