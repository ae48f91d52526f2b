using System.Text.Json.Nodes;
using Knockabout.Engine.Scenes;

namespace Knockabout.Client.Tools;

/// <summary>Only listens, and reports the last thing that somebody called out.</summary>
public sealed class ReceiveBoardCastTestsWork : BaseTestsWork
{
    public ReceiveBoardCastTestsWork(WorkSettings settings) : base(settings) =>
        Hear<SyncChatMsgResponse>(message =>
        {
            workData.data = (string?)JsonNode.Parse(message.MsgContent)?["content"] ?? "";
            workData.receiveDateTime = Clock.Now;
        });

    public override string GetResultInfo() => $"收到广播时间：{workData.receiveDateTime}内容是：{workData.data}";
}
