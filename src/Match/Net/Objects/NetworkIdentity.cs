using Knockabout.Engine.Scenes;

namespace Knockabout.Match.Net;

/// <summary>An object that has a likeness in the other processes of the match, under the same number.</summary>
public sealed class NetworkIdentity : Component
{
    /// <summary>Arenas number what belongs to them by themselves, the same at both ends.</summary>
    const uint FirstSpawned = 1000;

    /// <summary>Instead of a template's name: a player's puppet.</summary>
    internal const string Player = "PLAYER";

    static readonly Dictionary<uint, NetworkIdentity> all = [];
    static uint last = FirstSpawned;

    public uint NetID { get; private set; }

    /// <summary>The template; none for a part of the arena.</summary>
    public string Asset { get; private set; } = "";
    public string Data { get; private set; } = "";

    /// <summary>Clients know of it.</summary>
    internal bool IsAnnounced { get; set; }

    /// <summary>What it has let its likenesses do, and latecomers have to see, too: the newest of each kind.</summary>
    internal Dictionary<uint, RemoteCall> Calls { get; } = [];

    public static IReadOnlyCollection<NetworkIdentity> All => all.Values;

    /// <summary>Somebody had a likeness that is gone now.</summary>
    internal static event Action<NetworkIdentity> Gone = _ => { };

    public static NetworkIdentity? Find(uint netID) => all.GetValueOrDefault(netID);

    /// <param name="netID">0 for the next free one.</param>
    public static NetworkIdentity Give(SceneObject thing, string asset, string data = "", uint netID = 0)
    {
        var identity = thing.GetOrAdd<NetworkIdentity>();
        all.Remove(identity.NetID);
        (identity.NetID, identity.Asset, identity.Data) = (netID > 0 ? netID : ++last, asset, data);
        all[identity.NetID] = identity;
        return identity;
    }

    /// <summary>What is switched off here isn't seen elsewhere either.</summary>
    protected override void OnDisable()
    {
        Gone(this);
        IsAnnounced = false;
    }

    protected override void OnDestroy()
    {
        if (all.GetValueOrDefault(NetID) == this) all.Remove(NetID);
    }
}
