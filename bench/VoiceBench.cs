/*
 * Measures the voice path twice: coding alone, with a writer feeding a reader directly, and the
 * whole way through a local lobby server. For the latter, MeasureWay logs a peer in, opens a room,
 * puts a TestMicrophone in place of the real one and joins two VoiceServices to the room.
 * TimeOfAWord then switches the tone on and pulls sound from the mixer until it is heard. Whatever
 * has to be waited for during the set-up goes through Until, which keeps the loop ticking.
 */
using System.Diagnostics;
using Knockabout.Client.Stores;
using Knockabout.Client.Voice;
using Knockabout.DevLobby;
using Knockabout.Engine.Scenes;
using Knockabout.Engine.Sound;
using Knockabout.Protocol;

namespace Knockabout.Bench;

/// <summary>What a voice costs, and how long it takes from one player's microphone to the other one's ears.</summary>
static class VoiceBench
{
    const int Packets = 2000, Words = 40;

    public static void Run(BenchTable table)
    {
        MeasureCoding(table);
        var folder = Directory.CreateTempSubdirectory("voice").FullName;
        // The lobby works with the folder, so it is disposed before the folder is deleted.
        using (var lobby = DevLobbyServer.Start(0, folder)) MeasureWay(table, lobby);
        Directory.Delete(folder, recursive: true);
    }

    static void MeasureCoding(BenchTable table)
    {
        var writer = new VoiceWriter();
        var reader = new VoiceReader();
        // A tenth of the packets goes through unmeasured, so that first-time costs stay out of the
        // average.
        for (int i = 0; i < Packets / 10; i++) reader.Read(writer.Write(TestMicrophone.Tone));
        var watch = Stopwatch.StartNew();
        for (int i = 0; i < Packets; i++) reader.Read(writer.Write(TestMicrophone.Tone));
        table.AtMost("coding and decoding 20 ms of voice", watch.Elapsed.TotalMilliseconds / Packets, 1, "ms");
    }

    static void MeasureWay(BenchTable table, DevLobbyServer lobby)
    {
        using var peer = Wait(LobbyPeer.LogIn(lobby.Port));
        var room = Wait(peer.Ask<CreateRoomResponse>(new CreateRoomRequest { Type = WarType.Free })).RoomView.RoomId;
        (UIPlayerData.BaseData.UID, UICommonData.ReconnectToken) = (peer.Account.account, peer.Token);
        (UICommonData.LobbyServerIP, UICommonData.VoicePort) = (peer.Account.ip, peer.Account.voicePort);
        var microphone = new TestMicrophone();
        Audio.Microphone = microphone;
        var (speaker, listener) = (Join(room), Join(room));
        speaker.OpenMic(true);
        listener.OpenSpeaker(true);

        var desk = Audio.Open();
        // Sorted, so that the middle one of 40 can be taken: a few slow words don't move the
        // result.
        var times = Enumerable.Range(0, Words).Select(_ => TimeOfAWord(microphone, desk)).Order().ToList();
        table.AtMost("from a microphone to the other's mixer", times[Words / 2], 150, "ms");
        speaker.Leave();
        listener.Leave();
    }

    /// <summary>
    /// Subscribes before joining, so that the answer can't be missed, and polls until it reports
    /// success. There is no time limit.
    /// </summary>
    static VoiceService Join(string room)
    {
        var voice = new VoiceService();
        bool isIn = false;
        voice.Joined += (hasWorked, _) => isIn = hasWorked;
        voice.Join(room);
        Until(() =>
        {
            voice.Poll();
            return isIn;
        });
        return voice;
    }

    /// <summary>Milliseconds from its first sound, which the microphone itself keeps for 20 of them, to the first that a sound card takes.</summary>
    static double TimeOfAWord(TestMicrophone microphone, MixingDesk desk)
    {
        const int pause = 500, card = 10, atOnce = 20;
        var buffer = new float[2 * Samples.Rate * card / 1000];
        // Half a second of silence is drained first. It lets the word before fade out of the
        // buffer, which would otherwise end the second wait at once.
        var watch = Stopwatch.StartNew();
        while (watch.ElapsedMilliseconds < pause) Fill();
        var start = watch.Elapsed;
        microphone.IsSpeaking = true;
        while (!buffer.Any(sample => Math.Abs(sample) > 0.05f)) Fill();
        microphone.IsSpeaking = false;
        return (watch.Elapsed - start).TotalMilliseconds + atOnce;

        // Takes 10 ms of stereo sound after sleeping as long, as a card would, so times come in
        // steps of about 10 ms or more.
        void Fill()
        {
            Thread.Sleep(card);
            desk.Fill(buffer);
        }
    }

    /// <summary>
    /// Ticks the loop instead of blocking on the task. A failed task also counts as completed, and
    /// its error is then thrown by Result.
    /// </summary>
    static T Wait<T>(Task<T> task)
    {
        Until(() => task.IsCompleted);
        return task.Result;
    }

    static void Until(Func<bool> condition)
    {
        while (!condition())
        {
            Loop.Tick();
            Thread.Sleep(1);
        }
    }

    /// <summary>Hears a tone, whenever it is told to.</summary>
    sealed class TestMicrophone : IMicrophone
    {
        /// <summary>
        /// A sine of 400 Hz. In 20 ms it makes 8 whole turns, so blocks of that length join without
        /// a jump. Its peak of 9000 is about 0.27 of a short's range, well above the 0.05 that
        /// TimeOfAWord listens for.
        /// </summary>
        public static readonly short[] Tone = [.. Enumerable.Range(0, IMicrophone.FramesAtOnce).Select(i => (short)(9000 * Math.Sin(2 * Math.PI * 400 * i / IMicrophone.Rate)))];

        static readonly short[] silence = new short[IMicrophone.FramesAtOnce];

        Thread? listening;
        /// <summary>
        /// Volatile because one thread sets it while the listening thread reads it in its loop.
        /// </summary>
        volatile bool isOpen;

        public volatile bool IsSpeaking;

        public bool Open(Action<short[]> heard)
        {
            isOpen = true;
            listening = new Thread(() =>
            {
                while (isOpen)
                {
                    heard(IsSpeaking ? Tone : silence);
                    Thread.Sleep(20);
                }
            });
            listening.Start();
            return true;
        }

        public void Close()
        {
            // Has to be cleared before the Join, which otherwise would wait for a loop that never
            // ends.
            isOpen = false;
            listening?.Join();
        }
    }
}
