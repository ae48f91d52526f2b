namespace Knockabout.DevLobby.Rules;

/// <summary>Ends a rule: the answer carries only the code, whose sentence stands in the table of errors.</summary>
sealed class Refusal(int code) : Exception($"Refused with {code}")
{
    public int Code => code;
}

static class Codes
{
    public const int UnknownTicket = 101;
    public const int NameTaken = 102;
    public const int BadName = 103;
    public const int Later = 1101;
    public const int NoStamina = 111;
    public const int TeamFull = 201;
    public const int TeamGone = 202;
    public const int LeaderOnly = 203;
    public const int NotReady = 204;
    public const int Busy = 205;
    public const int InTeamAlready = 206;
    public const int InvitationGone = 207;
    public const int TooExpensive = 501;
    public const int NotOwned = 511;
    public const int UnknownPlayer = 1001;
    public const int Blocked = 1002;
    public const int WantsQuiet = 1003;
    public const int FollowedAlready = 1004;
    public const int FriendsOnly = 1006;
    public const int NoLikesLeft = 1007;
    public const int ThatIsYou = 1010;
    public const int BadWords = 1102;
    public const int InMatchAlready = 2001;
    public const int ClosedToday = 2002;
    public const int NotConfirmed = 2004;
    public const int NoRoom = 2005;
}
