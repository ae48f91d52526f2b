using Google.Protobuf;
using Knockabout.Client.Link;
using Knockabout.Client.Screens;
using Knockabout.Client.Stores;
using Knockabout.Client.Tests.DevLobby;
using Knockabout.Client.Views;
using Knockabout.Data.Tables;
using Knockabout.Engine.Input;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Tests.Ui;
using Knockabout.Engine.Ui;
using Knockabout.Match.Setup;
using Knockabout.Protocol;
using PuppetLooks = Knockabout.Engine.Drawing.PuppetView;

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

    /// <summary>The list offers the button for them, too.</summary>
    [Fact]
    public void Whoever_looks_for_rivals_from_an_empty_team_of_their_own_leaves_both_for_a_friend()
    {
        Server.Knobs.IsOnline = true;
        using var host = LogIn();
        host.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        UIFightPrepareData.FightType = WarType.Rank;
        Lobby.Send(new CreateTeamRequest { Type = WarType.Rank });
        Await(UINames.UIMatchTeam, "_startMatchButton");
        Press("_startMatchButton");
        Play.Until(() => Stage == EGameType.MatchRank, what: "the search");
        Assert.Equal(GameStatus.Matching, Assert.Single(host.Ask<FindFriendsResponse>(new FindFriendsRequest { Account = Me }).SocialUserList).Status);
        host.Send(new InvitePlayerRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");
        Press("acceptButton");
        Play.Until(() => UIFightPrepareData.TeamInformation?.Members.Count == 2, what: "the friend's team");
        Assert.Equal(EGameType.TeamingRank, Stage);
    }

    [Fact]
    public void Whose_match_begins_while_a_friend_asks_has_said_no()
    {
        using var host = LogIn();
        host.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        Press("quickStartObject");
        Play.Until(() => Stage == EGameType.MatchRankSolo, what: "the search");
        host.Send(new InvitePlayerRequest { Account = Me });
        Play.Until(() => IsOpen(UINames.UIMatchInvite), what: "the invitation");
        Assert.Equal(UIPlayerData.BaseData.UserName, host.Hear<RefuseInviteNotify>(60).RoleName);
        Assert.False(IsOpen(UINames.UIMatchInvite));
    }

    [Fact]
    public void Whoever_is_asked_by_a_friend_answers_them_and_a_stranger_from_before_hears_no()
    {
        using var first = LogIn();
        using var second = LogIn();
        Lobby.Send(new AcceptFollowApplyRequest { Account = second.Account.account });
        first.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        second.Ask<CreateRoomResponse>(new CreateRoomRequest());
        first.Ask<InvitePlayerResponse>(new InvitePlayerRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");
        Assert.Equal(0, second.Ask<InvitePlayerForRoomResponse>(new InvitePlayerForRoomRequest { Account = Me }).Code);
        Assert.Equal(UIPlayerData.BaseData.UserName, first.Hear<RefuseInviteNotify>().RoleName);
        Play.Until(() => UICommonData.InviteInfo?.RoleName == second.Role.Name, what: "the second question");
        Press("acceptButton");
        Play.Until(() => IsOpen(UINames.UIMatchRoom), what: "the room");
        Assert.Empty(second.All<RefuseInviteNotify>());
    }

    /// <summary>It used to press the cross beside the last one who had come.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Escape_leaves_ones_own_company_and_sends_nobody_away(bool isRoom)
    {
        using var friend = LogIn();
        Lobby.Send(isRoom ? new CreateRoomRequest() : new CreateTeamRequest { Type = WarType.Rank });
        Play.Until(() => IsOpen(isRoom ? UINames.UIMatchRoom : UINames.UIMatchTeam), what: "the own company");
        Lobby.Send(isRoom ? new InvitePlayerForRoomRequest { Account = friend.Account.account } : new InvitePlayerRequest { Account = friend.Account.account });
        if (isRoom) friend.Send(new AnswerRoomInviteRequest { InviteId = friend.Hear<InvitePlayerForRoomNotify>().InviteId, Accept = true });
        else friend.Send(new AnswerTeamInviteRequest { InviteId = friend.Hear<InvitePlayerNotify>().InviteId, Accept = true });
        Play.Until(() => SceneTree.FindAll<UIButton>().Any(button => button.Owner is { Name: "_removeButton", IsActive: true }), what: "the friend");

        Hand.Tap(Key.Escape);
        Play.Until(() => !IsOpen(isRoom ? UINames.UIMatchRoom : UINames.UIMatchTeam), what: "the way out");
        Assert.Empty(friend.All<RemoveFromTeamNotify>());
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

    [Fact]
    public void Friends_read_a_new_name_at_once()
    {
        using var friend = LogIn();
        var account = friend.Account.account;
        friend.Send(new AcceptFollowApplyRequest { Account = Me });
        FriendManager.RequestFollowFriend(account);
        Play.Until(() => UIPlayerData.FriendData.GetFriend(account) is not null, what: "the friend");
        Lobby.Send(new CreateTeamRequest { Type = WarType.Rank });
        Play.Until(() => IsOpen(UINames.UIMatchTeam), what: "the team");

        Assert.Equal(0, friend.Ask<ChangeNicknameResponse>(new ChangeNicknameRequest { Nickname = "Marzipan" }).Code);
        Play.Until(() => SceneTree.FindAll<UIText>().Any(text => text.Owner is { Name: "_playerName", IsActive: true } && text.Text == "Marzipan"), what: "the new name");
    }

    [Fact]
    public void A_team_sees_what_everybody_wears()
    {
        using var leader = LogIn();
        var borrowed = leader.Role.PuppetSkins.Select(skin => RoleSkinStaticData.GetRoleSkinByID(skin.TemplateId)!).First(skin => skin.skinPath == "Puppets/Tops/Mochi");
        var look = new PuppetSkinView { Costume1 = borrowed.ID };
        Assert.Equal(0, leader.Ask<SavePuppetSkinResponse>(new SavePuppetSkinRequest { PuppetSdtId = leader.Role.ShowPuppet, SkinView = look }).Code);
        leader.Ask<CreateTeamResponse>(new CreateTeamRequest { Type = WarType.Rank });
        leader.Send(new InvitePlayerRequest { Account = Me });
        Await(UINames.UIMatchInvite, "acceptButton");
        Press("acceptButton");
        Play.Until(() => IsOpen(UINames.UIMatchTeam), what: "the team");
        string[] tops = [.. SceneTree.FindAll<LobbyPlayer>().Where(puppet => puppet.Owner.IsActive).Select(puppet => puppet.Get<PuppetLooks>()!.Look.Top)];
        var own = RoleStaticData.GetRoleByID(UIPlayerData.BaseData.ShowPuppet)!.roleModel;
        Assert.Equal(["Puppets/Tops/Mochi", own.Replace("Puppets", "Puppets/Tops", StringComparison.Ordinal)], tops);

        var standing = SceneTree.FindAll<LobbyPlayer>().Where(puppet => puppet.Owner.IsActive).ToArray();
        leader.Send(new SetTeamReadyRequest { Ready = true });
        Play.Until(() => UIFightPrepareData.TeamInformation!.Members.All(member => member.Ready), what: "everybody's yes");
        Assert.All(standing, puppet => Assert.True(puppet.Exists()));
    }
}
