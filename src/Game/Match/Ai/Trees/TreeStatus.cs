namespace Knockabout.Game.Match;

/// <summary>How a step of a behaviour tree has gone.</summary>
public enum TreeStatus { Invalid, Success, Failure, Running }
