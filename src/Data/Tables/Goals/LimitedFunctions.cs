namespace Knockabout.Data.Tables;

/// <summary>Parts of the lobby that open with the player's progress.</summary>
public enum LimitedFunctions
{
    RankPvp = 1,
    PublicChat = 2,
    BattlePvp = 3,
    UploadPhoto = 4,
    FunnyMode = 5,
    RoomMode = 6,
    BeTeamMember = 7,
    NewGuideFinger = 8,
    NewGuideMask = 9,
    PopWindow = 10,
    Prop = 11,
}
