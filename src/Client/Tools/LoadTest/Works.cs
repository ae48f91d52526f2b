using Google.Protobuf;
using Knockabout.Engine;

namespace Knockabout.Client.Tools;

/// <summary>What a load test's clients need to know; the driver fills it from the command line.</summary>
public sealed record WorkSettings(string Ip, int Port, WorkType Type, UserInfo? Info, string TargetUIDs, int UsedData);

/// <summary>The kinds of work, most of them one request and what to make of its answer.</summary>
public static class Works
{
    const string Callback = "收到回调时间：", Request = "请求：", Cost = "共花费了：";

    public static BaseTestsWork GetWork(WorkSettings s) => s.Type switch
    {
        WorkType.Shake => Search(s, "向服务器提交摇一摇时间：", null, new() { SearchType = SocialSearchType.Shakesearch }),
        WorkType.Nearby => Search(s, "向服务器提交附近的人时间：", "附近人数：", new() { SearchType = SocialSearchType.Nearbysearch, Sex = -1 }),
        WorkType.Radar => Search(s, "向服务器提交雷达时间：", "雷达找到人数：", new() { SearchType = SocialSearchType.Startradarsearch }),
        WorkType.CheckIn => Ask<CheckinResponse>(s, "向服务器提交签到时间：", new CheckinRequest(), answer => answer.Code),
        WorkType.GetActivityRewards => Ask<GetActivityRewardsResponse>(s, "向服务器提交领取任务奖励时间：", new GetActivityRewardsRequest { ActivityId = 2000201 }, answer => answer.Code),
        WorkType.Exchange => Ask<GetActivityRewardsResponse>(s, "向服务器提交兑换时间：", new GetActivityRewardsRequest { ActivityId = 3000101 }, answer => answer.Code),
        WorkType.GetActivityProcess => Ask<GetActivityProgressResponse>(s, "向服务器提交请求任务列表时间：", new GetActivityProgressRequest(), _ => 0),
        WorkType.GetSocialUserInfo => Ask<GetSocialUserInfoResponse>(
            s, "向服务器提交查询用户社交信息时间：", new GetSocialUserInfoRequest { Account = FirstTarget(s) }, _ => 0),
        WorkType.SupportPlayer => new RequestTestsWork<SupportResponse>(
            s, new("向服务器提交点赞时间：", "收到点赞回调时间：", "点赞：", null, Cost), _ => new SupportRequest { Account = FirstTarget(s) }, (record, answer) => Success(record, answer.Code == 0)),
        WorkType.OnlyGetMailList => new RequestTestsWork<GetMailListResponse>(
            s, new("向服务器获取邮件列表时间：", "收到邮件列表时间：", null, null, "请求到接收邮件列表共花费了："), _ => AskForMail(), (record, answer) => Found(record, CountMail(answer))),
        WorkType.GetMailRewards => new GetMailRewardsTestsWork(s),
        WorkType.WaitPushMailAndRequestMail => new WaitPushMailAndRequestMailTestsWork(s),
        WorkType.GetSocialUserList => new GetSocialUserListTestsWork(s),
        WorkType.MatchResult => new MatchResultTestsWork(s),
        WorkType.ReceiveBoardCast => new ReceiveBoardCastTestsWork(s),
        _ => new BaseTestsWork(s),
    };

    public static GetMailListRequest AskForMail()
    {
        Log.Info("获取邮件列表:");
        return new();
    }

    public static int CountMail(GetMailListResponse list)
    {
        Log.Info($"获取邮件列表成功 :{list.UserMailList.Count}");
        return list.UserMailList.Count;
    }

    public static bool Found(SendRecord record, int count)
    {
        record.findCount = count;
        return Success(record, true);
    }

    public static bool Success(SendRecord record, bool isSuccess)
    {
        record.isSuccess = isSuccess;
        return true;
    }

    static string FirstTarget(WorkSettings settings) => settings.TargetUIDs.Split(',')[0];

    static RequestTestsWork<T> Ask<T>(WorkSettings settings, string sent, IMessage request, Func<T, int> codeOf) where T : IMessage =>
        new(settings, new(sent, Callback, Request, null, Cost), _ => request, (record, answer) => Success(record, codeOf(answer) == 0));

    /// <summary>Answers to other kinds of search arrive too and don't count.</summary>
    static RequestTestsWork<FindFriendsResponse> Search(WorkSettings settings, string sent, string? count, FindFriendsRequest request) =>
        new(settings, new(sent, Callback, Request, count, Cost), _ => request,
            (record, answer) => answer.SearchType == request.SearchType && Found(record, answer.SocialUserList.Count));
}
