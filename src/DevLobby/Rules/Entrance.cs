using System.Net;
using Google.Protobuf;
using Knockabout.Data.Tables;
using Knockabout.DevLobby.Link;
using Knockabout.Engine;
using Knockabout.Engine.Scenes;

namespace Knockabout.DevLobby.Rules;

/// <summary>Lets players in and back in. Of all others, only those who play matches for the lobby are heard.</summary>
sealed class Entrance
{
    readonly Dictionary<Session, Player> inside = [];
    readonly LobbyRules lobby;
    readonly Newcomers newcomers;

    public Entrance(LobbyRules lobby)
    {
        (this.lobby, newcomers) = (lobby, new Newcomers(lobby));
        lobby.Answer<SyncStateRequest, SyncStateResponse>((player, _) =>
        {
            lobby.Listen(player); // the last thing that a login asks
            return Stages.Synced(player);
        });
        lobby.Listening += player =>
        {
            if (player.GainFreeThings()) player.TellChanges(); // told like this they are marked as new, and no box opens
        };
        lobby.On<SyncTimeRequest>((player, _) => player.Send(new SyncTimeResponse { Time = Stamp.Now }));
    }

    public void Handle(Session session, string name, IMessage message)
    {
        if (Limits.Breach(message) is { } field)
        {
            Log.ErrorOnce($"Refused for what stands in {field}");
            Refuse(session, name);
            return;
        }
        switch (message)
        {
            case Ping:
                session.Send(new Pong());
                break;
            case LoginRequest or ReconnectRequest when !session.IsOpen:
                break; // Given up: by now the player may be here on another line.
            case LoginRequest login:
                session.Send(lobby.Try(() => LogIn(session, login), name));
                break;
            case ReconnectRequest reconnect:
                session.Send(lobby.Try(() => Reconnect(session, reconnect), name));
                break;
            default:
                if (inside.TryGetValue(session, out var player)) lobby.Handle(player, message);
                else lobby.HearStranger(session, message);
                break;
        }
    }

    public void Leave(Session session)
    {
        if (!inside.Remove(session, out var player))
        {
            lobby.LoseStranger(session);
            return;
        }
        if (player.Session != session) return;
        player.Session = null;
        lobby.Lose(player);
    }

    static void Refuse(Session session, string request)
    {
        if (LobbyMessages.Read(request.Replace("Request", "Response"), []) is { } answer && answer.Descriptor.Name != request) session.Send(LobbyRules.Refused(answer, Codes.TooMuch));
    }

    LoginResponse LogIn(Session session, LoginRequest request)
    {
        if (!lobby.Credentials.IsValid(request.Account, request.Pwd)) throw new Refusal(Codes.UnknownTicket);
        var player = lobby.Players.Find(request.Account) ?? Welcome(session.Address, request.Account, request.AttachData.GetValueOrDefault((int)LoginAttachKey.InviteCode, ""));
        player.KeyHash = lobby.Credentials.Keep(request.Account);
        player.Has(request.ClientVersion);
        player.Speaks = request.SdkVersion;
        player.ForgetTokens();
        player.LeaveLocalMatch();
        if (player.MissedOutcome is { } outcome) Mails.Write(player, "Letter_Missed", $"Letter_Missed{outcome}");
        (player.MissedResult, player.MissedOutcome, player.ResultTold) = (null, null, null);
        player.WantsNoInvitations = false;
        Loop.Guard(player.BorrowFaces); // older saves lack them
        var token = Enter(session, player);
        var answer = new LoginResponse { RoleData = player.Role.Clone(), ReconnectToken = token };
        player.Role.NewRankSeason = false; // told once
        return answer;
    }

    /// <param name="inviter">The code of whoever brought them here, which is an account.</param>
    Player Welcome(IPAddress address, string account, string inviter)
    {
        newcomers.MakeRoom(address);
        var player = lobby.Players.Add(Newcomer.Make(account, isTaught: !lobby.Knobs.TeachesNewcomers));
        if (inviter != account && lobby.Players.Find(inviter) is not null) player.Role.Inviter = inviter;
        newcomers.Add(player, address);
        Neighbours.Greet(player, lobby.Neighbours);
        if (lobby.Knobs.Purse > 0)
            foreach (int currency in (int[])[ItemStaticData.GameCoinID, ItemStaticData.ShopCoinID]) player.Gain(currency, lobby.Knobs.Purse);
        return player;
    }

    ReconnectResponse Reconnect(Session session, ReconnectRequest request)
    {
        var player = lobby.Players.Find(request.Account);
        if (player?.Accepts(request.ReconnectToken) != true) throw new Refusal(Codes.UnknownTicket);
        var token = Enter(session, player);
        lobby.After(0, () => lobby.Listen(player));
        return new() { ReconnectToken = token, Data = Stages.Restored(player) };
    }

    /// <summary>
    /// Another connection of the same player is told and keeps its answers to keep-alives: closed, it would come back
    /// and throw this one out, for ever. Nobody has more than a few machines, though.
    /// </summary>
    /// <returns>The token for the next time.</returns>
    string Enter(Session session, Player player)
    {
        if (player.Session is { } older && older != session)
        {
            inside.Remove(older);
            if (older.IsOpen) older.Send(new LogoutNotify { Reason = LogoutReason.OldSession });
            older.Rest();
            player.OldSessions.Enqueue(older);
            if (player.OldSessions.Count > Limits.OldSessions) player.OldSessions.Dequeue().Close();
        }
        if (inside.TryGetValue(session, out var other) && other != player) Leave(session);
        session.Welcome(player.Allowance);
        inside[session] = player;
        (player.Session, player.Address) = (session, session.Address);
        player.IsChanged = true;
        var token = player.OfferToken();
        lobby.Enter(player);
        return token;
    }
}
