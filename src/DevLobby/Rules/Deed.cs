namespace Knockabout.DevLobby.Rules;

/// <summary>Something that players do, so many times, perhaps with one prop or puppet. Goals ask for such.</summary>
readonly record struct Deed(string Type, int Count = 1, string Parameter = "");
