/*
 * Unpacks the fetched packs that still lie at their TravelPath, several at a time.
 * StartUncompressFile collects them, DoUncompressFile moves them along with each update, and Fetch
 * waits for uncompressAllCompleted before it looks at AllUncompressSuccess.
 */
using Knockabout.Data.Packs;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Link;

partial class AssetBundleDownloadManagerNew
{
    readonly List<CompressedFile> compressedFiles = [], uncompressingFiles = [];
    bool startUncompressing, uncompressAllCompleted;

    /// <summary>How many packs there are to unpack.</summary>
    public int TotalCompressedSize => compressedFiles.Count;

    public int UncompressedSize => compressedFiles.Count(file => file.State == FileState.Success);

    /// <summary>
    /// A damaged or failed pack keeps this false, and CheckAssetBundle then doesn't write the new
    /// version; with no packs at all it is true.
    /// </summary>
    public bool AllUncompressSuccess => UncompressedSize == TotalCompressedSize;

    /// <summary>Also what an earlier update has fetched and not unpacked.</summary>
    void StartUncompressFile()
    {
        compressedFiles.AddRange(_persistentBundleInfoList
            .Where(info => File.Exists(info.TravelPath)).Select(info => new CompressedFile(info)));
        startUncompressing = true;
    }

    void ForgetFiles()
    {
        compressedFiles.Clear();
        uncompressingFiles.Clear();
        (startUncompressing, uncompressAllCompleted) = (false, false);
    }

    void DoUncompressFile()
    {
        if (!startUncompressing) return;
        if (!Loop.IsLive)
            foreach (var file in uncompressingFiles) file.Await();
        // Copied first, because the loop removes from the list it would otherwise be walking
        // through.
        foreach (var file in uncompressingFiles.Where(file => file.IsDone()).ToList())
        {
            uncompressingFiles.Remove(file);
            // Only Fail is tried again, after a rest and up to three times; a fourth failure stays
            // Fail. Damaged is final at once.
            if (file.State == FileState.Fail && ++file.RetryTimes <= maxRetryTime) (file.State, file.RestEnd) = (FileState.Waiting, Clock.RealTime + PackRest);
            if (file.State == FileState.Damaged) Distrust(file.Bundle);
        }
        foreach (var file in compressedFiles.Where(file => file.State == FileState.Waiting && Clock.RealTime >= file.RestEnd).Take(maxThread - uncompressingFiles.Count).ToList())
        {
            file.Start();
            uncompressingFiles.Add(file);
        }
        // With nothing to unpack, the first update after the start already gets past this and ends
        // the wait in Fetch.
        if (uncompressingFiles.Count > 0 || compressedFiles.Exists(file => file.State == FileState.Waiting)) return;
        (uncompressAllCompleted, startUncompressing) = (true, false);
    }

    /// <summary>The version from before still works, but the next update has to fetch the pack again.</summary>
    void Distrust(AssetBundleInfo bundle)
    {
        Log.Error($"{bundle.bundleFileName} arrived damaged");
        AssetBundleInfoManager.MergeFileInfo(_persistentBundleInfoList, bundle with { md5Hash = "" });
    }
}
