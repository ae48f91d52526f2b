using Knockabout.Match.Rules;

namespace Knockabout.Match.Setup;

/// <summary>
/// How far the player has come on the way from the lobby into a match and back. The hundreds give the stage,
/// the rest the kind of match; from 1001 on the match runs on this very machine.
/// </summary>
public enum EGameType
{
    Lobby = 0,
    Teaming = 101,
    TeamingMatch = 112,
    TeamingRank = 113,
    TeamingBounty = 114,
    TeamingBomb = 115,
    TeamingFootball = 116,
    Match = 201,
    MatchRankSolo = 202,
    MatchPoint = 203,
    MatchTeam = 212,
    MatchRank = 213,
    MatchBounty = 214,
    MatchBomb = 215,
    MatchFootball = 216,
    MatchConfirm = 301,
    MatchConfirmRankSolo = 302,
    MatchConfirmPoint = 303,
    MatchConfirmTeam = 312,
    MatchConfirmRank = 313,
    MatchConfirmBounty = 314,
    MatchConfirmBomb = 315,
    MatchConfirmFootball = 316,
    SelectRole = 401,
    FightLoading = 501,
    Fight = 601,
    FightMatch = 612,
    FightRank = 613,
    FightBounty = 614,
    FightBomb = 615,
    FightFootball = 616,
    FightResult = 701,
    SpecialFlow = 1000,
    Tutorial = 1001,
    LocalGame = 1002,
    LocalPractice = 1003,
}
