/*
 * Leads a login through two stages. Login starts the platform's own, which reports back to
 * OnLoginSuccess; that keeps the data and calls LoginToAccount, whose answer TakeReply judges and
 * passes to the callbacks. loginSDK has to be set before Init, as only Init makes the platform
 * ready, and until then IsReady holds back Login and its siblings. The object outlives scene
 * changes.
 */
using System.Text.Json;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Link;

/// <summary>Logs in at a platform and then, with what that says, at the account service. Without a platform it does nothing.</summary>
public sealed class LoginSDKManager : ComponentSingleton<LoginSDKManager>
{
    const int AccountSeconds = 5;

    /// <summary>Codes of a failed account login beside the service's own.</summary>
    public const int NoAnswer = -2, Unreadable = -1;

    static bool inited;

    public ILoginSDK? loginSDK;
    public Action? BackToAccount, onLogoutSuccess;
    public Action<string>? onLoginSDKSuccess, onLoginAccountSuccess;
    public Action<int>? onLoginAccountFailure;

    bool sdkInitialized;
    string _accountURL = "";

    public string SDKLoginData { get; set; } = "";

    public string SDK_UID { get; set; } = "";

    public string GAME_UID { get; set; } = "";

    /// <summary>The account service's last good answer.</summary>
    public string AccountLoginData { get; private set; } = "";

    /// <summary>Works once in a process.</summary>
    public void Init(string accountURL)
    {
        if (inited) return;
        (inited, _accountURL) = (true, accountURL.Trim());
        sdkInitialized = loginSDK?.Initialize() == true;
    }

    public bool IsReady()
    {
        if (!sdkInitialized) Log.Info("SDK is not ready!!!!!!");
        return sdkInitialized;
    }

    public void Login()
    {
        if (!IsReady()) return;
        // Forgotten so that the same account counts as new in TakeReply, which otherwise would
        // call nobody.
        GAME_UID = "";
        loginSDK!.Login();
    }

    /// <summary>
    /// Without a ready platform the player counts as a guest.
    /// </summary>
    public bool CheckIsGuestAccount() => !IsReady() || loginSDK!.CheckIsGuestAccount(SDKLoginData);

    public void Logout()
    {
        if (!IsReady()) return;
        loginSDK!.Logout();
        onLogoutSuccess?.Invoke();
    }

    public void ChangeAccount()
    {
        if (IsReady()) loginSDK!.ChangeAccount();
    }

    public void BindAccount()
    {
        if (IsReady()) loginSDK!.BindAccount();
    }

    public void OnLoginSuccess(string data)
    {
        // Kept before the callback, so that listeners can already read it; without a platform the
        // data stay as they came.
        SDKLoginData = loginSDK?.FormatLoginDataJson(data) ?? data;
        onLoginSDKSuccess?.Invoke(SDKLoginData);
        LoginToAccount();
    }

    public void LoginToAccount() => StartRoutine(WebRequestManager.PostMethodToUrlCoroutine(_accountURL, "{}", AccountSeconds,
        (isAnswered, response) => TakeReply(isAnswered ? response?.Text : null)));

    /// <summary>Null for a request that failed.</summary>
    public void TakeReply(string? reply)
    {
        if (reply is null)
        {
            onLoginAccountFailure?.Invoke(NoAnswer);
            return;
        }
        var (code, account) = Read(reply);
        if (code is null) Log.Error("未能成功获取到用户信息！！！！！");
        // An unreadable reply has a null code, which also differs from 0 and is reported as -1; a
        // service code such as 7 goes on unchanged.
        if (code != 0)
        {
            onLoginAccountFailure?.Invoke(code ?? Unreadable);
            return;
        }
        AccountLoginData = reply;
        // A repeated login to the same account renews the kept answer but calls nobody.
        if (GAME_UID == account) return;
        GAME_UID = account;
        if (onLoginAccountSuccess is not null) onLoginAccountSuccess(reply);
        else BackToAccount?.Invoke();
    }

    protected override void OnCreate() => Owner.KeepAcrossScenes();

    static (int? Code, string Account) Read(string reply)
    {
        try
        {
            using var json = JsonDocument.Parse(reply);
            var root = json.RootElement;
            // A code of 1.5 gives null here, while one written as text, "0", makes TryGetInt32
            // throw, which the catch below turns into the same null.
            int? code = root.ValueKind == JsonValueKind.Object && root.TryGetProperty("code", out var value) && value.TryGetInt32(out int number) ? number : null;
            // The account becomes text before the document is disposed; 77 and "77" both give 77.
            return (code, code is not null && root.TryGetProperty("account", out var account) ? $"{account}" : "");
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            return (null, "");
        }
    }
}
