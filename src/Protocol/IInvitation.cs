namespace Knockabout.Protocol;

/// <summary>A friend asks somebody to come: into a team or into a room.</summary>
public interface IInvitation
{
    string InviteId { set; }
    string Account { set; }
    string RoleName { set; }
    string HeadImage { set; }
    string HeadFrame { set; }
    int PvpLevel { set; }
    WarType Type { set; }
    Sex Sex { set; }
}

public partial class InvitePlayerNotify : IInvitation;

public partial class InvitePlayerForRoomNotify : IInvitation;
