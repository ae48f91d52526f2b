/*
 * Serves packs over HTTP from memory, so that tests can run a whole update against it. Publish
 * fills a dictionary, keyed by requested file name, with the version, the list, the manifest and
 * the compressed packs, and Answer looks up the last part of the address there. Serve takes one
 * visit after another until Dispose aborts the listener. The two switches and the indexer spoil
 * answers, and Asked keeps what was requested, so tests set them between updates.
 */
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using Knockabout.Data.Helpers;
using Knockabout.Data.Packs;
using Knockabout.Protocol.Wire;

namespace Knockabout.Client.Tests.Link;

/// <summary>A web server of packs that can do everything wrong.</summary>
sealed class PackServer : IDisposable
{
    readonly HttpListener listener = new();
    readonly Dictionary<string, byte[]> files = [];

    public PackServer()
    {
        // Port 0 lets the system pick a free port. The probe must let go of it before the
        // listener, whose prefix needs a fixed number, can take it.
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        Port = ((IPEndPoint)probe.LocalEndpoint).Port;
        probe.Stop();
        listener.Prefixes.Add($"http://127.0.0.1:{Port}/");
        listener.Start();
        LocalLine.Serve(Port);
        _ = Serve();
    }

    public int Port { get; }

    /// <summary>Packs that were asked for, with the byte from which on.</summary>
    public List<string> Asked { get; } = [];

    /// <summary>Breaks the connection in the middle of a pack.</summary>
    public bool SendsHalf { get; set; }

    /// <summary>Takes every question for a pack and says nothing.</summary>
    public bool IsSilent { get; set; }

    /// <summary>
    /// Keys are the names that travel, such as hats.7z and not hats.pack. Reading one that was not
    /// published throws.
    /// </summary>
    public byte[] this[string pack]
    {
        get => files[pack];
        set => files[pack] = value;
    }

    public void Publish(int version, params (string Name, string Text)[] packs)
    {
        // Packs left out of the new version are forgotten, so asking for them gives 404.
        files.Clear();
        var manifest = new AssetBundleManifest();
        var list = new List<AssetBundleInfo>();
        foreach (var (name, text) in packs)
        {
            manifest.packs[name] = new() { files = [$"Texts/{Path.GetFileNameWithoutExtension(name)}.tsv"] };
            Add(name, AssetBundle.Pack([(manifest.packs[name].files[0], Encoding.UTF8.GetBytes(text))]));
        }
        // The manifest travels like a pack and needs its own row, so it is added after the loop
        // has filled it and before the list becomes text. It holds paths only, so a changed text
        // leaves its hash as it was.
        Add("Android", Encoding.UTF8.GetBytes(Util.ToJson(manifest)));
        files["AndroidVersion.txt"] = Encoding.UTF8.GetBytes($"{version}");
        files["AssetBundleInfo.txt"] = Encoding.UTF8.GetBytes(AssetBundleInfoManager.ToText(list));

        void Add(string name, byte[] bytes)
        {
            var packed = Util.LZ4Compress(bytes, 1);
            // The hash is that of the unpacked bytes, while the size is that of the compressed
            // ones.
            var info = new AssetBundleInfo(name, Convert.ToHexStringLower(MD5.HashData(bytes)), packed.Length);
            list.Add(info);
            files[info.compressedFileName] = packed;
        }
    }

    public void Dispose()
    {
        LocalLine.StopServing(Port);
        listener.Abort();
    }

    async Task Serve()
    {
        while (listener.IsListening)
        {
            try
            {
                Answer(await listener.GetContextAsync());
            }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException)
            {
                // Aborting the listener makes the pending wait throw, which is the normal end of
                // this loop.
                return;
            }
        }
    }

    void Answer(HttpListenerContext visit)
    {
        var name = Path.GetFileName(visit.Request.Url!.AbsolutePath);
        bool isPack = name.EndsWith(".7z", StringComparison.Ordinal);
        // "bytes=60-" loses its first six characters and the closing dash and gives 60; without
        // the header it is 0.
        int from = int.Parse(visit.Request.Headers["Range"]?["bytes=".Length..^1] ?? "0");
        if (isPack) Asked.Add($"{name} {from}");
        if (isPack && IsSilent) return;
        if (!files.TryGetValue(name, out var bytes))
        {
            visit.Response.StatusCode = 404;
            visit.Response.Close();
            return;
        }
        // From byte 40 of 100 this says "bytes 40-99/100".
        if (from > 0) (visit.Response.StatusCode, visit.Response.Headers["Content-Range"]) = (206, $"bytes {from}-{bytes.Length - 1}/{bytes.Length}");
        visit.Response.ContentLength64 = bytes.Length - from;
        // The length announced above stays that of the whole rest, so a half is recognisable as
        // broken off. With 100 bytes left, 50 are sent.
        visit.Response.OutputStream.Write(bytes, from, isPack && SendsHalf ? (bytes.Length - from) / 2 : bytes.Length - from);
        visit.Response.OutputStream.Flush();
        if (isPack && SendsHalf) visit.Response.Abort();
        else visit.Response.Close();
    }
}
