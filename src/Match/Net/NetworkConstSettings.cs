namespace Knockabout.Match.Net;

/// <summary>Limits that both ends of a match share.</summary>
public static class NetworkConstSettings
{
    public const int MAX_NUMBER_PLAYERS = 12;
}
