namespace Knockabout.DevLobby;

/// <summary>Another lobby keeps its players there.</summary>
public sealed class FolderInUseException(string folder)
    : Exception($"Knockabout is already running with the players in {folder}. Close it first, or start this one with --data and another folder.");
