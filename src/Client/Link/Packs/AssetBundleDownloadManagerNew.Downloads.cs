/*
 * Fetches the wanted packs side by side and keeps count of their size, progress and speed. Fetch
 * fills totalDownloadFiles, calls StartDownload and then waits for downloadAllCompleted, while
 * OnUpdate drives DoDownLoadFile, which collects finished files, records the good ones and fills
 * the free places. Completion only means that nothing runs or waits any more, so
 * AllDownloadSuccess has to be asked afterwards.
 */
using Knockabout.Data.Packs;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Link;

partial class AssetBundleDownloadManagerNew
{
    readonly List<DownloadFile> totalDownloadFiles = [], downloadingFiles = [];
    bool startDownloading, downloadAllCompleted;
    long lastFetched, speed;
    double lastTime;

    /// <summary>Without a byte, by the clock on the wall; then the try has failed.</summary>
    public static TimeSpan LongestSilence { get; set; } = TimeSpan.FromSeconds(15);

    public long TotalSize => totalDownloadFiles.Sum(file => file.BundleFile.compressedFileSize);

    public long CurrentSize => totalDownloadFiles.Sum(file => file.DownloadSize);

    /// <summary>Bytes a second, of the second before.</summary>
    public long CurrentSpeed
    {
        get
        {
            // Measured only when read, and at most once a second: 3,000,000 more bytes after 1.5
            // seconds give 2,000,000, and readers in between get the last result.
            if (downloadAllCompleted) return 0;
            if (Clock.RealTime - lastTime < 1) return speed;
            long fetched = totalDownloadFiles.Sum(file => file.Fetched);
            speed = (long)((fetched - lastFetched) / (Clock.RealTime - lastTime));
            (lastFetched, lastTime) = (fetched, Clock.RealTime);
            return speed;
        }
    }

    /// <summary>
    /// Also true for an empty list, which lets an update with nothing to fetch pass the check in
    /// CheckAssetBundle.
    /// </summary>
    public bool AllDownloadSuccess => totalDownloadFiles.TrueForAll(file => file.State == DownloadState.Success);

    void StartDownload() => (startDownloading, lastTime) = (true, Clock.RealTime);

    void ForgetDownloads()
    {
        totalDownloadFiles.Clear();
        downloadingFiles.Clear();
        (startDownloading, downloadAllCompleted, lastFetched, speed) = (false, false, 0, 0);
    }

    /// <summary>Fills every free place at once, or a hundred small packs would take as many seconds.</summary>
    void DoDownLoadFile()
    {
        // The list is already filled while the player is still being asked, so nothing may start
        // before StartDownload.
        if (!startDownloading) return;
        foreach (var file in downloadingFiles) file.Await();
        // Evaluated once, so that the removal and the judging below work on the same files.
        var done = downloadingFiles.Where(file => file.IsDone).ToList();
        downloadingFiles.RemoveAll(done.Contains);
        foreach (var file in done)
            if (file.Error is { } error) Retry(file, error);
            else file.State = DownloadState.Success;
        Remember(done.Where(file => file.State == DownloadState.Success).Select(file => file.BundleFile).ToList());
        foreach (var file in totalDownloadFiles.Where(file => file.State == DownloadState.Waiting && Clock.RealTime >= file.RestEnd).Take(maxThread - downloadingFiles.Count).ToList())
        {
            file.StartDownload();
            downloadingFiles.Add(file);
        }
        // A file resting between two tries still counts as waiting and holds back the end.
        if (downloadingFiles.Count > 0 || totalDownloadFiles.Exists(file => file.State == DownloadState.Waiting)) return;
        (downloadAllCompleted, startDownloading) = (true, false);
    }

    /// <summary>Listed at once, so that an update that breaks off fetches only the rest next time.</summary>
    void Remember(List<AssetBundleInfo> packs)
    {
        if (packs.Count > 0) AssetBundleInfoManager.MergeFileInfo(_persistentBundleInfoList, packs);
    }

    void Retry(DownloadFile file, string error)
    {
        IsStruggling = true;
        // With maxRetryTime at 3, the first three errors lead back to Waiting and the fourth to
        // Fail.
        file.State = ++file.RetryTime > maxRetryTime ? DownloadState.Fail : DownloadState.Waiting;
        file.RestEnd = Clock.RealTime + PackRest;
        if (file.State == DownloadState.Fail) Log.Error($"{file.BundleFile.bundleFileName} can't be fetched: {error}");
    }
}
