/*
 * Measures how long the lobby takes to answer a request for a mail's attachments. The driver first
 * calls SendPreRequest, whose mail list sets targetMailInfo and isPreSuccess; Request relies on
 * that mail.
 */
namespace Knockabout.Client.Tools;

/// <summary>Takes what is attached to a mail. Whoever goes on asking finds it taken, which is no failure.</summary>
public sealed class GetMailRewardsTestsWork : RequestTestsWork<ReadMailResponse>
{
    UserMailInfo? targetMailInfo;

    public GetMailRewardsTestsWork(WorkSettings settings) : base(
        settings, new(" >向服务器领取邮件奖励时间：", "收到邮件奖励时间：", "领取奖励：", null, "请求到接收邮件共花费了："),
        null, (record, answer) =>
        {
            // Rest() leaves data as it is, so a later answer with another code still counts as
            // success once one was 0.
            if (answer.Code == 0) record.data = "taken";
            return Works.Success(record, record.data != "");
        })
    {
        Hear<GetMailListResponse>(list =>
        {
            Works.CountMail(list);
            // UsedData 0 takes the first mail; 13 takes the first with exactly 13 attachments.
            targetMailInfo = list.UserMailList.FirstOrDefault(mail => settings.UsedData == 0 || mail.Attachments.Count == settings.UsedData);
            workData.isPreSuccess = targetMailInfo is not null;
        });
    }

    public override void SendPreRequest(float lat)
    {
        havePrework = true;
        SendMessage(Works.AskForMail());
    }

    public override string GetResultInfo() => account?.account + base.GetResultInfo();

    protected override Google.Protobuf.IMessage Request(float lat) => new ReadMailRequest { MailId = targetMailInfo!.MailId };
}
