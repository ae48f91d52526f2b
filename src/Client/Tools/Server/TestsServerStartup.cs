using System.Collections;
using System.Globalization;
using System.Numerics;
using Knockabout.Engine;
using Knockabout.Engine.Drawing;
using Knockabout.Engine.Input;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Net;

namespace Knockabout.Client.Tools;

/// <summary>Looks at a match's host from outside, without playing: a toy stands wherever the host has made something. A writes down what a small object takes.</summary>
public sealed class TestsServerStartup : Component
{
    const string Account = "onlooker";

    public string ipAddress = "127.0.0.1";
    public int port = 6000;

    /// <summary>The toy that stands for whatever there is.</summary>
    public string playerObj = "";

    readonly Dictionary<uint, SceneObject> spawned = [];
    readonly List<IDisposable> steps = [];
    NetworkTransport? client;

    protected override void OnStart()
    {
        client = new(OnMessage);
        client.Connected += OnClientConnectInternal;
        client.Disconnected += (_, why) => Log.Error($"No host plays on {ipAddress}:{port} (any more): ./play --match-host --port {port} opens one. {why}");
        steps.AddRange([Loop.Add(Phase.Input, client.Poll), Loop.Add(Phase.End, client.Flush)]);
        client.Connect(ipAddress, port, MatchVersion.Own, Account, "");
    }

    protected override void OnUpdate()
    {
        if (!Devices.WasPressed(Key.A)) return;
        Log.Info("kEYcODE.A");
        StartRoutine(Record());
    }

    protected override void OnDestroy()
    {
        foreach (var step in steps) step.Dispose();
        client?.Dispose();
    }

    static IEnumerator Record()
    {
        var log = new TestMemoryUsageLog(DateTime.Now.ToString("yyyy-MM-dd HH.mm.ss", CultureInfo.InvariantCulture));
        yield return log.StartRecordWithWhile("ClassA", new ClassA());
    }

    void OnClientConnectInternal(NetworkConnection host)
    {
        Log.Info($"NetworkManager:OnClientConnectInternal: {ipAddress}:{port}");
        host.Send(new C2SClientReady { uniqueID = Account, username = Account });
    }

    void OnMessage(NetworkConnection host, short type, NetworkReader message)
    {
        switch (type)
        {
            case MessageType.S2CLoginOk: OnClientSceneInternal(host, Read<S2CLoginOK>(message)); break;
            case ObjectMessageType.Spawn: ClientSpawnHandler(Read<ObjectSpawn>(message)); break;
            case ObjectMessageType.Gone: ClientUnSpawnHandler(Read<ObjectGone>(message).netID); break;
        }
    }

    static T Read<T>(NetworkReader message) where T : MessageBase, new()
    {
        var read = new T();
        read.Deserialize(message);
        return read;
    }

    /// <summary>There is no scene to load here, so the host may tell at once what stands in it.</summary>
    static void OnClientSceneInternal(NetworkConnection host, S2CLoginOK login)
    {
        Log.Info($"NetworkManager:OnClientSceneInternal: {login.mapName}");
        host.Send(new C2SRequestSpawnConnectionObject { groupID = login.groupID, uniqueID = login.uniqueID });
    }

    void ClientSpawnHandler(ObjectSpawn news)
    {
        ClientUnSpawnHandler(news.netID);
        spawned[news.netID] = CreatePlayer(news.position, $"{news.data}_{news.asset}");
    }

    void ClientUnSpawnHandler(uint thing)
    {
        if (spawned.Remove(thing, out var gone)) gone.Destroy();
    }

    SceneObject CreatePlayer(Vector3 pos, string name)
    {
        Log.Info($"{name} stands at {pos}");
        var made = SceneTree.Create(name);
        made.Position = pos;
        made.Add<ToyView>(view => view.toy = playerObj);
        return made;
    }

    /// <summary>A little of everything that a walk through memory meets.</summary>
    public sealed class ClassA
    {
        public int a, b;
        public Vector3 v3;
        public List<int> intList = [0, 1, 2, 3];
        public Dictionary<int, int> dic = new() { [0] = 0, [1] = 1, [2] = 2, [3] = 3 };
        public bool bl;
    }
}
