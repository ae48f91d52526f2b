/*
 * Fetches one pack over HTTP into a part file and moves it to the travel path once its length
 * matches the list. StartDownload runs this as a background task, while the owner polls IsDone and
 * then reads Error. Progress goes through two counters, accessed with Interlocked because they
 * cross threads. Here only a start changes State; the outcome is the owner's to enter.
 */
using System.Net;
using System.Net.Http.Headers;
using Knockabout.Data.Packs;
using Knockabout.Protocol.Wire;

namespace Knockabout.Client.Link;

/// <summary>
/// A pack on its way. What has arrived stays on the disk, so that the next try goes on from there, be it after a new start.
/// </summary>
sealed class DownloadFile(AssetBundleInfo bundleFile, string folderUrl)
{
    static readonly HttpClient client = WebRequestManager.OpenWeb();

    readonly Uri url = new($"{folderUrl}/{bundleFile.compressedFileName}");
    CancellationTokenSource patience = new();
    Task receiving = Task.CompletedTask;
    /// <summary>
    /// With 300 bytes on the disk and 700 more arriving, received ends at 1000 and fetched at 700;
    /// beginning anew resets only received.
    /// </summary>
    long received, fetched;

    public AssetBundleInfo BundleFile => bundleFile;

    public DownloadState State { get; set; }

    public int RetryTime { get; set; }

    /// <summary>When the next try may begin.</summary>
    public double RestEnd { get; set; }

    public long DownloadSize => Interlocked.Read(ref received);

    /// <summary>Bytes that have come over the line, without what lay on the disk already.</summary>
    public long Fetched => Interlocked.Read(ref fetched);

    public bool IsDone => receiving.IsCompleted;

    public string? Error => receiving.Exception?.InnerException?.Message ?? (receiving.IsCanceled ? "there was no answer in time" : null);

    public void StartDownload()
    {
        State = DownloadState.Downloading;
        // A cancelled source stays cancelled, so each try needs its own.
        patience = new();
        receiving = Task.Run(Fetch);
    }

    /// <summary>Scripted runs play a minute in a second and would be over before anything has come.</summary>
    public void Await() => LocalLine.AwaitAnswer(url, receiving.ContinueWith(static _ => { }));

    public void Stop() => patience.Cancel();

    async Task Fetch()
    {
        await Receive();
        // Receive has closed the part file by now and throws on a wrong length, so only packs of
        // full length get this far.
        File.Move(bundleFile.PartPath, bundleFile.TravelPath, overwrite: true);
    }

    async Task Receive()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(bundleFile.PartPath)!);
        using var part = new FileStream(bundleFile.PartPath, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        part.Seek(0, SeekOrigin.End);
        Interlocked.Exchange(ref received, part.Length);
        // A part file that is already whole needs no request, only the move.
        if (part.Length > 0 && part.Length == bundleFile.compressedFileSize) return;

        patience.CancelAfter(AssetBundleDownloadManagerNew.LongestSilence);
        using var request = new HttpRequestMessage(HttpMethod.Get, url);
        if (part.Length > 0) request.Headers.Range = new RangeHeaderValue(part.Length, null);
        using var response = await client.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, patience.Token);
        bool goesOn = response.StatusCode == HttpStatusCode.PartialContent && response.Content.Headers.ContentRange?.From == part.Length;
        // A plain 200 brings the pack from its first byte, so appending it to 300 old ones would
        // spoil it. A 416 empties the part file too, before the next line throws; after a 503 it
        // stays for the next try.
        if (response.StatusCode == HttpStatusCode.RequestedRangeNotSatisfiable || response.IsSuccessStatusCode && !goesOn) BeginAnew(part);
        response.EnsureSuccessStatusCode();
        await Receive(response.Content, part);
        if (part.Length != bundleFile.compressedFileSize) throw new IOException($"only {part.Length} bytes have come");
    }

    async Task Receive(HttpContent content, FileStream part)
    {
        using var stream = await content.ReadAsStreamAsync(patience.Token);
        var buffer = new byte[64 << 10];
        while (await stream.ReadAsync(buffer, patience.Token) is > 0 and var count)
        {
            // Each chunk restarts the countdown, so a slow line may take long but not fall silent.
            patience.CancelAfter(AssetBundleDownloadManagerNew.LongestSilence);
            Interlocked.Add(ref fetched, count);
            await part.WriteAsync(buffer.AsMemory(0, count), patience.Token);
            if (Interlocked.Add(ref received, count) <= bundleFile.compressedFileSize) continue;
            BeginAnew(part);
            throw new IOException("more has come than the list says");
        }
    }

    void BeginAnew(FileStream part)
    {
        // Shortening also pulls the stream's position back to 0, where the next write lands.
        part.SetLength(0);
        Interlocked.Exchange(ref received, 0);
    }
}

enum DownloadState
{
    Waiting,
    Downloading,
    Success,
    Fail,
}
