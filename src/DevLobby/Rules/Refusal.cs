/*
 * Lets a rule stop at any depth by throwing, with a number that tells the player why. Codes names
 * these numbers, and the handlers throw a Refusal with one of them in place of returning an
 * answer. Since the sentence for a code is looked up in the table of errors, a number changed here
 * must be changed there, too.
 */
namespace Knockabout.DevLobby.Rules;

/// <summary>Ends a rule: the answer carries only the code, whose sentence stands in the table of errors.</summary>
sealed class Refusal(int code) : Exception($"Refused with {code}")
{
    public int Code => code;
}

/// <summary>
/// One code may serve several rules, so look at where it is thrown before changing its sentence.
/// </summary>
static class Codes
{
    /// <summary>
    /// Also refuses a greeting whose file can't be taken.
    /// </summary>
    public const int UnknownTicket = 101;
    /// <summary>
    /// Also for names that look like another player's number or like the lobby's own news.
    /// </summary>
    public const int NameTaken = 102;
    public const int BadName = 103;
    public const int OtherVersion = 104;
    public const int HouseFull = 105;
    public const int NoStamina = 111;
    public const int TeamFull = 201;
    public const int TeamGone = 202;
    public const int LeaderOnly = 203;
    public const int NotReady = 204;
    public const int Busy = 205;
    public const int InTeamAlready = 206;
    public const int InvitationGone = 207;
    public const int Searching = 208;
    public const int WithOthers = 209;
    public const int JustLeft = 210;
    public const int TheirVersion = 211;
    public const int AskedByOthers = 212;
    public const int RoomFull = 301;
    public const int TooExpensive = 501;
    public const int SoldOut = 502;
    public const int NotForSale = 503;
    public const int OwnedAlready = 504;
    public const int NotOpenYet = 505;
    public const int CostsMore = 506;
    /// <summary>
    /// For props it also means too few of them, or a count below 1.
    /// </summary>
    public const int NotOwned = 511;
    public const int Useless = 512;
    public const int Unsaleable = 513;
    public const int AnotherChest = 521;
    public const int ChestNotReady = 522;
    public const int SeatClosed = 531;
    public const int WrongSeat = 532;

    /// <summary>The only refusal that a wardrobe takes for one.</summary>
    public const int NotYourClothes = -1;

    public const int TooFewPatches = 542;
    public const int NotDone = 602;
    public const int TakenAlready = 603;
    public const int NeedsPass = 604;
    public const int TakenToday = 611;
    /// <summary>
    /// Also the answer for a ranking that isn't in the tables.
    /// </summary>
    public const int EventOver = 621;
    public const int TooFewToSwap = 622;
    public const int NoSwapsLeft = 623;
    public const int UnknownGiftCode = 631;
    public const int UsedGiftCode = 632;
    /// <summary>
    /// Also thrown when the greeting that was played is no longer the owner's.
    /// </summary>
    public const int UnknownPlayer = 1001;
    public const int Blocked = 1002;
    public const int WantsQuiet = 1003;
    public const int FollowedAlready = 1004;
    public const int ListFull = 1005;
    public const int FriendsOnly = 1006;
    public const int NoLikesLeft = 1007;
    public const int ThatIsYou = 1010;
    /// <summary>
    /// Both the pause between new names and the monthly limit on moving end here.
    /// </summary>
    public const int Later = 1101;
    public const int BadWords = 1102;
    public const int TooMuch = 1104;
    public const int InMatchAlready = 2001;
    public const int ClosedToday = 2002;
    public const int NotConfirmed = 2004;
    public const int NoRoom = 2005;
    public const int MailTaken = 4000;
    public const int MailGone = 4001;
}
