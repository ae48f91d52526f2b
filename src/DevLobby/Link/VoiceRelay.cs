using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Net;
using Knockabout.Engine.Multiplayer;
using LiteNetLib;
using LiteNetLib.Utils;

namespace Knockabout.DevLobby.Link;

/// <summary>
/// Hands on what people say in their rooms. Voices travel on a thread of its own, since they can't wait for the lobby's tick; who may
/// be in a room is for the rules to say.
/// </summary>
sealed class VoiceRelay : IDisposable
{
    const int Interval = 2, PacketsASecond = 60, MostWords = 64;

    /// <summary>Of one player. On the way from a room into a match, or on a new line, they have more than one.</summary>
    const int PlacesEach = 4;

    /// <summary>By account: nobody takes up more than one place at the door.</summary>
    readonly ConcurrentDictionary<string, (ConnectionRequest Request, Member Member)> waiting = [];
    readonly ConcurrentDictionary<NetPeer, Member> members = [];
    readonly ConcurrentDictionary<string, string[]> tokens = [];
    readonly NetManager manager;

    /// <summary>Each account keeps its own: whoever was muted stays so, and is one voice for the others, however often they come.</summary>
    readonly Dictionary<string, int> numbers = [];
    int lastNumber;

    /// <summary>Somebody in a room. Whom they don't want to hear, or who doesn't want to hear them, is silent for them.</summary>
    public sealed class Member(string account, string room)
    {
        double allowance = PacketsASecond;
        long heardAt = Environment.TickCount64;

        public string Account => account;
        public string Room => room;
        public int Id { get; set; }

        /// <summary>The others know whose voice it is, and so whom to mute.</summary>
        public bool IsIntroduced { get; set; }

        public HashSet<string> Strangers { get; set; } = [];

        /// <summary>Nobody speaks faster than a microphone hears.</summary>
        public bool MaySpeak()
        {
            long now = Environment.TickCount64;
            allowance = Math.Min(PacketsASecond, allowance + (now - heardAt) / 1000.0 * PacketsASecond);
            heardAt = now;
            return allowance >= 1 && allowance-- >= 1;
        }
    }

    /// <param name="port">0 takes any.</param>
    public VoiceRelay(IPAddress address, int port)
    {
        NetDebug.Logger = new QuietLog();
        var listener = new EventBasedNetListener();
        listener.ConnectionRequestEvent += Ask;
        listener.PeerDisconnectedEvent += (peer, _) => members.TryRemove(peer, out Member? _);
        listener.NetworkReceiveEvent += (peer, reader, _, _) => HandOn(peer, reader.GetRemainingBytesSpan());
        manager = new NetManager(listener) { UnsyncedEvents = true, UpdateTime = Interval, AutoRecycle = true, IPv6Enabled = false, MaxFragmentsCount = 1 };
        if (!manager.Start(address, IPAddress.IPv6Any, port)) manager.Start(address, IPAddress.IPv6Any, 0);
    }

    public int Port => manager.LocalPort;

    /// <summary>Without one of these nobody even waits at the door in that player's name.</summary>
    public void Expect(string account, string[] tokens) => this.tokens[account] = tokens;

    /// <summary>The account is gone.</summary>
    public void Forget(string account)
    {
        tokens.TryRemove(account, out _);
        numbers.Remove(account);
    }

    /// <returns>False if that number wasn't given to this player.</returns>
    public bool Introduce(string account, int id)
    {
        var lines = members.Values.Where(member => member.Id == id && member.Account == account).ToList();
        foreach (var line in lines) line.IsIntroduced = true;
        return lines.Count > 0;
    }

    /// <summary>Lets in who may, and sends away who no longer belongs there.</summary>
    public void Tend(Func<Member, bool> mayStay)
    {
        foreach (var (account, next) in waiting)
        {
            waiting.TryRemove(account, out _);
            if (!mayStay(next.Member) || members.Values.Count(member => member.Account == account) >= PlacesEach)
            {
                next.Request.Reject();
                continue;
            }
            if (!numbers.ContainsKey(account)) numbers[account] = ++lastNumber;
            next.Member.Id = numbers[account];
            if (next.Request.Accept() is not { } peer) continue; // gone again
            members[peer] = next.Member;
            var number = new byte[sizeof(int)];
            BinaryPrimitives.WriteInt32LittleEndian(number, next.Member.Id);
            peer.Send(number, DeliveryMethod.ReliableOrdered);
        }
        foreach (var (peer, member) in members)
            if (!mayStay(member)) peer.Disconnect();
    }

    public void Dispose() => manager.Stop(sendDisconnectMessages: true);

    void Ask(ConnectionRequest request)
    {
        bool isPlayer = Word(request.Data) is { } account && Word(request.Data) is { } room && Word(request.Data) is { } proof
            && IsPlayer(account, room, proof) && waiting.TryAdd(account, (request, new Member(account, room)));
        if (!isPlayer) request.RejectForce();
    }

    bool IsPlayer(string account, string room, string proof) => tokens.TryGetValue(account, out var known) && known.Any(token => MatchProof.Of(token, room) == proof);

    static string? Word(NetDataReader words) => words.TryGetString(out var word) && word.Length is > 0 and <= MostWords ? word : null;

    /// <summary>A number that counts, and the packet; the others get both after the speaker's own number.</summary>
    void HandOn(NetPeer from, ReadOnlySpan<byte> said)
    {
        if (said.Length is <= sizeof(ushort) or > sizeof(ushort) + VoiceFile.LongestPacket) return;
        if (!members.TryGetValue(from, out var speaker) || !speaker.IsIntroduced || !speaker.MaySpeak()) return;
        var datagram = new byte[sizeof(int) + said.Length];
        BinaryPrimitives.WriteInt32LittleEndian(datagram, speaker.Id);
        said.CopyTo(datagram.AsSpan(sizeof(int)));
        foreach (var (peer, member) in members)
            if (peer != from && member.Room == speaker.Room && !member.Strangers.Contains(speaker.Account)) peer.Send(datagram, DeliveryMethod.Unreliable);
        manager.TriggerUpdate();
    }
}
