using LiteNetLib;
using LiteNetLib.Utils;

namespace Knockabout.Engine.Multiplayer;

/// <summary>Somebody at the door. Whoever guards it may take their time to answer.</summary>
public sealed class NetworkRequest
{
    readonly ConnectionRequest request;
    readonly Action<NetPeer, string> accepted;

    internal NetworkRequest(ConnectionRequest request, Action<NetPeer, string> accepted)
    {
        (this.request, this.accepted) = (request, accepted);
        var words = new NetworkReader(request.Data.GetRemainingBytes());
        (Version, Account, Proof) = (words.ReadString(), words.ReadString(), words.ReadString());
    }

    public string Version { get; }
    public string Account { get; }
    public string Proof { get; }

    /// <summary>Whoever waits long for an answer asks again, and may do so while the first question is being answered.</summary>
    public bool IsFrom(NetworkConnection line) => line.IsAt(request.RemoteEndPoint);

    public void Accept() => accepted(request.Accept(), Account);

    /// <summary>Said once, and forgotten: otherwise each of a crowd would be remembered for seconds. Who missed it asks again.</summary>
    /// <param name="why">The key of a text that the player reads.</param>
    public void Refuse(string why)
    {
        var words = new NetDataWriter();
        words.Put(why);
        request.RejectForce(words);
    }
}
