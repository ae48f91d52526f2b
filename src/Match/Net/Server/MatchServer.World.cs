/*
 * Sends the state of the match to the guests. TellWorld runs once a tick: it announces new things,
 * goes through the announced ones for looks, holders, statuses and poses, and sends last the
 * places gathered in `moved`. Group messages pass through ToGroup, which writes a message once
 * into `forAll` and hands it to each guest who has the map. SendAllObjects brings a newcomer up to
 * the present state, and TellBody announces a body and its weapons ahead of TellWorld when an
 * effect needs them.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Rules;

namespace Knockabout.Match.Net;

/// <summary>Tells the players' devices what there is in the match, where it is and how it looks.</summary>
public sealed partial class MatchServer
{
    /// <summary>Puppets whose poses fit into one datagram.</summary>
    const int PosesTogether = 6;
    /// <summary>
    /// Counted against Clock.Frame: poses go out in frames 0, 2, 4, places in 0, 3, 6, the arena's
    /// clock in 0, 50, 100.
    /// </summary>
    const int TicksBetweenPoses = 2, TicksBetweenPlaces = 3, TicksBetweenClocks = 50;

    /// <summary>Metres from a player's own puppet.</summary>
    const float FarOff = 3;

    /// <summary>
    /// Used again for each message. ToGroup overwrites `forAll`, so nothing may call it between
    /// filling that buffer and the last send from it.
    /// </summary>
    readonly NetworkWriter forAll = new(), forFar = new();
    readonly ObjectStates moved = new();

    /// <summary>In which tick, for each channel.</summary>
    readonly long[] timeTold = new long[Channel.Newest2 + 1];

    /// <summary>At the end of each tick, when everything is where the solver has put it. A thing that can't be told is missing alone.</summary>
    internal void TellWorld()
    {
        // A copy, so that a change to the list during an announcement can't break the loop. All
        // announcements come before the second loop, because a holder told there may itself be new
        // in this tick.
        foreach (var thing in NetworkIdentity.All.ToArray())
            if (!thing.IsAnnounced && thing.IsOn) Loop.Guard(() => Announce(thing));
        // Stays null for a guest without a player or a puppet; TellPose then takes nobody for far
        // off.
        foreach (var guest in guests) guest.Place = guest.Player is { } own && HumanData.GetHumanController(groupID, own.UID) is { } puppet ? puppet.Position : null;
        int puppets = 0;
        foreach (var thing in NetworkIdentity.All)
        {
            if (!thing.IsAnnounced) continue;
            // The first six puppets go by Newest1, the seventh and later ones by Newest2. Props
            // don't count.
            byte channel = puppets < PosesTogether ? Channel.Newest1 : Channel.Newest2;
            if (thing.Get<NetworkBaseProp>() is { } prop) Loop.Guard(() => Tell(thing, prop));
            else if (NetworkBasePlayer.Of(thing) is { } player)
            {
                // Raised outside the guard, so a puppet whose telling fails still uses up its
                // place among the six.
                puppets++;
                Loop.Guard(() => Tell(player, channel));
            }
        }
        // TellPlaces has to follow the loop, in which the props put their states into `moved`.
        Loop.GuardEach(TellPlaces, TellArena, WatchLines);
    }

    internal void LetOthersSee(HumanController puppet, GameMultiSesssionModel.CurrentPlayer player)
    {
        // CharacterObject must be set by now. Only the net ID is told here; the spawn message
        // comes from Announce.
        var identity = NetworkIdentity.Give(player.CharacterObject!, NetworkIdentity.Player, PlayerText.Write(groupID, player, puppet.GetMaxHp()));
        ToGroup(new S2CActorSetNetID { groupID = groupID, informationGroupID = groupID, informationUniqueID = player.UID, informationNetID = identity.NetID });
        NetworkBasePlayer.Bind(puppet, isShown: false).CID = player.CID;
    }

    void TellPlaces()
    {
        // The loop below ends only because writing the message takes states out of `moved`.
        // Without guests ToGroup returns before it writes, and the loop would never end.
        if (guests.Count == 0) moved.states.Clear();
        moved.serverTime = (float)Clock.RealTime;
        while (moved.states.Count > 0) ToGroup(moved, Channel.Newest3);
    }

    void TellArena()
    {
        if (Clock.Frame % TicksBetweenClocks == 0 && ArenaStage.Current is { } stage)
            ToReady(new ArenaTime { groupID = groupID, serverTime = (float)Clock.RealTime, seconds = stage.Seconds });
    }

    void Announce(NetworkIdentity thing)
    {
        // Set before sending: if the sending throws, the next tick doesn't try again.
        thing.IsAnnounced = true;
        if (thing.Asset != "") ToGroup(SpawnOf(thing));
    }

    void OnObjectGone(NetworkIdentity thing)
    {
        if (thing.IsAnnounced) ToGroup(new ObjectGone { netID = thing.NetID });
    }

    void Tell(NetworkIdentity thing, NetworkBaseProp prop)
    {
        if (prop.HasNewLook(out var look)) ToGroup(new ObjectLook { netID = thing.NetID, look = look });
        TellHolder(thing, prop);
        // Look and holder are checked above this line in each tick; only places wait for every
        // third.
        if (Clock.Frame % TicksBetweenPlaces != 0) return;
        if (prop.HasNewPlaceOnBody(out bool isFixed)) CallAfterSpawn(thing.Owner, NetworkBaseProp.FixedToBody, with => with.Write(isFixed));
        if (prop.StateToTell() is { } state) moved.states.Add(state);
    }

    void TellHolder(NetworkIdentity thing, NetworkBaseProp prop)
    {
        if (prop.HasNewHolder(out var holder)) ToGroup(HolderOf(thing, holder));
    }

    /// <summary>Before an effect that may hang on a body of this very tick, or come out of a weapon drawn in it.</summary>
    void TellBody(string playerUID)
    {
        if (HumanData.GetHumanController(groupID, playerUID) is not { } puppet) return;
        // A body that is announced already, or is off, is passed over, but its weapons are still
        // looked at. Announce marks what it sends, so TellWorld won't spawn it a second time.
        if (IdentityOf(puppet) is { IsAnnounced: false, IsOn: true } body) Announce(body);
        foreach (var held in puppet.GetPropControllerBaseNewList())
        {
            if (held.Root.Get<NetworkIdentity>() is not { } thing || thing.Get<NetworkBaseProp>() is not { } prop) continue;
            if (!thing.IsAnnounced) Announce(thing);
            TellHolder(thing, prop);
        }
    }

    void Tell(NetworkBasePlayer player, byte channel)
    {
        if (player.HasNewStatuses(out uint bits)) ToGroup(new S2CActorBasicStatusBuffer { groupID = groupID, playerSessionID = player.CID, basicStatsBitField = bits });
        if (Clock.Frame % TicksBetweenPoses != 0) return;
        // Only the puppet's own player hears of these. With nobody there, HasNewSkillStatuses
        // isn't even called.
        if (GuestOf(player.Human.GetActorUID()) is not null && player.HasNewSkillStatuses(out byte[] others))
            ToOwner(player.Human.GetActorUID(), new S2CActorSkillStatusBuffer { activeSkillStatus = others });
        // Alternates for each puppet, and evens out the load between odd and even CIDs. With CID
        // 4, frame 10 gives 5 + 4 = 9, not short, and frame 12 gives 6 + 4 = 10, short; with CID 5
        // it is the other way round.
        bool isShort = (Clock.Frame / TicksBetweenPoses + player.CID) % 2 == 0;
        if (player.PoseToTell(isShort) is { } pose) TellPose(player, pose, channel);
    }

    /// <summary>Once before all poses of a tick, which say nothing of it themselves.</summary>
    void TellTime(byte channel)
    {
        // Kept by channel, since puppets of one tick may be split between two, and each needs its
        // own time.
        if (timeTold[channel] == Clock.Frame) return;
        timeTold[channel] = Clock.Frame;
        ToGroup(new ObjectStates { serverTime = (float)Clock.RealTime }, channel);
    }

    /// <summary>Of who is far off, or lies there, every second news tells only where the trunk is: nobody sees the difference.</summary>
    void TellPose(NetworkBasePlayer player, S2C_PosMsg pose, byte channel)
    {
        // Must come before `forAll` is filled: it goes through ToGroup, which would put the time
        // in the pose's place.
        TellTime(channel);
        forAll.Clear();
        forAll.Write(pose);
        // Changed only after the full pose has been written, so the two buffers differ in these
        // bits alone.
        pose.sysc_Bits_bool = player.NewsFromAfar;
        forFar.Clear();
        forFar.Write(pose);
        bool lies = player.Human.ContainStatus(BaseStatus.bsUnconcious);
        foreach (var guest in guests)
        {
            if (!guest.HasMap) continue;
            // Exactly 3 metres is still near. For a body that lies there distance doesn't matter,
            // even to its own player.
            bool isFar = lies || guest.Place is { } place && Vector3.Distance(place, pose.father_Pos) > FarOff;
            guest.Line.Send(isFar ? forFar.Written : forAll.Written, channel);
        }
    }

    /// <summary>Everything that somebody has to see who has just come. Puppets come first: things ask for those who hold them.</summary>
    void SendAllObjects(NetworkConnection to)
    {
        // False sorts before true, so whatever isn't a prop comes first.
        foreach (var thing in NetworkIdentity.All.OrderBy(thing => thing.Get<NetworkBaseProp>() is not null))
        {
            if (!thing.IsAnnounced) continue;
            if (thing.Asset != "") to.Send(SpawnOf(thing));
            if (thing.Get<NetworkBaseProp>() is { } prop)
            {
                // Look and holder are read as they stand, without HasNewLook and HasNewHolder,
                // which decide what the whole group hears.
                to.Send(new ObjectLook { netID = thing.NetID, look = prop.Look });
                if (prop.Holder is { } holder) to.Send(HolderOf(thing, holder));
                foreach (var call in thing.Calls.Values) to.Send(call);
            }
            else if (NetworkBasePlayer.Of(thing) is { } player) SendPuppet(to, thing, player);
        }
        foreach (var effect in lastingEffects.Values.OrderBy(effect => effect is S2CSetFxPrefabChildEnability)) to.Send(effect); // a pack comes before its flame
    }

    /// <summary>Somebody has all the puppets by now, and wants to see them stand as they do here.</summary>
    [NetworkMessageHandler(MessageType.C2SRequestServerToForceSync)]
    void OnRequestToForceSync(NetworkConnection from, C2SRequestServerToForceSync request)
    {
        // Also ends here for an unknown connection, before the map is loaded, and on a repeated
        // request while HasPoses is set.
        if (guests.Find(g => g.Line == from) is not { HasMap: true, HasPoses: false } guest) return;
        guest.HasPoses = true;
        foreach (var thing in NetworkIdentity.All)
            if (thing.IsAnnounced && NetworkBasePlayer.Of(thing)?.PoseToTell(isAsked: true) is { } pose) from.Send(pose);
    }

    void SendPuppet(NetworkConnection to, NetworkIdentity thing, NetworkBasePlayer player)
    {
        to.Send(new S2CActorBasicStatusBuffer { groupID = groupID, playerSessionID = player.CID, basicStatsBitField = StatusMirror.Of(player.Human) });
        if (player.Human.Size != 1) to.Send(CallOf(thing, NetworkBasePlayer.kRpcRpcClientCharacterEnlarge, player.Human.Size, Clock.Step));
        to.Send(CallOf(thing, NetworkBasePlayer.HpLeft, player.Human._humanActor._hp / player.Human.GetMaxHp()));
    }

    /// <summary>
    /// A puppet's position is that of its first muscle, anything else's its own; the rotation comes
    /// from the thing in both cases.
    /// </summary>
    static ObjectSpawn SpawnOf(NetworkIdentity thing) => new()
    {
        netID = thing.NetID, asset = thing.Asset, position = NetworkBasePlayer.Of(thing)?.Human._puppet.muscles[0].Position ?? thing.Position, rotation = Turns.ToAngles(thing.Rotation), data = thing.Data,
    };

    /// <summary>
    /// The holder's UID is read when the message is written, not when it is made.
    /// </summary>
    static RemoteCall HolderOf(NetworkIdentity thing, HumanController? holder) => new()
    {
        call = NetworkBaseProp.RpcClientOperatingHoldingPropList, netID = thing.NetID, write = with => with.Write(holder?.GetActorUID() ?? ""),
    };

    static RemoteCall CallOf(NetworkIdentity thing, uint call, params float[] numbers) => new()
    {
        call = call, netID = thing.NetID,
        write = with =>
        {
            // Their count isn't written: the receiver has to know from `call` how many to read,
            // and in which order.
            foreach (float number in numbers) with.Write(number);
        },
    };

    /// <summary>To the screen of the puppet's own player.</summary>
    void Call(string playerUID, uint call, params float[] numbers)
    {
        // Without the guest, their map, the puppet or its identity the call is dropped silently.
        if (GuestOf(playerUID) is { HasMap: true } owner && HumanData.GetHumanController(groupID, playerUID) is { } puppet && IdentityOf(puppet) is { } thing)
            owner.Line.Send(CallOf(thing, call, numbers));
    }

    static NetworkIdentity? IdentityOf(HumanController puppet) => puppet.Owner.Parent?.Get<NetworkIdentity>();

    /// <summary>Written once, however many there are.</summary>
    internal void ToGroup(MessageBase message, byte channel = Channel.Reliable)
    {
        if (guests.Count == 0) return;
        forAll.Clear();
        forAll.Write(message);
        foreach (var guest in guests)
            if (guest.HasMap) guest.Line.Send(forAll.Written, channel);
    }

    /// <summary>The steps of the match count only for those who see it.</summary>
    void ToReady(MessageBase message)
    {
        foreach (var guest in guests)
            if (guest.IsReady) guest.Line.Send(message);
    }

    internal void ToOwner(string playerUID, CustomMessageBase message)
    {
        if (GuestOf(playerUID) is { HasMap: true } guest) guest.Line.Send(About(playerUID, message));
    }

    /// <summary>Writes into the head whom it is about.</summary>
    T About<T>(string playerUID, T message) where T : CustomMessageBase
    {
        (message.groupID, message.playerSessionID) = (groupID, match.multiSessionModel.GetPlayerInSession(groupID, playerUID)?.CID ?? byte.MaxValue);
        // The same object, changed in place. Somebody who isn't in the session gets 255 as CID.
        return message;
    }
}
