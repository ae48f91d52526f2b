using Knockabout.Data.Helpers;
using Knockabout.Data.Packs;

namespace Knockabout.Client.Link;

/// <summary>A pack that has arrived and is unpacked beside the game.</summary>
/// <param name="bundle">Its entry in the list of packs, which knows what must come out.</param>
sealed class CompressedFile(AssetBundleInfo bundle)
{
    static readonly TimeSpan longestWait = TimeSpan.FromSeconds(1);

    Task<FileState> unpacking = Task.FromResult(FileState.Waiting);

    public AssetBundleInfo Bundle => bundle;

    public FileState State { get; set; }

    public int RetryTimes { get; set; }

    /// <summary>When the next try may begin.</summary>
    public double RestEnd { get; set; }

    public void Start()
    {
        State = FileState.Uncompressing;
        unpacking = Task.Run(Unpack);
    }

    /// <summary>Learns how it went, once it is over.</summary>
    public bool IsDone()
    {
        if (!unpacking.IsCompleted) return false;
        State = unpacking.IsCompletedSuccessfully ? unpacking.Result : FileState.Fail;
        return true;
    }

    /// <summary>Scripted runs play a minute in a second.</summary>
    public void Await() => unpacking.ContinueWith(static _ => { }).Wait(longestWait);

    /// <summary>The pack from before stays until the new one is whole. A damaged one goes, so that it is fetched again.</summary>
    FileState Unpack()
    {
        var fresh = bundle.PackPath + ".new";
        Util.CheckFilePath(fresh);
        bool isWhole = Util.LZ4Decompress(bundle.TravelPath, fresh, delete: false, bundle.LargestUnpacked) && Hash(fresh) == bundle.md5Hash;
        if (isWhole) Util.Rename(fresh, bundle.PackPath);
        File.Delete(fresh);
        File.Delete(bundle.TravelPath);
        return isWhole ? FileState.Success : FileState.Damaged;
    }

    static string Hash(string file)
    {
        using var bytes = File.OpenRead(file);
        return Util.GetFileMd5Hash(bytes);
    }
}

enum FileState
{
    Waiting,
    Uncompressing,
    Success,
    Fail,
    Damaged,
}
