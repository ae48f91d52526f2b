namespace Knockabout.Match.Actor;

/// <summary>How a fight button looks. The numbers travel to the player's device.</summary>
public enum ButtonState { Normal, Enable, Disable, Using, Masking, Unusing, HeadButtCD }
