namespace Knockabout.Client.Tools;

/// <summary>One thing on a walk through memory: its path, itself, and the type of the place where it was found.</summary>
public readonly record struct ParamStruct(string objName, object? obj, Type objType);
