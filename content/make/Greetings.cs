#:project ../../src/Toybox/Toybox.csproj
#:project ../../src/Client/Client.csproj

// Writes Sounds/greetings: what some of those say who only live in the development lobby, from the recipe Greeting.
//   dotnet run make/Greetings.cs

using Knockabout.Client.Voice;
using Knockabout.Engine.Assets;
using Knockabout.Engine.Sound;
using Knockabout.Protocol;
using Knockabout.Toybox;

const int Pause = 15, Step = Samples.Rate / IMicrophone.Rate; // packets; frames for one

Assets.Lay(new FolderLayer([Environment.CurrentDirectory]));
Toys.Register();
var desk = Audio.Open();
var heard = new float[2 * Step * IMicrophone.FramesAtOnce];
var frames = new short[IMicrophone.FramesAtOnce];
Directory.CreateDirectory("Sounds/greetings");
foreach (var who in new[] { "Rusk", "Mochi", "Plop", "Hugs", "Adun" })
{
    var writer = new VoiceWriter();
    var packets = new List<byte[]>();
    for (int silence = 0, tries = 0; silence < Pause;)
    {
        if (packets.Count == 0 && tries++ % Pause == 0)
        {
            // What isn't made in time is never heard.
            Thread.Sleep(1000);
            Audio.Post($"Greeting_{who}");
        }
        desk.Fill(heard);
        for (int i = 0; i < frames.Length; i++) frames[i] = (short)(short.MaxValue * heard.AsSpan(2 * Step * i, 2 * Step).ToArray().Average());
        bool isLoud = frames.Any(frame => Math.Abs((int)frame) > 100);
        silence = isLoud ? 0 : silence + 1;
        if (packets.Count > 0 || isLoud) packets.Add(writer.Write(frames).ToArray());
        else silence = 0; // it is still being made
    }
    File.WriteAllBytes($"Sounds/greetings/{who}.dat", VoiceFile.Write(packets));
    Console.WriteLine($"{who}: {packets.Count * VoiceFile.PacketSeconds:F1} s");
}
