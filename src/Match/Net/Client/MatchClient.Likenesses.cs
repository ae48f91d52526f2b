using Knockabout.Engine.Scenes;
using Knockabout.Data.Tables;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Presentation;

namespace Knockabout.Match.Net;

/// <summary>Puts into the scene what the host has, and moves it as the host says.</summary>
public sealed partial class MatchClient
{
    [NetworkMessageHandler(ObjectMessageType.Spawn)]
    void OnSpawn(ObjectSpawn news)
    {
        NetworkIdentity.Find(news.netID)?.Owner.Destroy();
        if (news.asset == NetworkIdentity.Player) ShowPuppet(news);
        else if (NetworkEntityManager.Build(news.asset) is { } thing) ShowThing(thing, news);
    }

    /// <summary>It looks like what the host has, and does nothing by itself.</summary>
    static void ShowThing(SceneObject thing, ObjectSpawn news)
    {
        NetworkBaseProp.Tame(thing);
        thing.SetPlace(news.position, Turns.FromAngles(news.rotation));
        SceneTree.Add(thing);
        thing.Add<NetworkBaseProp>();
        thing.Snap();
        NetworkIdentity.Give(thing, news.asset, news.data, news.netID);
    }

    [NetworkMessageHandler(ObjectMessageType.Gone)]
    void OnGone(ObjectGone news)
    {
        expected?.Remove(news.netID);
        if (NetworkIdentity.Find(news.netID) is not { } thing) return;
        thing.Owner.Active = false;
        thing.Owner.Destroy();
    }

    readonly HostClock hostClock = new();

    /// <summary>When the news of places and poses that are being read were true, by the clock of this device.</summary>
    double newsTime;

    [NetworkMessageHandler(ObjectMessageType.States)]
    void OnStates(ObjectStates news)
    {
        newsTime = hostClock.Here(news.serverTime);
        foreach (var state in news.states) NetworkIdentity.Find(state.netID)?.Get<NetworkBaseProp>()?.Show(state, newsTime);
    }

    /// <summary>Trains and rafts are shown as late as those who stand on them.</summary>
    [NetworkMessageHandler(ObjectMessageType.ArenaTime)]
    void OnArenaTime(ArenaTime news)
    {
        double since = Clock.RealTime - hostClock.Here(news.serverTime) - NetworkPlayerSnapShot.ShownLate;
        ArenaStage.Current?.SetTime(Math.Max(news.seconds + (float)since, 0));
    }

    [NetworkMessageHandler(ObjectMessageType.Look)]
    void OnLook(ObjectLook news) => NetworkIdentity.Find(news.netID)?.Get<NetworkBaseProp>()?.Show(news.look);

    [NetworkMessageHandler(ObjectMessageType.RemoteCall)]
    void OnRemoteCall(RemoteCall call)
    {
        NetworkDebuggerExtensions.ClientRpc(call.call);
        if (NetworkIdentity.Find(call.netID) is not { } thing) return;
        if (NetworkBasePlayer.Of(thing) is { } player) player.Receive(call);
        else thing.Get<NetworkBaseProp>()?.Receive(call);
    }

    [NetworkMessageHandler(MessageType.S2C_PosMsg)]
    void S2C_Pos_Rot(S2C_PosMsg pose) => ControllerOf(pose.playerSessionID)?.Get<NetworkBasePlayer>()?.Show(pose, newsTime);

    [NetworkMessageHandler(MessageType.S2C_PosMsg_toOther)]
    void S2C_Pos_Rot_ToOther(S2C_PosMsg_toOther trunk) => ControllerOf(trunk.playerSessionID)?.Get<NetworkBasePlayer>()?.Show(trunk, newsTime);

    [NetworkMessageHandler(MessageType.S2CBasicStatusChanged)]
    void OnBasicStatuses(S2CActorBasicStatusBuffer news)
    {
        if (ControllerOf(news.playerSessionID) is { } puppet) StatusMirror.Show(puppet, news.basicStatsBitField);
    }

    /// <summary>What skills have done to the player's own puppet and no screen asks for: whether its legs obey. Developers see it by F3.</summary>
    public IEnumerable<BaseStatus> OtherStatuses { get; private set; } = [];

    [NetworkMessageHandler(MessageType.S2CSkillStatusChanged)]
    void OnSkillStatuses(S2CActorSkillStatusBuffer news) => OtherStatuses = StatusMirror.ReadOthers(news.activeSkillStatus);

    void ShowPuppet(ObjectSpawn news)
    {
        var player = PlayerText.Read(news.data);
        var actor = GameNetworkManager.PushNewPlayerData(groupID, player);
        HumanData.UpdateNetID(groupID, player.UID, news.netID);
        var puppet = NetworkEntityManager.CreateCharacter(actor, news.position, isShown: true);
        NetworkBasePlayer.Bind(puppet, isShown: true);
        puppet._puppet.JoinAt(news.position); // of its hips, not of its feet
        NetworkIdentity.Give(puppet.Owner.Parent!, news.asset, news.data, news.netID);
        if (!actor.IsLocalPlayer) return;
        OtherStatuses = []; // of the body before
        GameNetworkManager.TakeControl(puppet);
    }

    static HumanController? ControllerOf(byte playerSessionID) => HumanData.GetHumanController_client(ClientGameSessionModel.ClientGetUIDFromMapping(playerSessionID));

    static void RemoveLikenesses()
    {
        foreach (var thing in NetworkIdentity.All.ToArray())
            if (thing.Asset != "") thing.Owner.Destroy();
        if (EffectManager.Exists) EffectManager.Instance.DestroyAll();
    }
}
