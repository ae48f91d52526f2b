using Google.Protobuf;

namespace Knockabout.Client.Tools;

/// <summary>The words around the figures of a report's line; without the middle ones their part is left out.</summary>
public sealed record ReportWords(string Sent, string Received, string? Result, string? Count, string Cost);

/// <summary>Sends one request and waits for its answer. Most kinds of work are only a row of <see cref="Works"/>.</summary>
public class RequestTestsWork<TAnswer> : BaseTestsWork where TAnswer : IMessage
{
    readonly ReportWords words;
    readonly Func<float, IMessage>? request;

    /// <param name="request">Null where a class of its own makes the request.</param>
    /// <param name="take">Reads the answer; false if it belongs to something else.</param>
    public RequestTestsWork(WorkSettings settings, ReportWords words, Func<float, IMessage>? request, Func<SendRecord, TAnswer, bool> take) : base(settings)
    {
        (this.words, this.request) = (words, request);
        Hear<TAnswer>(answer =>
        {
            if (workData.sendTime > 0 && take(workData, answer)) workData.receiveTime = Now;
        });
    }

    public override void SendRequest(float lat)
    {
        SendMessage(Request(lat));
        workData.sendTime = Now;
    }

    public override string GetResultInfo()
    {
        var result = words.Result is null ? "" : $"{words.Result}{(workData.isSuccess ? "成功" : "失败")}，";
        var count = words.Count is null ? "" : $"{words.Count}{workData.findCount}，";
        return $"{words.Sent}{workData.sendTime}，{words.Received}{workData.receiveTime}，{result}{count}{words.Cost}{GetCostTime}。";
    }

    protected virtual IMessage Request(float lat) => request!(lat);
}
