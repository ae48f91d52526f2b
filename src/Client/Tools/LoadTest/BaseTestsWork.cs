using System.Collections;
using Google.Protobuf;
using Knockabout.Client.Link;
using Knockabout.Data.Helpers;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Tools;

/// <summary>One client of a load test: it makes an account, logs into the lobby and does its work there.</summary>
public class BaseTestsWork
{
    const int AccountSeconds = 30;
    const float PINGDELTA = 8;

    readonly string url;
    readonly NetworkClient client = new();
    readonly UserInfo? userInfo;
    double currentPingTime;
    bool isRefused;

    public BaseTestsWork(WorkSettings settings)
    {
        (workType, userInfo) = (settings.Type, settings.Info);
        url = $"http://{settings.Ip}:{settings.Port}/login";
        client.ConnectionLost = _ => IsLost = true;
        client.AddProtoListener<LoginResponse>(OnLobbyLogin);
        client.AddProtoListener<PcodeNotify>(_ => isReady = true);
    }

    public AccountResponse? account { get; private set; }

    public SendRecord workData { get; } = new();

    public WorkType workType { get; }

    /// <summary>Inside the lobby and ready to work.</summary>
    public bool isReady { get; private set; }

    /// <summary>The connection broke; a load test must not lose any.</summary>
    public bool IsLost { get; private set; }

    /// <summary>Nothing more is to be expected of it.</summary>
    public bool IsOut => IsLost || isRefused;

    public bool havePrework { get; protected set; }

    public long GetCostTime => workData.receiveTime - workData.sendTime;

    public bool CheckIsPreFinished => !havePrework || workData.isPreSuccess;

    public bool CheckIsFinish => workData.receiveTime > 0;

    protected static long Now => Util.ToUnixMilliseconds(Clock.Now);

    /// <summary>Ends when the client is ready, or can't be.</summary>
    public IEnumerator Start()
    {
        var body = new StringContent("register=1");
        body.Headers.ContentType = new("application/json");
        yield return WebRequestManager.PostMethodToUrlCoroutine(url, body, AccountSeconds, OnAccount);
        isRefused = account is null;
        if (isRefused) yield break;

        client.StartClient(account!.ip, account.port);
        while (!client.ClientReady && !IsLost) yield return null;
        SendMessage(new LoginRequest { Account = account.account, Pwd = account.sessionId, SdkCode = "12" });
        while (!isReady && !IsOut) yield return null;
    }

    /// <summary>Runs the listeners of what has arrived; the driver calls it after each tick's updates.</summary>
    public void Update()
    {
        client.AwaitArrivals();
        client.PrintError();
        if (!client.ClientReady) return;
        if (Clock.RealTime - currentPingTime >= PINGDELTA)
        {
            currentPingTime = Clock.RealTime;
            client.SendPing();
        }
        client.ExcuteMessages();
    }

    public void Close() => client.CloseClient();

    /// <summary>What must be done before the work is measured.</summary>
    public virtual void SendPreRequest(float lat) { }

    public virtual void SendRequest(float lat) => workData.sendTime = workData.receiveTime = Now;

    /// <summary>The client's line of the report.</summary>
    public virtual string GetResultInfo() => "";

    /// <summary>Forgets the last round's answer.</summary>
    public void Rest() => (workData.sendTime, workData.receiveTime, workData.isSuccess) = (0, 0, false);

    protected void SendMessage(IMessage message) => client.SendMessage(message.Descriptor.Name, message);

    protected void Hear<T>(Action<T> listener) where T : IMessage => client.AddProtoListener(listener);

    void OnAccount(bool isAnswered, WebResponse? response)
    {
        if (!isAnswered)
        {
            Log.Info($"Something went wrong, and returned error: {url}");
            return;
        }
        var answer = Util.ToObject<AccountResponse>(response!.Text);
        if (answer is null) Log.Error("未能成功获取到用户信息！！！！！");
        else if (string.IsNullOrEmpty(answer.errorMsg)) account = answer;
    }

    void OnLobbyLogin(LoginResponse answer)
    {
        if (workType == WorkType.Register) Log.Info($"{Clock.Now}-->UID:{account!.account}, OnLobbyLogin Code:{answer.Code}, DATA:{answer.RoleData}");
        isRefused = answer.Code != 0;
        if (isRefused) return;
        if (workType is WorkType.Shake or WorkType.Nearby or WorkType.Radar && userInfo is { lat: not 0, lng: not 0 })
            SendMessage(new SyncLocationRequest { Lat = userInfo.lat, Lng = userInfo.lng });
        else isReady = true;
    }
}
