namespace Knockabout.DevLobby.Rules;

/// <summary>Tells a player who comes back where they were. A match that the client hosts itself is none of the lobby's.</summary>
static class Stages
{
    public static ReconnectView Restored(Player player) => new()
    {
        RoleView = player.Role,
        TeamView = player.Team?.View,
        MatchView = player.Match?.ViewFor(player) ?? new(),
        Type = TypeOf(player),
    };

    public static SyncStateResponse Synced(Player player)
    {
        var response = new SyncStateResponse { Type = TypeOf(player) };
        if (player.Team is null && player.Match is null) return response;
        response.TeamView = player.Team?.View;
        response.MatchView = player.Match?.ViewFor(player) ?? new();
        return response;
    }

    static WarType TypeOf(Player player) => player.Match?.Type ?? player.Team?.Type ?? (player.LocalMatch is null ? WarType.Default : player.LocalMatchType);
}
