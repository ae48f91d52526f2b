using Knockabout.Engine;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Tools;

/// <summary>Waits until the lobby announces mail, and fetches it a little later, as players' clients do.</summary>
public sealed class WaitPushMailAndRequestMailTestsWork : RequestTestsWork<GetMailListResponse>
{
    const int LongestDelay = 50;

    public WaitPushMailAndRequestMailTestsWork(WorkSettings settings) : base(
        settings, new("向服务器请求邮件列表时间：", "收到邮件列表时间：", null, null, "请求到接收邮件共花费了："),
        null, (record, answer) => Works.Found(record, answer.UserMailList.Count))
    {
        Hear<PushNewMailResponse>(_ =>
        {
            int seconds = Random.Shared.Next(LongestDelay);
            Log.Info("OnPushNewMailResponse。");
            Log.Info($"wait for seconds{seconds}");
            FrameScheduler.CallAfter(seconds, RequestGetMailList);
        });
    }

    public override void SendRequest(float lat) => Log.Info("等待服务器推送邮件。");

    protected override Google.Protobuf.IMessage Request(float lat) => new GetMailListRequest();

    void RequestGetMailList()
    {
        base.SendRequest(0);
        Log.Info("向服务器请求邮件列表。");
    }
}
