using System.Collections;
using System.Globalization;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Tools;
using Knockabout.Client.Views;
using Knockabout.Data.Packs;
using Knockabout.Data.Texts;
using Knockabout.Engine;
using Knockabout.Engine.Ui;
using Knockabout.Match.Setup;
using static Knockabout.Client.Link.AssetBundleDownloadManagerNew;
using ErrorCode = Knockabout.Client.Link.AssetBundleDownloadManagerNew.ErrorCode;

namespace Knockabout.Client.Screens;

/// <summary>
/// What players see of the update. New ones get what doesn't take long without a word, and so does everybody from the game's own
/// lobby; the others are asked first. Whoever says no, or whose network does, plays with what is there.
/// </summary>
/// <param name="isNewcomer">Has no account here yet.</param>
/// <param name="isOwn">Only from one folder of this disk into another.</param>
public sealed class AssetUpdate(bool isNewcomer, bool isOwn = false)
{
    /// <summary>Of the title's bar.</summary>
    const int Share = 30;

    /// <summary>Bytes. A strange lobby may have gigabytes.</summary>
    const long MostUnasked = 10 << 20;

    bool isLeft;
    ErrorCode error;

    static AssetBundleDownloadManagerNew Manager => AssetBundleDownloadManagerNew.Instance;

    public IEnumerator Run()
    {
        (Manager.OnError, Manager.OnDetectedServerAssets) = (code => error = code, Ask);
        bool goesOn = true;
        while (goesOn)
        {
            yield return Try();
            goesOn = false;
            if (!isLeft && error is ErrorCode.DownloadFail or ErrorCode.Unknown) yield return AskAgain(answer => goesOn = answer);
        }
        UIEvents.OnLoadingSkip?.Invoke(null);
        EndTrial();
        UseWhatIsThere();
    }

    /// <summary>
    /// At the start, so that most runs read everything only once. Packs with which the last run didn't get as far as its update
    /// wait for that of this run, which may mend them.
    /// </summary>
    public static void TryWhatIsThere()
    {
        if (!Directory.Exists(Config.PERSISTENT_DATA_PATH)) return;
        if (File.Exists(Trial))
        {
            Log.Error("The last start didn't get far with its packs: this one begins without them");
            return;
        }
        File.Create(Trial).Dispose();
        UseWhatIsThere();
    }

    /// <summary>Also for a start that something else has ended.</summary>
    public static void EndTrial()
    {
        if (File.Exists(Trial)) File.Delete(Trial);
    }

    /// <summary>Lies there from the start until the update is over.</summary>
    static string Trial => Config.PERSISTENT_DATA_PATH + "/trial";

    static void UseWhatIsThere()
    {
        if (!AssetBundleManager.Instance.Lay()) return;
        GameSettings.InitParam();
        DebugConfig.Read(); // a developer's own figures come before everybody's
        UIEvents.OnVersionChange?.Invoke();
    }

    IEnumerator Try()
    {
        error = ErrorCode.None;
        var update = Manager.StartRoutine(Manager.CheckAssetBundle());
        while (!update.IsOver && !isLeft)
        {
            if (Manager.IsStruggling) UIEvents.OnLoadingSkip?.Invoke(Leave);
            Show();
            yield return null;
        }
        update.Stop();
        Manager.Cancel();
    }

    void Leave() => isLeft = true;

    void Ask(long size, Action go)
    {
        if (isOwn || isNewcomer && size <= MostUnasked) go();
        else UIMessageBoxDownload.Show(Filled("Download_Text", Size(size)), Say("Download_Go"), Say("Btn_Cancel"), answer =>
        {
            if (answer == DialogResult.Confirm) go();
            else Leave();
        });
    }

    static IEnumerator AskAgain(Action<bool> onAnswer)
    {
        bool isAnswered = false;
        UIMessageBox.Show(Say("Update_Failed"), Say("Update_Retry"), Say("Update_Skip"), Say("MessageBox_001"), null, answer =>
        {
            isAnswered = true;
            onAnswer(answer == DialogResult.Confirm);
        });
        while (!isAnswered) yield return null;
    }

    static void Show()
    {
        var (text, part) = Manager switch
        {
            { managerState: ManagerState.DownloadServerAssets, CurrentSize: > 0 and var size } => (Filled("Update_Fetch", Size(size), Size(Manager.TotalSize)), size / (float)Manager.TotalSize),
            { managerState: ManagerState.UncompressServerAssets } => (Filled("Update_Unpack", $"{Manager.UncompressedSize}", $"{Manager.TotalCompressedSize}"), 1),
            _ => (Say("Update_Look"), 0),
        };
        UIEvents.OnLoadingTipsChange?.Invoke(text, Manager.CurrentSpeed > 0 ? Filled("Update_Speed", Size(Manager.CurrentSpeed)) : "");
        UIEvents.OnLoadingPercentChange?.Invoke((int)(part * Share), false);
    }

    static string Say(string key) => LanguageStaticData.GetInformationByCode(key);

    /// <summary>A pack's text may have a place that nothing fills: nobody would get past the update that mends it.</summary>
    static string Filled(string key, params ReadOnlySpan<string> values)
    {
        var text = Say(key);
        for (int i = 0; i < values.Length; i++) text = UITexts.Fill(text, i, values[i]);
        return text;
    }

    static string Size(long bytes) => bytes < 1_000_000
        ? $"{Math.Ceiling(bytes / 1000f)} kB"
        : string.Create(CultureInfo.InvariantCulture, $"{bytes / 1_000_000f:0} MB");
}
