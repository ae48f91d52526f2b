using Google.Protobuf;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Setup;
using Knockabout.Protocol;

namespace Knockabout.Client.Tests.Screens;

public sealed class InvitationTests : FlowGame
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_looks_for_rivals_alone_leaves_the_queue_for_a_friend(bool isToRoom)
    {
        Server.Knobs.IsOnline = true;
        using var host = LogIn();
        if (isToRoom) host.Ask<CreateRoomResponse>(new CreateRoomRequest());
        else host.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        Press("quickStartObject");
        Play.Until(() => Stage == EGameType.MatchRankSolo, what: "the search");
        host.Send(isToRoom ? new InvitePlayerForRoomRequest { Account = Me } : new InvitePlayerRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");
        Press("acceptButton");
        Play.Until(() => IsOpen(isToRoom ? UINames.UIMatchRoom : UINames.UIMatchTeam), what: "the friend's company");
    }

    [Theory]
    [InlineData(false, "leaves")]
    [InlineData(false, "stays away")]
    [InlineData(false, "goes to somebody else")]
    [InlineData(true, "leaves")]
    [InlineData(true, "stays away")]
    [InlineData(true, "goes to somebody else")]
    public void An_invitation_ends_when_its_host_is_no_longer_there(bool isToRoom, string end)
    {
        using var host = LogIn();
        using var other = LogIn();
        foreach (var guest in (Guest[])[host, other])
        {
            if (isToRoom) guest.Ask<CreateRoomResponse>(new CreateRoomRequest());
            else guest.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        }
        host.Send(Invite(Me));
        Await(UINames.UIMatchInvite, "acceptButton");

        if (end == "leaves") host.Send(isToRoom ? new LeaveRoomRequest() : new ExitTeamRequest());
        else if (end == "stays away")
        {
            Server.Cut(host.Account.account);
            Loop.Run(20);
            Assert.True(IsOpen(UINames.UIMatchInvite), "The host could still come back");
        }
        else
        {
            other.Send(Invite(host.Account.account));
            if (isToRoom) host.Send(new AnswerRoomInviteRequest { InviteId = host.Hear<InvitePlayerForRoomNotify>().InviteId, Accept = true });
            else host.Send(new AnswerTeamInviteRequest { InviteId = host.Hear<InvitePlayerNotify>().InviteId, Accept = true });
        }
        Play.Until(() => !IsOpen(UINames.UIMatchInvite), what: "its end");
        Assert.Contains(host.Role.Name, Toast);

        IMessage Invite(string account) => isToRoom ? new InvitePlayerForRoomRequest { Account = account } : new InvitePlayerRequest { Account = account };
    }
}
