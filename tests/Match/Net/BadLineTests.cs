/*
 * Plays a host and a guest against each other in one process and checks what the guest keeps,
 * shows and reports when messages are late, lost or cut off. Tests of the connection use a real
 * NetworkTransport on the local machine, and those that go through GameNetworkManager add it to
 * the scene, tick the loop once and only then call StartClient. Tests of movement need no line:
 * they push positions at chosen ticks, move time on with Loop.Tick and measure the speed that is
 * seen. Handlers on static events are removed again, as they would outlive the test.
 */
using System.Numerics;
using Knockabout.Data.Tables;
using Knockabout.Engine.Multiplayer;
using Knockabout.Engine.Scenes;
using Knockabout.Match.Net;
using Knockabout.Match.Presentation;
using Knockabout.Match.Setup;

namespace Knockabout.Match.Tests.Net;

/// <summary>What keeps a match whole where the line loses news, or is gone for a while.</summary>
public sealed class BadLineTests : FreshGame
{
    [Fact]
    public void Whoever_comes_back_hears_what_they_missed_and_how_their_buttons_look()
    {
        var kept = new CustomMessagePlayerInfo();
        var (seen, missed) = (new S2CSpecialKillEvent(), new S2CSpecialKillEvent());
        var (bomb, fist, shortly) = (new S2CSetBtnImage(), new S2CSetBtnImage(), new S2CSetBtnState());
        kept.Add(seen);
        // Read between the two calls of Add, so that the confirmation below covers seen but not
        // missed.
        int confirmed = kept.sequenceID;
        kept.Add(missed);
        kept.SetButton(1, fist, lasts: 0);
        // Replaces fist, as a button has one image at a time. The state set next is another kind
        // of message and stands beside the image. With lasts: 0 there is no end, with 2 it ends
        // after two seconds.
        kept.SetButton(1, bomb, lasts: 0);
        kept.SetButton(1, shortly, lasts: 2);
        kept.ClientResponese(confirmed);
        Run(1.5f);
        Assert.Equal([missed, bomb, shortly], kept.Missed());
        // 1.5 of the 2 seconds are over, so whoever comes back is told only the rest.
        Assert.Equal(0.5f, shortly.duration, 0.05f);

        Run(1.5f);
        Assert.Equal([missed, bomb], kept.Missed());
        // 23 seconds in all: an event that old is no longer worth telling, but the look of a
        // button still holds.
        Run(20);
        Assert.Equal([bomb], kept.Missed());
        kept.ForgetButtons();
        Assert.Empty(kept.Missed());
    }

    /// <summary>Whoever gets no answer in time tries again at once.</summary>
    [Fact]
    public void A_line_that_was_given_up_ends_alone()
    {
        using var host = new NetworkTransport((_, _, _) => { });
        using var guest = new NetworkTransport((_, _, _) => { });
        var ended = new List<NetworkConnection>();
        host.Asked += request => request.Accept();
        guest.Disconnected += (line, _) => ended.Add(line);
        // Port 0 lets the system choose a free one, which host.Port then names, so tests don't get
        // in each other's way.
        Assert.True(host.Listen(0, 0));
        var first = guest.Connect("127.0.0.1", host.Port, "", "", "")!;
        // Given up before either side has polled, so the first attempt is still open when the
        // second starts from the same transport.
        first.Disconnect();
        var second = guest.Connect("127.0.0.1", host.Port, "", "", "")!;
        // No loop runs here, so both sides are polled by hand until the line stands or ten seconds
        // are over.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            host.Poll();
            guest.Poll();
            return second.IsConnected;
        }, 10_000));
        // The end of the first attempt must be told once and must not take the second along,
        // though both lead to the same host.
        Assert.Equal([first], ended);
    }

    /// <summary>The network may be gone just when the match begins. Who waited then waited for ever.</summary>
    [Fact]
    public void A_host_that_cant_be_found_is_given_up()
    {
        bool isGivenUp = false;
        void Hear() => isGivenUp = true;
        MatchClient.Lost += Hear;
        SceneTree.Create("match").Add<GameNetworkManager>();
        Loop.Tick();
        GameNetworkManager.Instance.StartClient(new("::1", 1, 1, "me", "me", 0)); // hosts have no addresses of this kind
        Loop.Run(15);
        MatchClient.Lost -= Hear;
        Assert.True(isGivenUp);
    }

    /// <summary>They were asked whether to try again, and a robot played on while the match was within reach.</summary>
    [Fact]
    public void Whoever_was_told_that_the_match_is_lost_needs_no_answer_once_it_is_back()
    {
        var heard = new List<string>();
        void HearLost() => heard.Add("lost");
        void HearWaiting(bool isOn) => heard.Add(isOn ? "waits" : "needn't wait");
        using var host = new NetworkTransport((_, _, _) => { });
        host.Asked += request => request.Accept();
        Assert.True(host.Listen(0, 0));
        MatchClient.Lost += HearLost;
        MatchClient.Reconnecting += HearWaiting;
        SceneTree.Create("match").Add<GameNetworkManager>();
        Loop.Tick();
        GameNetworkManager.Instance.StartClient(new("127.0.0.1", host.Port, 1, "me", "me", 0));
        // The host listens but isn't polled yet, so the guest's requests stay without an answer.
        Wait(() => heard.Count > 0);
        Loop.Run(30);
        Assert.Equal(["waits", "needn't wait", "lost"], heard);

        // From here on the host answers. Declared after host, the poll is disposed before it, so
        // the loop never polls a closed transport.
        using var poll = Loop.Add(Phase.Input, host.Poll);
        Wait(() => heard.Count > 3);
        MatchClient.Lost -= HearLost;
        MatchClient.Reconnecting -= HearWaiting;
        // The last entry is the one that matters: it takes back the question which "lost" has put
        // to the player.
        Assert.Equal(["waits", "needn't wait", "lost", "needn't wait"], heard);
        GameNetworkManager.Instance.DisconnetNet();
    }

    /// <summary>The first entry used to take what the second one waited for, which then never ended.</summary>
    [Fact]
    public void Whoever_loses_the_line_while_the_map_loads_enters_once()
    {
        int entered = 0;
        using var host = new NetworkTransport((guest, type, _) =>
        {
            if (type == MessageType.C2SRequestSpawnConnectionObject) entered++;
            if (type != MessageType.C2SClientReady) return;
            // Two answers in a row bring about what a new login during loading does: the second
            // arrives while the first is still waiting for the map.
            for (int login = 0; login < 2; login++) guest.Send(new S2CLoginOK { verified = true, mapName = SceneStaticData.GetSceneByID(501)!.mapID, uniqueID = "me" });
        });
        using var poll = Loop.Add(Phase.Input, host.Poll);
        // The host has no loop of its own here: it reads at the start of a tick and sends its
        // answers at the end.
        using var flush = Loop.Add(Phase.End, host.Flush);
        host.Asked += request => request.Accept();
        Assert.True(host.Listen(0, 0));
        SceneTree.Create("match").Add<GameNetworkManager>();
        Loop.Tick();
        GameNetworkManager.Instance.StartClient(new("127.0.0.1", host.Port, 1, "me", "me", 0));
        Wait(() => entered > 0);
        // Half a second more, so that a second entry has time to arrive. Without it the test would
        // pass as soon as the first was counted.
        double end = Clock.RealTime + 0.5;
        Wait(() => Clock.RealTime > end);
        Assert.Equal(1, entered);
        GameNetworkManager.Instance.DisconnetNet();
    }

    /// <summary>The word that a cloud of smoke is gone got lost with the line, and on that device it stood there to the end of the match.</summary>
    [Fact]
    public void Whoever_comes_back_sees_no_smoke_from_before()
    {
        int entered = 0;
        NetworkConnection? line = null;
        using var host = new NetworkTransport((guest, type, _) =>
        {
            // Kept so that the test can cut the line from the host's side.
            line = guest;
            if (type == MessageType.C2SClientReady) guest.Send(new S2CLoginOK { verified = true, mapName = SceneStaticData.GetSceneByID(501)!.mapID, uniqueID = "me" });
            // entered counts only requests to spawn, as && stops before it for other messages.
            // Smoke is sent for the first one alone, so any that is seen after the return must be
            // left over.
            if (type == MessageType.C2SRequestSpawnConnectionObject && entered++ == 0) guest.Send(new S2CCreateEffectAtPosition { prefabName = "Fx/ExplosionParticle/Smoke", effectUID = 1 });
        });
        using var poll = Loop.Add(Phase.Input, host.Poll);
        using var flush = Loop.Add(Phase.End, host.Flush);
        host.Asked += request => request.Accept();
        Assert.True(host.Listen(0, 0));
        SceneTree.Create("effects").Add<EffectManager>();
        SceneTree.Create("match").Add<GameNetworkManager>();
        Loop.Tick();
        GameNetworkManager.Instance.StartClient(new("127.0.0.1", host.Port, 1, "me", "me", 0));
        Wait(() => SceneTree.FindObject("Smoke") is not null);
        line!.Disconnect();
        // The second request shows that the guest has found its way back by itself and has entered
        // again.
        Wait(() => entered == 2);
        Assert.Null(SceneTree.FindObject("Smoke"));
        GameNetworkManager.Instance.DisconnetNet();
    }

    /// <summary>Or their puppet would stand about until the host misses them.</summary>
    [Fact]
    public void Whoever_closes_the_game_has_left_the_match_at_once()
    {
        int there = 0;
        using var host = new NetworkTransport((_, _, _) => { });
        host.Asked += request => request.Accept();
        host.Connected += _ => there++;
        host.Disconnected += (_, _) => there--;
        Assert.True(host.Listen(0, 0));
        // The loop polls the host only until the guest is in. After Quit the test polls by hand,
        // as no more ticks follow.
        using (Loop.Add(Phase.Input, host.Poll))
        {
            SceneTree.Create("match").Add<GameNetworkManager>();
            Loop.Tick();
            GameNetworkManager.Instance.StartClient(new("127.0.0.1", host.Port, 1, "me", "me", 0));
            Wait(() => there == 1);
        }
        SceneTree.Quit();
        // The goodbye has to come from Quit itself, within two seconds; DisconnetNet is called
        // only after this check and can't have helped.
        Assert.True(SpinWait.SpinUntil(() =>
        {
            host.Poll();
            return there == 0;
        }, 2000));
        GameNetworkManager.Instance.DisconnetNet();
    }

    /// <summary>Told every third tick, and now and then not at all.</summary>
    [Fact]
    public void A_thrown_thing_flies_evenly_though_news_are_lost()
    {
        const float speed = 10;
        var news = new NetworkPropSnapShot(syncBackTime: 0.1f);
        news.PushSnapShot(default, Quaternion.Identity, 0);
        // A long silence after the first news. The thing must not glide slowly across that gap
        // once it is thrown, but soon be seen at full speed.
        Run(2); // it lay there
        float before = 0;
        for (int tick = 0; tick < 60; tick++)
        {
            // One in five is lost: news come at ticks 0, 3, 6 and 9, then not before 15, a gap of
            // six ticks that has to be bridged.
            if (tick % 3 == 0 && tick % 15 != 12) news.PushSnapShot(new Vector3(tick * Clock.Step * speed, 0, 0), Quaternion.Identity, Clock.RealTime);
            Loop.Tick();
            float now = news.Show(Clock.RealTime).Position.X;
            if (tick > 6) Assert.Equal(speed, (now - before) / Clock.Step, 0.5f);
            before = now;
        }
    }

    /// <summary>Things are seen later than people, and bikes rolled after their riders.</summary>
    [Theory]
    [InlineData(true, -0.02f, 0.02f)]
    [InlineData(false, 0.2f, 0.3f)]
    public void What_is_fixed_to_somebody_who_runs_is_seen_where_they_are(bool isFixed, float least, float most)
    {
        const float speed = 5;
        UIFightData.Role = MatchRole.Client;
        var thing = SceneTree.Create("bike");
        var (bike, hips, told) = (thing.Add<NetworkBaseProp>(), new NetworkPlayerSnapShot(), new NetworkWriter());
        told.Write(isFixed);
        // The message is sent in both cases, with true or false, so they differ in nothing but its
        // content.
        bike.Receive(new RemoteCall { call = NetworkBaseProp.FixedToBody, arguments = new NetworkReader(told.Written.ToArray()) });
        for (int tick = 0; tick < 100; tick++)
        {
            var place = new Vector3(tick * Clock.Step * speed, 0, 0);
            // The body is told every second tick and the bike every third, so without special care
            // they would be shown at different delays.
            if (tick % 2 == 0) hips.PushSnapShot_pos(place, Clock.RealTime);
            if (tick % 3 == 0) bike.Show(new ObjectState { position = place }, Clock.RealTime);
            Loop.Tick();
            float behind = hips.Update_snap_pos().X - thing.Position.X;
            // At a speed of 5, a distance of 0.2 to 0.3 is 40 to 60 ms; what is fixed may be off
            // by 4 ms at most. The first ticks are left out until both have enough news.
            if (tick > 20) Assert.InRange(behind, least, most);
        }
    }

    /// <summary>Told every second tick; some news take up to two ticks longer than others, and every ninth is lost.</summary>
    [Fact]
    public void Whoever_runs_is_seen_to_run_evenly_over_an_uneven_line()
    {
        const float speed = 5;
        // How many ticks each piece of news is under way, in turn. Those of ticks 0, 2 and 4
        // arrive at 3, 7 and 7: two at once, but none overtakes another, so a plain queue will do.
        int[] ways = [3, 5, 3, 4, 5];
        var (clock, hips, arrivals) = (new HostClock(), new NetworkPlayerSnapShot(), new Queue<(int Tick, int Told)>());
        float before = 0;
        for (int tick = 0; tick < 300; tick++)
        {
            Loop.Tick();
            if (tick % 2 == 0 && tick / 2 % 9 != 8) arrivals.Enqueue((tick + ways[tick / 2 % ways.Length], tick));
            while (arrivals.TryPeek(out var news) && news.Tick <= tick)
            {
                arrivals.Dequeue();
                // Stamped with the time at which it was told, turned into local time by the clock,
                // and not with its arrival; otherwise uneven ways would look like uneven speed.
                hips.PushSnapShot_pos(new Vector3(news.Told * Clock.Step * speed, 0, 0), clock.Here(news.Told * Clock.Step));
            }
            float now = hips.HasPosition ? hips.Update_snap_pos().X : 0;
            if (tick > 50) Assert.Equal(speed, (now - before) / Clock.Step, 0.5f);
            before = now;
        }
    }

    /// <summary>Some news take six ticks longer than others. Who is late was thought to run on, and called back with a jerk.</summary>
    [Fact]
    public void Whoever_runs_to_and_fro_isnt_jerked_about_over_a_very_uneven_line()
    {
        const float speed = 5;
        const int unevenness = 6;
        // A fixed seed, so that each run meets the same delays.
        var (clock, hips, chance) = (new HostClock(), new NetworkPlayerSnapShot(), new Random(1));
        var underWay = new PriorityQueue<int, int>();
        var jerks = new List<float>();
        float place = 0, pace = 0;
        for (int tick = 0; tick < 3000; tick++)
        {
            Loop.Tick();
            // Under way for 6 to 12 ticks, so news can overtake each other: told at 0 it may
            // arrive at 12, told at 2 already at 8. That is why the queue is ordered by arrival.
            if (tick % 2 == 0) underWay.Enqueue(tick, tick + 6 + chance.Next(unevenness + 1));
            while (underWay.TryPeek(out int told, out int arrival) && arrival <= tick)
            {
                underWay.Dequeue();
                float time = told * Clock.Step;
                // One swing a second, about 0.8 to either side. Divided by Tau, the highest speed
                // is just 5, in the middle.
                hips.PushSnapShot_pos(new Vector3(speed / MathF.Tau * MathF.Sin(MathF.Tau * time), 0, 0), clock.Here(time));
            }
            float now = hips.HasPosition ? hips.Update_snap_pos().X : 0, newPace = (now - place) / Clock.Step;
            // A jerk is the change of speed from one tick to the next. The first 600 ticks give
            // the clock time to learn the delays.
            if (tick > 600) jerks.Add(Math.Abs(newPace - pace));
            (place, pace) = (now, newPace);
        }
        // Of 2399 jerks in order this takes number 2375, counted from zero, so the 23 worst are
        // let pass.
        Assert.InRange(jerks.Order().ElementAt(jerks.Count * 99 / 100), 0, 2.3f);
    }

    /// <summary>
    /// Ticks until the steps add up to the time asked for, rounded up to whole ticks. Callers have
    /// to allow for a tick more or less.
    /// </summary>
    static void Run(float seconds)
    {
        for (float time = 0; time < seconds; time += Clock.Step) Loop.Tick();
    }
}
