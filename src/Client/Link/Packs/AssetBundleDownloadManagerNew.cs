using System.Collections;
using System.Globalization;
using Knockabout.Data.Helpers;
using Knockabout.Data.Packs;
using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Link;

/// <summary>
/// Brings the packs on this machine up to date with the server's. Whatever breaks off, the packs from before still work, what
/// has arrived stays, and the next update goes on from there.
/// </summary>
public sealed partial class AssetBundleDownloadManagerNew : ComponentSingleton<AssetBundleDownloadManagerNew>
{
    const int maxRetryTime = 3, TextSeconds = 5;

    /// <summary>Between two tries.</summary>
    const float TextRest = 0.1f, PackRest = 1;

    List<AssetBundleInfo> _persistentBundleInfoList = [];
    string answer = "";
    bool skipped;

    public enum ManagerState { Readying, CheckServerAssets, DownloadServerAssets, UncompressServerAssets, End }

    public enum ErrorCode { None, NetworkErr, DownloadFail, Unknown }

    /// <summary>Asked with the size of what is new; the download begins when the continuation is called.</summary>
    public Action<long, Action>? OnDetectedServerAssets { get; set; }

    public Action<ErrorCode>? OnError { get; set; }

    public Action<ManagerState>? OnManagerStateChanged { get; set; }

    /// <summary>End means that the last update succeeded.</summary>
    public ManagerState managerState { get; private set; }

    /// <summary>Something had to be tried again, so that this may take a while.</summary>
    public bool IsStruggling { get; private set; }

    public int maxThread { get; } = Math.Max(2, Environment.ProcessorCount);

    /// <summary>The version that the packs on this machine have; -1 without any.</summary>
    public static int GetPersistentVersion()
    {
        var file = Config.PERSISTENT_DATA_PATH + Config.VERSION_FILE_NAME;
        return File.Exists(file) ? AssetBundleInfoManager.ToVersion(Util.ReadTextFromFile(file)) : -1;
    }

    /// <summary>The version that players have before their eyes: at least that of the game's own files.</summary>
    public static int ShownVersion => Math.Max(GetPersistentVersion(), VersionStaticData.GetData()?.VersionID ?? 0);

    /// <summary>The whole update. Judge by <see cref="managerState"/> how it went.</summary>
    public IEnumerator CheckAssetBundle()
    {
        Forget();
        if (Claim() is not { } claim)
        {
            Log.Info("Another game brings the packs up to date, this one plays with those that are there");
            yield break;
        }
        using (claim)
        {
            int localVer = ReadLocal();
            Announce(ManagerState.CheckServerAssets);
            yield return GetStringDataFromServer($"{Config.ASSET_BUNDLE_SERVER_PATH}{Config.VERSION_FILE_NAME}?v={Util.ToUnixMilliseconds(Clock.Now)}");
            if (answer == "") yield break;
            Config.CurrentServerVersion = AssetBundleInfoManager.ToVersion(answer);
            Log.Info($"ServerVersion = {Config.CurrentServerVersion}");
            if (localVer < Config.CurrentServerVersion)
            {
                yield return Fetch(string.Format(CultureInfo.InvariantCulture, Config.SWITH_ASSET_SERVER_PATH, Config.CurrentServerVersion));
                if (answer == "" || !AllDownloadSuccess || !AllUncompressSuccess) yield break;
                if (!skipped) AssetBundleInfoManager.WriteVersionFileToDisk(Config.CurrentServerVersion);
            }
            managerState = ManagerState.End;
        }
    }

    /// <summary>Stops an update whose routine nobody follows any more.</summary>
    public void Cancel()
    {
        foreach (var file in downloadingFiles) file.Stop();
        Forget();
    }

    protected override void OnUpdate()
    {
        DoDownLoadFile();
        DoUncompressFile();
    }

    protected override void OnDestroy() => Cancel();

    IEnumerator Fetch(string versionFolder)
    {
        yield return GetStringDataFromServer(versionFolder + Config.ASSET_BUNDLE_INFO_NAME);
        var newest = AssetBundleInfoManager.WhatHasRoom(AssetBundleInfoManager.ConvertToBundleInfoList(answer));
        if (newest.Count == 0) answer = ""; // some networks answer in the server's place
        if (answer == "") yield break;
        var wanted = AssetBundleInfoManager.GetNewestBundleInfo(_persistentBundleInfoList, newest, out skipped);
        if (wanted.Count > 0)
        {
            Announce(ManagerState.DownloadServerAssets);
            totalDownloadFiles.AddRange(wanted.Select(info => new DownloadFile(info, versionFolder)));
            bool mayStart = TotalSize == 0 || OnDetectedServerAssets is null;
            if (!mayStart) OnDetectedServerAssets!(TotalSize, () => mayStart = true);
            while (!mayStart) yield return null;
            Keep(newest.SelectMany(info => new[] { info.TravelPath, info.PartPath }), Config.PERSISTENT_DATA_PATH_COMPRESSED_FILE, "*");
            StartDownload();
            while (!downloadAllCompleted) yield return null;
            if (!AllDownloadSuccess)
            {
                OnError?.Invoke(ErrorCode.DownloadFail);
                yield break;
            }
        }
        Announce(ManagerState.UncompressServerAssets);
        AssetBundleManager.Instance.CloseAll();
        Keep(newest.Select(info => info.PackPath), Config.PERSISTENT_DATA_PATH, $"*{Config.ASSET_BUNDLE_EXTENSION}*");
        StartUncompressFile();
        while (!uncompressAllCompleted) yield return null;
        if (AllUncompressSuccess) yield break;
        KeepWhatIsThere();
        OnError?.Invoke(ErrorCode.Unknown);
    }

    /// <summary>Leaves the text in <see cref="answer"/>; empty, after several tries, where there is none.</summary>
    IEnumerator GetStringDataFromServer(string url)
    {
        answer = "";
        for (int tries = 0; answer == "" && tries <= maxRetryTime; tries++)
        {
            if (tries > 0) yield return Wait.RealSeconds(TextRest);
            yield return WebRequestManager.GetMethodToUrlCoroutine(url, TextSeconds, (isThere, response) => answer = isThere ? response!.Text.Trim() : "");
            IsStruggling |= answer == "";
        }
        if (answer == "") OnError?.Invoke(ErrorCode.NetworkErr);
    }

    void Forget()
    {
        (managerState, IsStruggling, skipped, answer) = (ManagerState.Readying, false, false, "");
        ForgetDownloads();
        ForgetFiles();
    }

    /// <summary>Two games with one folder would write the same files.</summary>
    static FileStream? Claim()
    {
        try
        {
            Directory.CreateDirectory(Config.PERSISTENT_DATA_PATH);
            return new FileStream(Config.PERSISTENT_DATA_PATH + "/in-use", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>
    /// The version that needs no looking into. Where a listed file is lost, none does, also after an update that breaks off; nor where
    /// the list itself is, as each version has the pack that says what is in the others.
    /// </summary>
    int ReadLocal()
    {
        _persistentBundleInfoList = AssetBundleInfoManager.ReadFileInfoFromDisk();
        bool isWhole = KeepWhatIsThere() && _persistentBundleInfoList.Exists(info => info.bundleFileName == Config.ASSET_BUNDLE_PLATFORM_FOLDER_NAME);
        if (!isWhole) File.Delete(Config.PERSISTENT_DATA_PATH + Config.VERSION_FILE_NAME);
        return GetPersistentVersion();
    }

    /// <summary>A pack that is listed and not there would count as fetched for ever.</summary>
    bool KeepWhatIsThere()
    {
        if (_persistentBundleInfoList.RemoveAll(info => !IsThere(info)) == 0) return true;
        AssetBundleInfoManager.WriteFileInfoToDisk(_persistentBundleInfoList);
        return false;
    }

    /// <summary>What the server has no more goes, and parts of what it had: each version could leave as much behind.</summary>
    void Keep(IEnumerable<string> paths, string folder, string pattern)
    {
        var kept = paths.Select(Path.GetFullPath).ToHashSet();
        foreach (var file in Directory.CreateDirectory(folder).GetFiles(pattern, SearchOption.AllDirectories))
            if (!kept.Contains(file.FullName)) Loop.Guard(file.Delete); // another game may be reading it
        KeepWhatIsThere();
    }

    static bool IsThere(AssetBundleInfo info) => File.Exists(info.PackPath) || File.Exists(info.TravelPath);

    void Announce(ManagerState state)
    {
        managerState = state;
        OnManagerStateChanged?.Invoke(state);
    }
}
