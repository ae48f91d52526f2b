namespace Knockabout.Match.Actor;

/// <summary>Where a blow lands, or what deals it.</summary>
public enum HumanPart { HeadBack, HeadFront, Body, Arm, Leg, Prop }
