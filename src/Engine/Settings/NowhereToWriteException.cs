namespace Knockabout.Engine.Settings;

/// <summary>Neither the game's own folder nor the one for passing things takes a file.</summary>
public sealed class NowhereToWriteException(string folder)
    : Exception($"The game can write neither into {folder} nor into {Path.GetTempPath()}. Make room there, or start it with --data and another folder.");
