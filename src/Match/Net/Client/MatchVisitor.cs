using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Net;

/// <summary>Enters a match that runs under a known address, without a lobby: a developer's way to look at one.</summary>
public sealed class MatchVisitor : Component
{
    public string host = "127.0.0.1";
    public int port = 6000;
    public string account = MatchTicket.Visitor;

    protected override void OnStart() => GameNetworkManager.Instance.StartClient(new(host, port, 1, account, account, 0));
}
