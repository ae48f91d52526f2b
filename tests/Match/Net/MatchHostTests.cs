/*
 * Opens a real MatchHost inside the test, with the test object itself as its IMatchOrder, and
 * checks what players' transports hear over loopback. Begin prepares a match, ticks until the host
 * calls Ready and hands over the players; ComeIn then connects a guest and sends the three
 * messages with which a client enters. Host and test share one process, so tests also change the
 * match directly through HumanData and the static events. Two clocks matter: Loop.Run and
 * Loop.Tick move the match, while datagrams need real time, which InStep and the sleeps grant.
 */
using System.Numerics;
using System.Reflection;
using Knockabout.Data.Tables;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Actor;
using Knockabout.Match.Arenas;
using Knockabout.Match.Events;
using Knockabout.Match.Net;
using Knockabout.Match.Rules;
using Knockabout.Match.Setup;
using Knockabout.Protocol;
using LiteNetLib;

namespace Knockabout.Match.Tests.Net;

/// <summary>A process that plays matches for people elsewhere, one after the other.</summary>
public sealed class MatchHostTests : FreshGame, IMatchOrder
{
    /// <summary>
    /// Begin sets HappyTiger to 1 for this account and to 0 for others.
    /// </summary>
    const string Robot = "robot";
    const int Mochi = 10002;

    readonly List<string> reported = [];
    /// <summary>
    /// When each account last gave a sign, by Clock.RealTime. The host reads it through LastSignOf,
    /// and an account without an entry counts as 0.
    /// </summary>
    readonly Dictionary<string, double> signs = [];
    /// <summary>
    /// Set by the host's call of Ready and not cleared by Begin, so a test that prepares a second
    /// match has to reset it.
    /// </summary>
    bool isReady;

    [Fact]
    public void Each_match_is_reported_once()
    {
        using var host = MatchHost.Open(this);
        foreach (string game in new[] { "first", "second" })
        {
            // Otherwise the flag of the first match would end the wait for the second at once.
            isReady = false;
            host.Prepare(new MatchResultNotify { GameId = game, RoomId = 1, SceneId = 501, Type = WarType.Rank });
            for (int tick = 0; !isReady && tick < 100; tick++) Loop.Tick();
            // The report carries no GameId, so the names expected below can only come from what
            // the host was told in Prepare.
            GameEvents.onHostedBattleOver?.Invoke(1, new GameReport());
        }
        Assert.Equal(["first", "second"], reported);
    }

    /// <summary>Else whoever orders matches and cuts their line would hold a process for each. A slow machine may load for a minute, though.</summary>
    [Fact]
    public void A_match_is_given_up_when_nobody_is_on_the_way_any_more()
    {
        using var host = MatchHost.Open(this);
        Begin(host, "lonely", "slow");
        // Three rounds of 20 seconds, each begun with a fresh sign, so the last sign is 20 seconds
        // old when nothing may have been reported yet. The 15 seconds after that make it 35, and
        // the match must be given up.
        for (int seconds = 0; seconds < 60; seconds += 20)
        {
            signs["slow"] = Clock.RealTime;
            Loop.Run(20);
        }
        Assert.Empty(reported);
        Loop.Run(15);
        Assert.Equal(["lonely"], reported);
    }

    [Fact]
    public void Nobody_waits_long_for_somebody_who_has_turned_back()
    {
        using var host = MatchHost.Open(this);
        using var guest = new NetworkTransport((_, _, _) => { });
        Begin(host, "game", "here", "gone");
        var line = guest.Connect("127.0.0.1", host.Port, MatchVersion.Own, "here", "")!;
        Until(guest, () => line.IsConnected);
        line.Send(new C2SClientReady());
        line.Send(new C2SRequestLoadedAndReady());
        guest.Flush();
        Thread.Sleep(100); // datagrams live by the clock on the wall
        // Until has kept the signs of both players fresh so far; Loop.Run doesn't, so they age
        // from here. After 6 seconds the match still waits for the missing player, after 12 it has
        // begun without them.
        Loop.Run(6);
        Assert.False(UIFightData.IsInGame, "The other one may still be loading");
        Loop.Run(6);
        Assert.True(UIFightData.IsInGame);
    }

    /// <summary>Nobody ever saw the last one's picture light up: the curtain opened with the very news that they were there.</summary>
    [Fact]
    public void The_curtain_stays_a_moment_after_the_last_one_has_come()
    {
        var heard = new Dictionary<short, double>();
        using var host = MatchHost.Open(this);
        // TryAdd keeps the first time at which each type was heard, so repeated messages don't
        // shift the span measured below.
        using var guest = new NetworkTransport((_, type, _) => heard.TryAdd(type, Clock.Time));
        Begin(host, "game", "here", Robot);
        ComeIn(host, guest);
        Until(guest, () => InStep(heard.ContainsKey(MessageType.S2CCountDown)));
        Assert.InRange(heard[MessageType.S2CCountDown] - heard[MessageType.S2CPlayerGameReady], 0.4, 1);
    }

    [Fact]
    public void Two_sides_stand_face_to_face()
    {
        using var host = MatchHost.Open(this);
        Begin(host, "game", "here", "gone");
        // The bodies appear some ticks after Begin. The second player's is awaited, and the first
        // player's is then taken to be there too.
        for (int tick = 0; HumanData.GetHumanController(1, "gone") is null && tick < 100; tick++) Loop.Tick();
        var (left, right) = (HumanData.GetHumanController(1, "here")!, HumanData.GetHumanController(1, "gone")!);
        var way = Vector3.Normalize(right.Position - left.Position);
        // For directions of length one, a dot product above 0.9 means less than about 26 degrees
        // off the line to the other.
        Assert.True(Vector3.Dot(left._interactionSystem.GetBodyFront(), way) > 0.9f);
        Assert.True(Vector3.Dot(right._interactionSystem.GetBodyFront(), -way) > 0.9f);
    }

    /// <summary>A thing in somebody's hands asks for them when it comes, and would hang in the air without them.</summary>
    [Fact]
    public void Latecomers_see_everybody_before_the_things()
    {
        var appeared = new List<string>();
        using var host = MatchHost.Open(this);
        using var guest = new NetworkTransport((_, type, message) =>
        {
            var news = new ObjectSpawn();
            if (type != ObjectMessageType.Spawn) return;
            news.Deserialize(message);
            appeared.Add(news.asset);
        });
        Begin(host, "game", "here", "gone");
        var line = guest.Connect("127.0.0.1", host.Port, MatchVersion.Own, "here", "")!;
        Until(guest, () => line.IsConnected && HumanData.GetHumanController(1, "gone") is not null);
        // The bike comes first and only then does the other player respawn, so telling things in
        // the order of their making wouldn't do. The guest has a line by now but hasn't asked for
        // any objects yet.
        NetworkEntityManager.ManualGenerateItem("Bike", default, Quaternion.Identity, 1);
        GameEvents.onGamePlayerRespawn?.Invoke(1, "gone");
        Loop.Tick();
        line.Send(new C2SClientReady());
        line.Send(new C2SRequestSpawnConnectionObject());
        guest.Flush();
        Until(guest, () => appeared.Count >= 3);
        // Two players' bodies take places 0 and 1, so the bike has to be third.
        Assert.Equal("Bike", appeared[2]);
    }

    /// <summary>Who was told the size of that moment saw them half-grown until they shrank.</summary>
    [Fact]
    public void Latecomers_see_whoever_grows_as_big_as_they_become()
    {
        var sizes = new List<float>();
        using var host = MatchHost.Open(this);
        using var guest = GuestWhoHears(NetworkBasePlayer.kRpcRpcClientCharacterEnlarge, sizes);
        Begin(host, "game", "here", Robot);
        var line = guest.Connect("127.0.0.1", host.Port, MatchVersion.Own, "here", "")!;
        Until(guest, () => line.IsConnected && HumanData.GetHumanController(1, Robot) is not null);
        // One tick later the growth has only begun. A guest who asks now must be told 1.5, the
        // size at the end, and not the size of that moment.
        HumanData.GetHumanController(1, Robot)!.ExecuteEnlargeEffect(1.5f, 1000, 1000);
        Loop.Tick();
        line.Send(new C2SClientReady());
        line.Send(new C2SRequestSpawnConnectionObject());
        guest.Flush();
        Until(guest, () => sizes.Count > 0);
        Assert.Equal(1.5f, sizes[0]);
    }

    /// <summary>Guests saw the train where it would have been, and were run over by nothing.</summary>
    [Fact]
    public void Guests_hear_where_the_arena_is_also_of_a_host_that_has_left_out_ticks()
    {
        var heard = new List<float>();
        using var host = MatchHost.Open(this);
        using var guest = new NetworkTransport((_, type, message) =>
        {
            var news = new ArenaTime();
            if (type != ObjectMessageType.ArenaTime) return;
            news.Deserialize(message);
            heard.Add(news.seconds);
        });
        Begin(host, "game", "here", Robot);
        var line = guest.Connect("127.0.0.1", host.Port, MatchVersion.Own, "here", "")!;
        Until(guest, () => line.IsConnected);
        line.Send(new C2SClientReady());
        line.Send(new C2SRequestLoadedAndReady());
        guest.Flush();
        Until(guest, () => InStep(UIFightData.GameState == GameManager.GameState.CountDown));
        // Moves the clock on by 2 seconds without the ticks in between. Reports from before are
        // dropped, and the tolerance of 0.3 is far below the leap, so a report that left it out
        // would fail.
        Clock.Skip(2);
        heard.Clear();
        Until(guest, () => InStep(heard.Count > 0));
        Assert.Equal(ArenaStage.Current!.Seconds, heard[0], 0.3f);
    }

    /// <summary>What was said before a gap came twice, and what was said in a short one not at all.</summary>
    [Fact]
    public void Whoever_comes_back_hears_everything_once()
    {
        // All three transports write into this one list, so the counts below are sums over the
        // first visit and the return.
        var heard = new List<short>();
        using var host = MatchHost.Open(this);
        using var guest = new NetworkTransport((_, type, _) => heard.Add(type));
        using var again = new NetworkTransport((_, type, _) => heard.Add(type));
        using var last = new NetworkTransport((_, type, _) => heard.Add(type));
        Begin(host, "game", "here");
        ComeIn(guest, MessageType.S2CCountDown);
        // The first of three such events: this one is heard live, the second falls into the gap,
        // and the third comes while the guest is on the way back in. Each must be heard once,
        // which makes 3.
        GameEvents.onSpecialKillEvent?.Invoke(new(1, -1, [], "here", 0));
        Until(guest, () => heard.Contains(MessageType.S2CSpecialKillEvent));
        var caster = HumanData.GetHumanController(1, "here")!;
        // The skill is begun and then broken by the loss of balance. That is a passing event, so
        // it must not be told again to whoever returns.
        caster.CastOwnSkill(PlayerConstSettings.GetRole(Mochi).skillID, default);
        caster.SetIsOffBalance(1);
        Until(guest, () => heard.Contains(MessageType.S2CSetBtnState));
        // This is a state that lasts, unlike the broken skill: it is told now and again after the
        // return, hence the 2 below.
        EffectEvents.onShowPlayerDirectionIndicator?.Invoke(1, "here", true);
        Loop.Run(5);
        Until(guest, () => heard.Contains(MessageType.S2CSetPlayerDirectionIndicator));
        // Stops the guest's LiteNetLib manager without a goodbye, so the host gets no word that
        // the line has ended.
        Cut(guest);
        Thread.Sleep(500);
        GameEvents.onSpecialKillEvent?.Invoke(new(1, -1, [], "here", 0));
        // The effect begins and ends within the gap. Telling only its beginning on the return
        // would leave it standing.
        EffectEvents.onCreateEffectAtPopsition?.Invoke(1, "", new() { effectUID = 1_000_000 });
        EffectEvents.onDestroyEffect?.Invoke(1, 1_000_000);
        ComeIn(again, MessageType.S2CPlayerMsg, onTheWay: () => GameEvents.onSpecialKillEvent?.Invoke(new(1, -1, [], "here", 0)));
        // Serves as a mark: the counts are taken only once this message has arrived behind the
        // others.
        GameEvents.onSendMessageSequenceID?.Invoke(1);
        Until(again, () => heard.Contains(MessageType.S2CSendMessageSequenceID));
        Assert.Equal(3, heard.Count(type => type == MessageType.S2CSpecialKillEvent));
        Assert.Single(heard, MessageType.S2CSetBtnState); // that a hit broke their great skill
        Assert.Equal(2, heard.Count(type => type == MessageType.S2CSetPlayerDirectionIndicator)); // that they are in flight
        Assert.DoesNotContain(MessageType.S2CCreateEffectAtPosition, heard); // nobody would end it

        // The result is given out before the last transport connects, so hearing it depends on the
        // host telling it anew to latecomers.
        GameEvents.onPlayerBattleResult?.Invoke(1, "here", 1);
        NetworkEventManager.OnServerForceChangeClientGameState?.Invoke(1, (int)GameManager.GameState.PreResult);
        ComeIn(last, MessageType.S2CPlayerResult);

        // Takes the place of the class's ComeIn within this test, because it must act between the
        // arrival of the body and the word that loading is done. The welcome must be a type not
        // heard before, since the list isn't emptied.
        void ComeIn(NetworkTransport guest, short welcome, Action? onTheWay = null)
        {
            var line = guest.Connect("127.0.0.1", host.Port, MatchVersion.Own, "here", "")!;
            Until(guest, () => InStep(line.IsConnected));
            // Takes out the entry of the previous visit, so that the wait below is met only by a
            // new body. On the first visit there is nothing to remove.
            heard.Remove(MessageType.S2CSpawnHumanActor);
            line.Send(new C2SClientReady());
            line.Send(new C2SRequestSpawnConnectionObject());
            guest.Flush();
            Until(guest, () => InStep(heard.Contains(MessageType.S2CSpawnHumanActor)));
            onTheWay?.Invoke();
            line.Send(new C2SRequestLoadedAndReady());
            guest.Flush();
            Until(guest, () => InStep(heard.Contains(welcome)));
        }
    }

    /// <summary>The number reached nobody, and their pocket promised a single use.</summary>
    [Fact]
    public void Whoever_comes_back_sees_how_often_their_prop_can_still_be_used()
    {
        const int Peels = 20100;
        var pockets = new List<S2CSetItemSlotData>();
        using var host = MatchHost.Open(this);
        using var guest = GuestWithPockets();
        using var again = GuestWithPockets();
        Begin(host, "game", Robot, "here");
        ComeIn(host, guest);
        Until(guest, () => InStep(UIFightData.GameState == GameManager.GameState.CountDown));
        HumanData.GetHumanController(1, "here")!.PickUpTargetProp(Peels, "peel_", uses: 3);
        Until(guest, () => pockets.Exists(told => told.propID == Peels));
        // From here on only the second transport is polled, so whatever is in the list afterwards
        // was told to the one who came back.
        pockets.Clear();
        ComeIn(host, again);
        Until(again, () => InStep(pockets.Count > 0));
        // The uses are part of the expected name: "peel_" with 3 left gives "peel_3". The session
        // number shows that the pocket is that of the right player.
        Assert.Equal(("peel_3", GameNetworkManager.Instance.multiSessionModel.GetPlayerInSession(1, "here")!.CID), (pockets[0].propUID, pockets[0].playerSessionID));

        NetworkTransport GuestWithPockets() => new((_, type, message) =>
        {
            if (type != MessageType.S2CSetItemSlotData) return;
            pockets.Add(new());
            pockets[^1].Deserialize(message);
        });
    }

    /// <summary>With the seconds that were left their screen took it for the shorter one among robots, and said so.</summary>
    [Fact]
    public void Whoever_comes_back_in_overtime_hears_how_long_all_of_it_lasts()
    {
        // The second number is the place, counted from 0, of the length within the text that is
        // split at semicolons.
        const int Minute = 60, LengthOfOvertime = 5;
        S2CReconnected? news = null;
        using var host = MatchHost.Open(this);
        using var guest = new NetworkTransport((_, _, _) => { });
        using var again = new NetworkTransport((_, type, message) =>
        {
            if (type == MessageType.S2CReconnected) (news = new()).Deserialize(message);
        });
        Begin(host, "game", Robot, "here");
        ComeIn(host, guest);
        Until(guest, () => InStep(UIFightData.GameState == GameManager.GameState.Combat));
        NetworkEventManager.onClientStartSuddenDeath!.Invoke(1, Minute);
        // Three seconds of overtime pass, so the time left would be about 57, while the guest must
        // hear the full 60.
        Loop.Run(3);
        ComeIn(host, again);
        Until(again, () => InStep(news is not null));
        Assert.Equal($"{Minute}", news!.stateData.Split(';')[LengthOfOvertime]);
    }

    /// <summary>Else their clock would stand at 0 while the winners cheer.</summary>
    [Theory, InlineData(GameManagerDemo.Draw), InlineData(GameManagerDemo.ScoresTell)]
    public void Whoever_only_watches_hears_that_it_is_over(int result)
    {
        // A value that neither result has stands for "nothing heard yet".
        var told = new S2CPlayerResult { battleResult = int.MinValue };
        using var host = MatchHost.Open(this);
        using var guest = new NetworkTransport((_, type, message) =>
        {
            if (type == MessageType.S2CPlayerResult) told.Deserialize(message);
        });
        Begin(host, "game", Robot, "gone");
        // This account isn't among the players given to Begin, so it can only watch.
        var line = guest.Connect("127.0.0.1", host.Port, MatchVersion.Own, "watcher", "")!;
        Until(guest, () => InStep(line.IsConnected));
        line.Send(new C2SClientReady());
        line.Send(new C2SRequestSpawnConnectionObject());
        line.Send(new C2SRequestLoadedAndReady());
        guest.Flush();
        Thread.Sleep(100);
        Loop.Run(0.1f);
        // One player has a kill and the other a death, so the scores alone would name a winner.
        // The result raised below must still reach the watcher unchanged, also when it is a draw.
        HumanData.GetPlayerData(Robot, 1)!.SetKillScore(1);
        HumanData.GetPlayerData("gone", 1)!.SetDeathScore(1, 0);
        NetworkEventManager.onClientPlayerBattleResult?.Invoke(1, "", result, false);
        Until(guest, () => InStep(told.battleResult != int.MinValue));
        Assert.Equal(result, told.battleResult);
    }

    /// <summary>It would only stand beside the winners.</summary>
    [Fact]
    public void Nobody_gets_a_new_body_while_the_winners_cheer()
    {
        bool isAsked = false;
        using var host = DeveloperOrder.Open(0, "501:Free:2");
        using var player = new NetworkTransport((_, _, _) => { });
        using var other = new NetworkTransport((_, _, _) => { });
        using var watcher = new NetworkTransport((_, type, _) => isAsked |= type == MessageType.S2CAskClientLogin);
        var line = ComeIn(host, player, "player");
        ComeIn(host, other, "other");
        var watching = ComeIn(host, watcher, "watcher");
        Say(player, line, new C2SRequestStartSession());
        Until(player, () => UIFightData.GameState == GameManager.GameState.Combat);
        // Fells the robot again in each round until the match is decided. The call is skipped
        // while it has no body.
        Until(player, () =>
        {
            HumanData.GetHumanController(1, "robot0")?.OnCharacterDead();
            return SceneTree.FindAny<GameManagerDemo>() is { IsOver: true };
        });

        Say(player, line, new C2SRequestStartSession()); // meanwhile whoever fell is taken off the stage
        // An array keeps the bodies as they are now. Afterwards the same ones must be there in the
        // same order, so neither a new nor an exchanged body goes unnoticed.
        var bodies = HumanData.GetAllHumanControllerInGroupID(1).ToArray();
        Say(player, line, new C2SClientConnected { username = "Plop", characterID = Mochi });
        Assert.True(bodies.SequenceEqual(HumanData.GetAllHumanControllerInGroupID(1)));
        line.Disconnect();
        // Say lets 20 rounds pass each time, so the host has had time to answer before the test
        // concludes that it didn't ask.
        for (int i = 0; i < 2; i++) Say(watcher, watching, new C2SRequestSpawnPlayer());
        Assert.False(isAsked);
    }

    /// <summary>The glow was told before the body on which it hangs, so nobody saw who can't be hurt.</summary>
    [Fact]
    public void Whoever_comes_back_glows_on_all_devices()
    {
        var told = new List<short>();
        using var host = MatchHost.Open(this);
        using var guest = new NetworkTransport((_, type, _) => told.Add(type));
        Begin(host, "game", "here", Robot);
        var line = guest.Connect("127.0.0.1", host.Port, MatchVersion.Own, "here", "")!;
        Until(guest, () => line.IsConnected && HumanData.GetHumanController(1, Robot) is not null);
        line.Send(new C2SClientReady());
        line.Send(new C2SRequestSpawnConnectionObject());
        guest.Flush();
        Until(guest, () => InStep(told.Contains(MessageType.S2CSpawnHumanActor)));
        // Lets what belongs to the arrival come in and throws it away, so that the list holds only
        // what the respawn brings about.
        Loop.Run(0.1f);
        guest.Poll();
        told.Clear();
        HumanData.GetPlayerData(Robot, 1)!.SetHumanActorToDead();
        NetworkEventManager.onServerRespawnPlayer!.Invoke(1, Robot);
        Until(guest, () => InStep(told.Contains(ObjectMessageType.Spawn) && told.Contains(MessageType.S2CPlayerSkillFxPrefabChange)));
        // The glow may be told more than once, and only the last time counts: glow, body, glow
        // passes, while glow, body fails.
        Assert.True(told.IndexOf(ObjectMessageType.Spawn) < told.LastIndexOf(MessageType.S2CPlayerSkillFxPrefabChange));
    }

    /// <summary>Their screen names a rival who strikes from afar.</summary>
    [Fact]
    public void A_guest_hears_who_has_hit_them()
    {
        var hitters = new List<float>();
        using var host = MatchHost.Open(this);
        using var guest = GuestWhoHears(NetworkBasePlayer.HitBy, hitters);
        Begin(host, "game", "here", Robot);
        var line = guest.Connect("127.0.0.1", host.Port, MatchVersion.Own, "here", "")!;
        Until(guest, () => line.IsConnected && HumanData.GetHumanController(1, "here") is not null);
        line.Send(new C2SClientReady());
        line.Send(new C2SRequestSpawnConnectionObject());
        guest.Flush();
        Until(guest, () =>
        {
            // The hit is repeated in each round until one is heard, so it doesn't matter if the
            // first ones come before the guest has asked for the objects.
            HumanData.GetPlayerData("here", 1)!.IncreaseKnockOutValue(1, false, Robot, false, false, 0, "", popUpDamage: true);
            return InStep(hitters.Count > 0);
        });
        // The call names the hitter by session number, which GuestWhoHears has read as a float.
        Assert.Equal(GameNetworkManager.Instance.multiSessionModel.GetPlayerInSession(1, Robot)!.CID, hitters[0]);
    }

    /// <summary>The stick of a device goes on telling where it points, also while its puppet casts.</summary>
    [Fact]
    public void A_guests_trick_goes_to_the_rival_wherever_their_stick_points()
    {
        using var host = MatchHost.Open(this);
        using var guest = new NetworkTransport((_, _, _) => { });
        Begin(host, "game", "here", Robot);
        var line = guest.Connect("127.0.0.1", host.Port, MatchVersion.Own, "here", "")!;
        Until(guest, () => line.IsConnected);
        line.Send(new C2SClientReady());
        line.Send(new C2SRequestSpawnConnectionObject());
        line.Send(new C2SRequestLoadedAndReady());
        guest.Flush();
        Until(guest, () => UIFightData.GameState == GameManager.GameState.Combat);
        var (caster, rival) = (HumanData.GetHumanController(1, "here")!, HumanData.GetHumanController(1, Robot)!);
        // With its AI off the rival stays where it is put, 1.2 from the caster, so a hit depends
        // only on where the trick goes.
        rival.RunAI(false);
        caster._puppet.Stand(caster.Position with { Y = 0.1f }, 0);
        rival._puppet.Stand(caster.Position + new Vector3(0, 0, 1.2f), 180);
        Loop.Run(0.5f);

        byte away = DirectionHelper.GetIndex(new(1, -1));
        Say(InputCommands.InputMove, away);
        Say(InputCommands.InputAction, (uint)FightButton.SmallSkill, (uint)ButtonEvent.Up);
        Until(guest, () =>
        {
            // A real device keeps sending its stick, so the direction is told again for as long as
            // the cast is being prepared. A knock-out value above 5 then proves that the trick
            // reached the rival all the same.
            if (caster.InCastPreparation) Say(InputCommands.InputMove, away);
            return InStep(rival.GetKnockOutValue() > 5);
        });

        void Say(uint command, params uint[] words)
        {
            // The words follow the number of the call, packed and in the order given, so callers
            // must pass them in the order in which the command reads them.
            line.Send(new CommandCall { call = command, write = with => Array.ForEach(words, with.WritePacked) });
            guest.Flush();
        }
    }

    /// <summary>Everybody's picture stood still, since nothing was sent any more.</summary>
    [Fact]
    public void A_puppet_that_can_not_be_told_is_missing_alone()
    {
        var told = new List<short>();
        using var host = MatchHost.Open(this);
        using var guest = new NetworkTransport((_, type, _) => told.Add(type));
        Begin(host, "game", Robot, "here");
        var line = guest.Connect("127.0.0.1", host.Port, MatchVersion.Own, "here", "")!;
        Until(guest, () => line.IsConnected && HumanData.GetHumanController(1, "here") is not null);
        line.Send(new C2SClientReady());
        line.Send(new C2SRequestSpawnConnectionObject());
        line.Send(new C2SRequestLoadedAndReady());
        guest.Flush();
        Until(guest, () => InStep(UIFightData.GameState == GameManager.GameState.CountDown));
        // The ticks that follow run into a puppet that is missing, which this test provokes on
        // purpose.
        Loop.IsStrict = false;
        HumanData.GetHumanController(1, Robot)!._puppet = null!;
        // Only sleeps here, without a tick. Messages sent while the puppet was whole arrive and
        // are cleared, so both types awaited below must come from ticks without it.
        InStep(true);
        guest.Poll();
        told.Clear();
        Until(guest, () => InStep(told.Contains(MessageType.S2CGameStart) && told.Contains(ObjectMessageType.ArenaTime)));
    }

    /// <summary>They waited behind the curtain for a match that nobody would begin.</summary>
    [Fact]
    public void A_host_that_can_not_begin_the_match_ends_so_that_the_lobby_tells_everybody()
    {
        using var host = MatchHost.Open(this);
        Loop.IsStrict = false;
        host.Prepare(new MatchResultNotify { GameId = "game", RoomId = 1, SceneId = 501, Type = WarType.Rank });
        for (int tick = 0; !isReady && tick < 100; tick++) Loop.Tick();
        // Shows that the loop was still running after Prepare, so that its end can be put down to
        // Begin.
        Assert.False(Loop.IsOver);
        host.Begin(new() { RoomId = 1, GameId = "game", Players = { new RoleBattleInitView { Account = "here", PuppetId = Mochi, BadgeLevels = "none", Camp = Camp.Blue } } });
        Loop.Run(1);
        Assert.True(Loop.IsOver);
    }

    /// <summary>Keeps the first number that comes with each such call.</summary>
    static NetworkTransport GuestWhoHears(uint call, List<float> numbers) => new((_, type, message) =>
    {
        if (type != ObjectMessageType.RemoteCall) return;
        var told = new RemoteCall();
        told.Deserialize(message);
        // Arguments are read only for the call in question, since those of others needn't start
        // with a float.
        if (told.call == call) numbers.Add(told.arguments.ReadSingle());
    });

    /// <summary>Lines fall silent by the clock on the wall, which the match mustn't outrun.</summary>
    static bool InStep(bool condition)
    {
        // The caller has worked out the condition before this sleep, so the answer is that of the
        // moment before. A condition that comes true meanwhile is noticed in the next round.
        Thread.Sleep(17);
        return condition;
    }

    /// <summary>Without a word, as when a cable is pulled.</summary>
    static void Cut(NetworkTransport guest) =>
        ((NetManager)typeof(NetworkTransport).GetField("manager", BindingFlags.Instance | BindingFlags.NonPublic)!.GetValue(guest)!).Stop(sendDisconnectMessages: false);

    /// <summary>
    /// Renews the signs of "here" and "gone" before every tick, so that the host doesn't give them
    /// up while a test waits. Tests about players who fall silent let time pass with Loop.Run
    /// instead. The limit of 20 seconds is real time, and reaching it fails the test.
    /// </summary>
    void Until(NetworkTransport guest, Func<bool> condition) => Assert.True(SpinWait.SpinUntil(() =>
    {
        signs["here"] = signs["gone"] = Clock.RealTime;
        Loop.Tick();
        guest.Poll();
        return condition();
    }, 20_000));

    /// <summary>
    /// Waits for the line, since messages need one, then sends the three in the order of a client
    /// that enters. It returns without waiting for an answer, so callers must wait for the effect
    /// they need.
    /// </summary>
    NetworkConnection ComeIn(MatchHost host, NetworkTransport guest, string account = "here")
    {
        var line = guest.Connect("127.0.0.1", host.Port, MatchVersion.Own, account, "")!;
        Until(guest, () => InStep(line.IsConnected));
        line.Send(new C2SClientReady());
        line.Send(new C2SRequestSpawnConnectionObject());
        line.Send(new C2SRequestLoadedAndReady());
        guest.Flush();
        return line;
    }

    /// <summary>And waits until it was heard.</summary>
    void Say(NetworkTransport guest, NetworkConnection line, MessageBase message)
    {
        line.Send(message);
        guest.Flush();
        // Twenty rounds of at least 17 milliseconds give the message about a third of a second to
        // arrive and take effect.
        for (int tick = 0; tick < 20; tick++) Until(guest, () => InStep(true));
    }

    /// <summary>
    /// Players get camps by their place in the list, the first 1 and the second 2, so no two are on
    /// one side. The host must have called Ready before its own Begin, for which up to 100 ticks
    /// are allowed.
    /// </summary>
    void Begin(MatchHost host, string game, params string[] players)
    {
        host.Prepare(new MatchResultNotify { GameId = game, RoomId = 1, SceneId = 501, Type = WarType.Rank });
        for (int tick = 0; !isReady && tick < 100; tick++) Loop.Tick();
        host.Begin(new() { RoomId = 1, GameId = game, Players = { players.Select((account, i) => new RoleBattleInitView { Account = account, RoleName = account, PuppetId = Mochi, Camp = (Camp)(i + 1), HappyTiger = account == Robot ? 1 : 0 }) } });
    }

    double IMatchOrder.LastSignOf(string account) => signs.GetValueOrDefault(account);
    /// <summary>
    /// Any proof will do here, which is why the tests connect with an empty one.
    /// </summary>
    bool IMatchOrder.Knows(string account, string proof) => true;
    void IMatchOrder.Ready() => isReady = true;
    void IMatchOrder.Over(GameReport report) => reported.Add(report.GameId);
}
