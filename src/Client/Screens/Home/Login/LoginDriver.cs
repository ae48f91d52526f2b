using System.Collections;
using System.Globalization;
using Knockabout.Client.Link;
using Knockabout.Client.Stores;
using Knockabout.Client.Views;
using Knockabout.Data.Helpers;
using Knockabout.Data.Tables;
using Knockabout.Data.Texts;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Settings;

namespace Knockabout.Client.Screens;

/// <summary>
/// Leads the player from the account scene into the lobby: once at the start and after each full re-login,
/// when the scene calls <see cref="Begin"/> again.
/// </summary>
public sealed partial class LoginDriver : ComponentSingleton<LoginDriver>
{
    const int AccountSeconds = 5;

    /// <summary>For the connection, and again for the answer.</summary>
    const double Patience = 10;

    /// <summary>What the player has read since the game began.</summary>
    static readonly HashSet<string> warnings = [];

    AccountResponse? ticket;
    LoginResponse? answer;
    string? failure;

    /// <summary>Host and port of the account service.</summary>
    public static string AccountServer { get; set; } = "127.0.0.1:7700";

    /// <summary>Nobody else can come to a lobby that was opened without a port.</summary>
    public static bool IsOpenToFriends { get; set; } = true;

    /// <summary>The name under which this machine keeps its account at that service, where the address says nothing.</summary>
    public static string? AccountName { get; set; }

    /// <summary>Brings the game's files up to date before the login.</summary>
    public static Func<IEnumerator?> UpdateAssets { get; set; } = () => null;

    /// <summary>Where the account is kept that this machine has at that service.</summary>
    public static string AccountKey => $"{AccountAt}{AccountName ?? AccountServer}";

    /// <summary>The lobby draws no map that this player doesn't have.</summary>
    static string ClientVersion => $"{VersionStaticData.GetData()?.Version}.{AssetBundleDownloadManagerNew.GetPersistentVersion()}";

    static NetworkManager Link => NetworkManager.Instance;

    public void Begin()
    {
        StopAllRoutines();
        StartRoutine(Run());
    }

    protected override void OnCreate() => Owner.KeepAcrossScenes();

    IEnumerator Run()
    {
        (ticket, answer, failure) = (null, null, null);
        Link.LoginFailed -= OnLoginFailed;
        Link.LoginFailed += OnLoginFailed;
        UIViewManager.Instance.OpenUI(UINames.UILogin);
        UIEvents.OnSetSliderVisiable?.Invoke(true);
        Show(0);
        yield return WarnOfForgetting();
        yield return UpdateAssets();
        UIEvents.OnLoadingTipsChange?.Invoke(LanguageStaticData.GetInformationByCode("Login_Tip1"), UITipsData.GetTips());
        Show(30);
        yield return OpenAccount();
        if (failure is null && ticket!.matchVersion != MatchVersion.Own) yield return Warn("Login_OtherVersion");
        if (failure is null) yield return EnterLobby();
        if (failure == NetworkManager.LostText) ReconnectComponent.Instance.AskPlayer(AccountServer, Begin);
        else if (failure is not null) NetworkManager.Screens.Ask(failure, Begin, NetworkManager.Screens.Quit);
    }

    /// <summary>Rather before the evening than after it; but a disk may also fill up on the way.</summary>
    internal static IEnumerator WarnOfForgetting()
    {
        if (Folders.Unwritable is { } folder) yield return Warn(string.Format(CultureInfo.InvariantCulture, LanguageStaticData.GetInformationByCode("Login_Forgets"), folder));
    }

    static IEnumerator Warn(string text)
    {
        if (warnings.Add(text)) yield return Tell(text);
    }

    /// <summary>Waits until it was read.</summary>
    static IEnumerator Tell(string text)
    {
        bool isRead = false;
        UIMessageBox.Show(text, null, null, _ => isRead = true, MessageBoxButtons.Confirm);
        while (!isRead) yield return null;
    }

    /// <summary>Takes the account that this machine has at that service, else a new one.</summary>
    IEnumerator OpenAccount()
    {
        if (AccountName is null && !Preferences.Has(AccountKey)) yield return FindMovedLobby();
        if (failure is null && Preferences.GetText(AccountKey).Split(' ') is [var account, var key])
        {
            yield return Ask(new { account, key });
            if (ticket is { code: not 0 }) yield return GoInAsBefore(account, key);
        }
        if (failure is null && ticket is not { code: 0 })
        {
            yield return Ask(new { register = "1" });
            if (ticket is { code: 0 }) BeginNotes($"{ticket.account} {ticket.key}");
        }
        if (ticket is not { code: 0 })
        {
            failure ??= TextOf(ticket?.code);
            yield break;
        }
        Preferences.Set(AccountKey, $"{ticket.account} {ticket.key}");
        (UIPlayerData.BaseData.UID, PlayerPrefsManager.Lobby) = (ticket.account, AccountName is null ? $"@{FirstPlace(Preferences.GetText(AccountKey), AccountServer)}" : "");
        (UICommonData.LobbyServerIP, UICommonData.LobbyServerPort) = (ticket.ip, ticket.port);
        (UICommonData.URL_UploadFile, UICommonData.URL_DownloadFile) = (ticket.uploadFileUrl, ticket.downloadFileUrl);
        (UICommonData.VoicePort, UICommonData.Session) = (ticket.voicePort, ticket.sessionId);
        UICommonData.IsNormal = true;
        Show(50);
    }

    /// <summary>The lobby has lost that player. It may have found again whom it had lost before: for an evening it ran with another folder, or somebody has put a copy back.</summary>
    IEnumerator GoInAsBefore(string lost, string lostKey)
    {
        var known = Preferences.KeysFrom($"{AccountKey} ").Select(name => Preferences.GetText(name)).ToList();
        bool hasEntered = known.Remove($"{lost} {lostKey}");
        KeepAside(lost, lostKey); // older games kept only the usual one, whose place another is about to take
        foreach (var kept in known)
        {
            if (kept.Split(' ') is not [var account, var key]) continue;
            yield return AskFor(account, key);
            if (failure is not null) yield break;
            if (!isKnown) continue;
            yield return Ask(new { account, key });
            yield break;
        }
        if (AccountName is null) yield return FindMovedLobby();
        if (failure is not null) yield break;
        if (Preferences.GetText(AccountKey).Split(' ') is [var other, var otherKey] && otherKey != lostKey) yield return Ask(new { account = other, key = otherKey });
        else if (hasEntered) yield return Tell(UIUtilities.Say("Login_Lost", lost));
    }

    /// <summary>Whoever has come in, beside older ones of that name: another game may begin here at the same moment, and a lobby that has lost everybody counts from the first account again.</summary>
    static void KeepAside(string account, string key)
    {
        string kept = $"{account} {key}", name = $"{AccountKey} {account}";
        while (Preferences.GetText(name, kept) != kept) name += "+";
        Preferences.Set(name, kept);
    }

    IEnumerator Ask(object question) => WebRequestManager.PostMethodToUrlCoroutine($"http://{AccountServer}/login", Util.ToJson(question), AccountSeconds,
        (_, response) =>
        {
            // Some networks answer in the lobby's place, and nobody may lose their account to them.
            ticket = Util.ToObject<AccountResponse>(response?.Text) is { } told && (told.code != 0 || told.sessionId != "" || told.proof != "") ? told : null;
            if (ticket is null) failure = NetworkManager.LostText;
        });

    IEnumerator EnterLobby()
    {
        bool isSent = false;
        Lobby.Ignore<LoginResponse>(OnLogin);
        Lobby.Listen<LoginResponse>(OnLogin);
        Link.LoginLobby(() =>
        {
            isSent = true;
            Show(70);
            var login = new LoginRequest { Account = ticket!.account, Pwd = ticket.sessionId, SdkCode = "12", ClientVersion = ClientVersion, SdkVersion = MatchVersion.Own };
            InstallAttributionManager.Init(inviter => login.AttachData[(int)LoginAttachKey.InviteCode] = inviter);
            Lobby.Send(login);
        });
        yield return Await(() => isSent);
        yield return Await(() => answer is not null);
        if (failure is not null) Link.CloseConnect();
    }

    IEnumerator Await(Func<bool> condition)
    {
        double end = Clock.RealTime + Patience;
        while (failure is null && !condition())
        {
            if (Clock.RealTime > end) failure = NetworkManager.LostText;
            yield return null;
        }
    }

    static string TextOf(int? refusal) => ErrorCodeStaticData.GetErrorCode(refusal ?? 0)?.language ?? NetworkManager.LostText;

    void OnLoginFailed(NetError error) => failure = NetworkManager.LostText;

    static void Show(int percent) => UIEvents.OnLoadingPercentChange?.Invoke(percent, false);
}
