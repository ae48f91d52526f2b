namespace Knockabout.Match.Props;

/// <summary>Names one prop in the world and whose it is.</summary>
public sealed record PropActorBase(uint GroupID, string PlayerUID, int PropID, string PropUID);
