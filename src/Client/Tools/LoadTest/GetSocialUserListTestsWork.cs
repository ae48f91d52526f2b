/*
 * Measures the request for the list of followed players, after a prework in which SendPreRequest
 * sends one follow message per target and the listener counts the answers.
 */
namespace Knockabout.Client.Tools;

/// <summary>Follows some players, then reads the list of them.</summary>
public sealed class GetSocialUserListTestsWork : RequestTestsWork<GetSocialUserListResponse>
{
    readonly string[] targets;
    int getResponse;

    public GetSocialUserListTestsWork(WorkSettings settings) : base(
        settings, new("向服务器提交请求关注列表时间：", "收到回调时间：", "请求关注列表：", "关注数量：", "共花费了："),
        null, (record, answer) => Works.Found(record, answer.SocialUserList.Count))
    {
        targets = settings.TargetUIDs.Split(',', StringSplitOptions.RemoveEmptyEntries);
        // With nine targets, the ninth answer completes the prework.
        Hear<AcceptFollowApplyResponse>(_ => workData.isPreSuccess = ++getResponse == targets.Length);
    }

    public override void SendPreRequest(float lat)
    {
        // Without targets no answer would come, so the driver must not wait for one.
        havePrework = targets.Length > 0;
        foreach (var target in targets) SendMessage(new AcceptFollowApplyRequest { Account = target });
    }

    protected override Google.Protobuf.IMessage Request(float lat) => new GetSocialUserListRequest { PageSize = 5, Sex = -1, Lat = lat };
}
