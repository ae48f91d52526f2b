using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Client.Stores;

/// <summary>The match that is being prepared or played: who takes part, and where.</summary>
public static class UIFightPrepareData
{
    static TeamView? team;
    static CustomRoomView? room;
    static Dictionary<string, int> voiceMembers = [];

    /// <summary>The lobby's name of the match, and of its voice room.</summary>
    public static string GameID { get; set; } = "";

    /// <summary>The match's number on the game server.</summary>
    public static int GroupID { get; set; }

    /// <summary>Of a developer who enters a match without the lobby.</summary>
    public static PuppetSkinView? puppetSkinView { get; set; }

    /// <summary>Row of the scene table.</summary>
    public static int SceneID { get; set; } = -1;

    /// <summary>What the player chose to play.</summary>
    public static WarType FightType { get; set; }

    /// <summary>By which rules the match runs.</summary>
    public static GameManager.GameType ViewFightType { get; private set; }

    // Team and room outlive a match, so that their members can play another.
    public static bool IsTeamLeader { get; set; }
    public static bool IsRoomHost { get; set; }

    public static CustomRoomView? RoomInformation
    {
        get => room;
        set
        {
            if (value?.RoomId != room?.RoomId) UIEvents.OnTeamInfomationChanged.RaiseAll();
            room = value;
        }
    }

    public static TeamView? TeamInformation
    {
        get => team;
        set
        {
            if (value?.TeamId != team?.TeamId) UIEvents.OnTeamInfomationChanged.RaiseAll();
            team = value;
        }
    }

    /// <summary>In the player's own team or room.</summary>
    public static bool IsWith(string account) => team?.Members.Any(member => member.Account == account) == true || room?.Members.Any(member => member.Account == account) == true;

    // Looking for rivals
    public static int MatchGuessWaitTime { get; set; }
    public static float MatchWaitTime { get; set; }

    // Rivals found: everybody has to agree
    public static PreMatchResultNotify? PreMatch { get; set; }
    public static bool IsMatchConfirmed { get; set; }

    /// <summary>The player's own side.</summary>
    public static Camp TeamType { get; set; }

    // Choosing puppets
    public static int SelectRoleTime { get; set; }
    public static float SelectRoleStartTime { get; set; }

    /// <summary>Everybody's choice by account.</summary>
    public static Dictionary<string, BattlePuppetView> TeamInfo { get; set; } = [];

    /// <summary>Who speaks, by account.</summary>
    public static Dictionary<string, int> VoiceMembers
    {
        get => voiceMembers;
        set
        {
            voiceMembers = value;
            UIEvents.OnUpdateVoiceRoomMemberID.RaiseAll(value);
        }
    }

    public static void SetViewFightType(WarType type) => ViewFightType = GameManager.TypeOf(type);

    /// <summary>Clears the match; the team stays together.</summary>
    public static void ResetData()
    {
        (GameID, GroupID, SceneID, TeamType) = ("", 0, -1, Camp.None);
        (MatchGuessWaitTime, MatchWaitTime, SelectRoleTime, SelectRoleStartTime) = (0, 0, 0, 0);
        (PreMatch, puppetSkinView, IsMatchConfirmed) = (null, null, false);
        TeamInfo = [];
        UIFightData.Players = [];
        voiceMembers = [];
    }
}
