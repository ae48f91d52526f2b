/*
 * Measures the time from a request for a ranked match to a notice about its outcome. The prework
 * asks for the mail list, reads the mail whose content is Exp, and succeeds when that is answered.
 */
using Google.Protobuf;

namespace Knockabout.Client.Tools;

/// <summary>Looks for a match, after taking the experience that opens matches.</summary>
public sealed class MatchResultTestsWork : BaseTestsWork
{
    string outcome = "";

    public MatchResultTestsWork(WorkSettings settings) : base(settings)
    {
        Outcome<MatchResultNotify>("OnReceiveSuccessMatch");
        Outcome<PreMatchResultNotify>("OnPreMatchResultNotify");
        Outcome<RematchNotify>("OnReMatch");
        Outcome<OpenRoomFailNotify>("OnOverTime");
        Outcome<LocalBattleNotify>("OnReceiveLocalBattleNotify");
        Hear<ReadMailResponse>(_ => workData.isPreSuccess = true);
        Hear<GetMailListResponse>(list =>
        {
            // Without such a mail isPreSuccess stays false, and the client is left out of the
            // round.
            if (list.UserMailList.FirstOrDefault(mail => mail.Content == "Exp") is { } mail) SendMessage(new ReadMailRequest { MailId = mail.MailId });
        });
    }

    public override void SendPreRequest(float lat)
    {
        havePrework = true;
        SendMessage(new GetMailListRequest());
    }

    public override void SendRequest(float lat)
    {
        SendMessage(new MatchRoomRequest { Type = WarType.Rank });
        workData.sendTime = Now;
    }

    public override string GetResultInfo() =>
        $"{account?.account} >向服务器请求匹配时间：{workData.sendTime}，收到匹配结果时间：{workData.receiveTime}，共花费了：{GetCostTime}，结果：{outcome}。";

    /// <summary>
    /// A nonzero receiveTime ends the driver's wait; a further notice overwrites both name and
    /// time.
    /// </summary>
    void Outcome<T>(string name) where T : IMessage => Hear<T>(_ => (outcome, workData.receiveTime) = (name, Now));
}
