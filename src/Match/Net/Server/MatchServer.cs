using System.Collections;
using Knockabout.Data.Tables;
using Knockabout.Engine;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Events;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Net;

/// <summary>
/// A match that people elsewhere play: who is there, what they hear of it, and what they ask. The match itself is the
/// <see cref="GameNetworkManager"/> beside it.
/// </summary>
public sealed partial class MatchServer : Component
{
    /// <summary>Seconds after which a match begins to which nobody has come, or whose people are still loading it.</summary>
    const double MostPatience = 180;

    /// <summary>Seconds without anybody at the door or on the way after which a match doesn't begin: its place is for others.</summary>
    const double TimeToShowUp = 30;

    /// <summary>Seconds without a sign of somebody after which the others needn't wait for them.</summary>
    const double TimeToTurnBack = 8;

    /// <summary>Seconds in which others may come to a developer's host after the first.</summary>
    const double TimeForOthers = 10;

    /// <summary>From the last one's arrival to the count-down: the others see on the curtain that everybody is there.</summary>
    const float SecondsTogether = 0.5f;

    readonly MessageHandlers handlers;
    GameNetworkManager match = null!;
    uint groupID;
    bool isGivenUp;

    public MatchServer() => handlers = new(this);

    internal void Receive(NetworkConnection from, short type, NetworkReader message) => handlers.Receive(from, type, message);

    /// <summary>Where no match comes of it, the process ends: then the lobby tells everybody, who would wait behind the curtain.</summary>
    internal IEnumerator PlayOrEnd(MatchHost host)
    {
        yield return StartRoutine(Play(host)); // a routine of its own: if it breaks off, this one goes on
        if (!IsRunning && !isGivenUp) Loop.End();
    }

    /// <summary>From the bare arena to the count-down.</summary>
    IEnumerator Play(MatchHost host)
    {
        match = Get<GameNetworkManager>()!;
        groupID = (uint)host.Room.RoomId;
        match.Open(groupID, SceneStaticData.GetSceneByID(host.Room.SceneId)?.mapID ?? throw new InvalidDataException($"There is no scene {host.Room.SceneId}"));
        HumanData.SetCurrentPlayerGroupIDAndUID(0, "", 0); // nobody sits in front of this machine
        ListenToMatch(true);
        if (host.Order is DeveloperOrder) Owner.Add<ToldVolumes>();
        yield return match.PrepareMatch(GameManager.TypeOf(host.Room.Type));
        host.Order.Ready();

        while (host.Start is null) yield return null;
        KnowPlayers();
        foreach (var player in match.multiSessionModel.GetPlayersInSession(groupID).ToArray())
        {
            match.SpawnCharacter(groupID, player);
            yield return null;
        }
        double begun = Clock.RealTime;
        double? firstCame = null;
        while (!IsTimeToStart(begun, firstCame))
        {
            if (guests.Exists(g => g.IsReady)) firstCame ??= Clock.RealTime;
            double lastSign = match.multiSessionModel.GetPlayersInSession(groupID).Select(player => host.Order.LastSignOf(player.UID)).Append(lastPersonHere).Max();
            if (Clock.RealTime - Math.Max(begun, lastSign) > TimeToShowUp)
            {
                isGivenUp = true;
                Report(new() { IsNoReward = true });
                yield break;
            }
            yield return null;
        }
        yield return Wait.Seconds(SecondsTogether);
        foreach (var player in match.multiSessionModel.GetPlayersInSession(groupID)) LetRobotPlay(player, GuestOf(player.UID) is not { IsReady: true });
        BeginCountDown();
    }

    protected override void OnDestroy() => ListenToMatch(false);

    /// <summary>Before the first of them logs in, who may be quicker than this machine: whoever isn't known only watches.</summary>
    void KnowPlayers()
    {
        if (MatchHost.Current?.Start is not { } start || match.multiSessionModel.GetPlayersInSession(groupID).Count > 0) return;
        foreach (var player in start.Players)
            match.multiSessionModel.AddPlayerToSession(groupID, new(player.Account, (uint)player.Camp, player.PuppetId, player.RoleName, player.ActionId, player.HappyTiger, player.InitItemId));
    }

    void BeginCountDown()
    {
        UIFightData.IsInGame = true;
        NetworkEventManager.onServerStartToCountDown.RaiseAll(groupID);
        foreach (var player in match.multiSessionModel.GetPlayersInSession(groupID)) match.BringItem(player.Entry);
    }

    /// <summary>When everybody is there, or the first have waited long enough for the others.</summary>
    bool IsTimeToStart(double begun, double? firstCame)
    {
        if (isToldToStart) return true;
        if (firstCame is not { } first) return Clock.RealTime - begun > MostPatience;
        bool isComplete = match.multiSessionModel.GetPlayersInSession(groupID).All(player => IsReady(player) || HasTurnedBack(player));
        return isComplete || Clock.RealTime - first > (IsForDevelopers ? TimeForOthers : NetworkConstSettings.MAX_LOAD_TIME);
    }

    /// <summary>They take the places of robots.</summary>
    static bool IsForDevelopers => MatchHost.Current?.Order is DeveloperOrder;

    bool IsReady(GameMultiSesssionModel.CurrentPlayer player) => player.Entry.aiStage > 0 && !IsForDevelopers || GuestOf(player.UID) is { IsReady: true };

    bool HasTurnedBack(GameMultiSesssionModel.CurrentPlayer player) =>
        GuestOf(player.UID) is null && Clock.RealTime - MatchHost.Current?.Order.LastSignOf(player.UID) > TimeToTurnBack;

    /// <summary>Puts a robot in somebody's place, or gives the place back.</summary>
    void LetRobotPlay(GameMultiSesssionModel.CurrentPlayer player, bool isAway)
    {
        if (player.IsSteeredByRobot == isAway) return;
        player.IsSteeredByRobot = isAway;
        if (HumanData.GetHumanController(groupID, player.UID) is not { } puppet) return;
        puppet.CmdHumanActorMove(default, AImove: true);
        puppet.InitAI(player.AIStage);
        Log.Info($"{player.Entry.userName} is played by {(isAway ? "a robot" : "a person")}");
    }
}
