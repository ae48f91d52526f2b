namespace Knockabout.Client.Tools;

/// <summary>What the clients of a load test do; the number is the command line's.</summary>
public enum WorkType
{
    None,
    Chat,
    Shake,
    Nearby,
    Radar,
    Register,
    CheckIn,
    GetActivityRewards,
    Exchange,
    GetMailRewards,
    ReceiveBoardCast,
    GetActivityProcess,
    OnlyGetMailList,
    WaitPushMailAndRequestMail,
    SupportPlayer,
    GetSocialUserList,
    GetSocialUserInfo,
    MatchResult,
}
